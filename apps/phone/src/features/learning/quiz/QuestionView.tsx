/*
 * Renders one question: a line of facts, the prompt, the input that fits its kind, and the
 * feedback once there is some. The response belongs to the caller, so an input sends its change up
 * through `onChange` and gets the new value back as a prop. A reply is either merely recorded or
 * judged: any reply locks the input, but a judged one alone brings marks and a verdict.
 */
import { type AnswerReply, isRecorded } from '@ruvo/protocol/learning/study-answers';
import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { use, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { BeforeOpening } from '#/design/buttons/before-opening';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { ptsText } from '#/features/learning/kit/points';
import { Markdown } from '#/features/rich-text/Markdown';
import { joined } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { AnswerField } from './AnswerField';
import { ChoiceRow } from './ChoiceRow';
import { choiceMark } from './choice-mark';
import { FeedbackView } from './FeedbackView';
import { OrderList } from './OrderList';
import { isIds, KIND_LABEL, letter, type Response, toggleMulti } from './question-rules';
import { TrueFalse } from './TrueFalse';

interface QuestionViewProps {
  q: QuizQuestion;
  /** From 0. */
  index: number;
  total: number;
  response: Response;
  onChange: (response: Response) => void;
  /** Shown once it was judged. */
  reply: AnswerReply | null;
  /**
   * Locks the input even without a reply, for example while a step is under way.
   */
  locked?: boolean;
  compact?: boolean;
  /** The keyboard's own key for "done". */
  onSubmit: () => void;
}

export function QuestionView(props: QuestionViewProps) {
  const { q, index, total, reply, compact = false } = props;
  const { points = 1 } = q;
  // Null for a recorded reply too, so such an answer shows neither marks nor a verdict.
  const feedback = reply && !isRecorded(reply) ? reply : null;
  // Points are named just where they differ from 1, which is also what a question without points
  // counts as.
  const facts = joined(
    trf('{position} of {total}{question}', { position: index + 1, total, question: '' }),
    tr(KIND_LABEL[q.kind]),
    points !== 1 && ptsText(points),
  );
  const question = useRef<View>(null);
  // Begins as true if the feedback is there from the start, so that only feedback arriving later
  // calls `holdStill`.
  const wasJudged = useRef(feedback !== null);
  const holdStill = use(BeforeOpening);
  // The verdict takes its room above the button that asked for it. The choices are what is looked at.
  useLayoutEffect(() => {
    // A layout effect runs once the feedback is in the tree but before it is painted, so the top
    // is measured in time.
    if (feedback && !wasJudged.current) holdStill(question.current?.getBoundingClientRect().top);
    wasJudged.current = feedback !== null;
  }, [feedback, holdStill]);
  return (
    <View ref={question} style={styles.question}>
      <View style={styles.prompt}>
        {/* On a page of its own the question names it. */}
        <Text {...(!compact && { role: 'heading', 'aria-level': 1 })} style={type.small}>
          {verbatim(facts)}
        </Text>
        <Markdown text={q.prompt_md} size={compact ? 'md' : 'lg'} tight />
      </View>
      <Answer key={q.id} {...props} feedback={feedback} />
      <Live>{feedback ? <FeedbackView fb={feedback} q={q} /> : null}</Live>
    </View>
  );
}

/**
 * The same narrowing as `isRecorded` makes above, written as a type.
 */
type AnswerProps = QuestionViewProps & { feedback: Exclude<AnswerReply, { recorded: true }> | null };

function Answer({ q, response, onChange, reply, feedback, locked = false, onSubmit }: AnswerProps) {
  // Goes by `reply` and not by `feedback`, or a recorded answer could still be changed.
  const disabled = locked || reply !== null;
  const isRight = feedback?.correct ?? null;
  const { kind, choices = [] } = q;
  if (kind === 'truefalse') {
    return <TrueFalse response={response} feedback={feedback} disabled={disabled} onChange={onChange} />;
  }
  if (kind === 'order') {
    // A response that isn't a list of ids yet gives an empty list, with no rows.
    const ids = isIds(response) ? response : [];
    return (
      <OrderList ids={ids} choices={choices} isRight={isRight} disabled={disabled} onChange={onChange} />
    );
  }
  if (kind === 'mcq' || kind === 'multi') {
    // The expected answer names choices by their words and not their ids, so choiceMark needs the
    // words of all of them.
    const texts = choices.map(({ md }) => md);
    // "multi" holds a list of ids, "mcq" a single one.
    const isChosen = (id: string) => (isIds(response) ? response.includes(id) : response === id);
    return (
      <View role={kind === 'mcq' ? 'radiogroup' : 'group'} style={styles.choices}>
        {choices.map(({ id, md }, place) => (
          <ChoiceRow
            key={id}
            text={md}
            letter={letter(place)}
            mark={choiceMark(md, isChosen(id), feedback, texts)}
            several={kind === 'multi'}
            disabled={disabled}
            onPress={() => onChange(kind === 'multi' ? toggleMulti(response, id) : id)}
          />
        ))}
      </View>
    );
  }
  // The remaining kinds are answered in a field, the one input that also takes `onSubmit`.
  return (
    <AnswerField
      q={q}
      response={response}
      isRight={isRight}
      disabled={disabled}
      onChange={onChange}
      onSubmit={onSubmit}
    />
  );
}

const styles = StyleSheet.create({
  question: { gap: space(4) },
  prompt: { gap: space(1.5) },
  choices: { gap: space(2) },
});
