/*
 * Shows one question of a helper, either open with a field and suggested answers, or closed with
 * what became of it. Question reads the given answer and the draft under one key and decides which
 * form to draw. OpenQuestion writes the draft under that same key and sends through
 * answerQuestion. Words that were typed but never became the answer end up in Unsent, where they
 * can be copied or dismissed.
 */
import { answerKey } from '@ruvo/client/helper-teams/answer-key';
import { helperTitle } from '@ruvo/client/helper-teams/helper-title';
import type { SwarmMessage, SwarmRun } from '@ruvo/client/helper-teams/records';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Field } from '#/design/fields/Field';
import { ErrorText } from '#/design/text/ErrorText';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { answerQuestion, dismissAnswer } from '#/features/helper-teams/state/actions';
import { useGivenAnswer } from '#/features/helper-teams/state/given-answers';
import { trf } from '#/i18n/lookup';
import { useDraftText, writeDraft } from '#/state/outbox/drafts';
import { Answered } from './Answered';
import { AskCard } from './AskCard';
import { isOpen } from './is-open';
import { Unsent } from './Unsent';

export interface QuestionProps {
  run: SwarmRun;
  question: SwarmMessage;
  answer: SwarmMessage | null;
}

/** Something that a helper wants to know. */
export function Question({ run, question, answer }: QuestionProps) {
  const key = answerKey(run.id, question.id);
  const given = useGivenAnswer(key);
  const draft = useDraftText(key);
  // Not the same as !given?.failed, which would also be true before anything was given. Only a
  // given answer that hasn't failed closes the card early.
  const isSent = given?.failed === false;
  // A given answer that gets this far was not marked as sent, so its mere presence means that the
  // error has to show.
  if (isOpen(run, question, answer) && !isSent) {
    return <OpenQuestion run={run} question={question} draft={draft} isUnheard={given !== undefined} />;
  }
  // The draft counts before the given text. If the draft is "No" and the answer "Yes", both cards
  // show: "You answered: Yes", and "No" as not sent. If the draft is " Yes ", trimming makes it
  // equal to the answer and nothing is left over. With no answer at all, only the unsent card
  // shows.
  const written = draft.trim() || (given?.text ?? '');
  // An answer may have arrived without the phone hearing so.
  const unsent = isSent || written === answer?.body ? '' : written;
  // The recorded answer wins over what this phone sent. When neither has words, the card just says
  // "Answered".
  const said = answer ? answer.body : isSent ? given.text : '';
  return (
    <>
      {unsent && !answer ? null : (
        <Answered>{said ? verbatim(trf('You answered: {text}', { text: said })) : 'Answered'}</Answered>
      )}
      {unsent ? <Unsent text={unsent} onDismiss={() => dismissAnswer(key)} /> : null}
    </>
  );
}

/** Its width where the button still stands beside it. */
const FIELD = 150;

/**
 * The draft is read in Question and handed down, because the closed form needs it as well.
 */
interface OpenQuestionProps extends Omit<QuestionProps, 'answer'> {
  draft: string;
  isUnheard: boolean;
}

function OpenQuestion({ run, question, draft, isUnheard }: OpenQuestionProps) {
  // Without options the row of buttons is dropped and the placeholder no longer speaks of an own
  // answer.
  const { id, from_id, body, options = [] } = question;
  const key = answerKey(run.id, id);
  // Shared by the options, the Send button and the keyboard's send key. The key isn't held back by
  // the button's lack, so blank text has to be stopped here.
  const send = (text: string) => {
    const answer = text.trim();
    if (answer) void answerQuestion(run, question, answer);
  };
  return (
    <AskCard
      id={key}
      glyph="bubble"
      heading="A helper is asking"
      helper={helperTitle(run.members.get(from_id)?.goal)}
      spoken={body}
    >
      <Text selectable style={type.body}>
        {verbatim(body)}
      </Text>
      {options.length > 0 ? (
        <AnswerRow>
          {(press) =>
            options.map((option) => (
              <Button
                key={option}
                kind="secondary"
                size="md"
                title={verbatim(option)}
                onPress={() => press(() => send(option))}
              />
            ))
          }
        </AnswerRow>
      ) : null}
      <View>
        <View style={styles.own}>
          <View style={[styles.field, { flexBasis: FIELD * useFontScale(Number.POSITIVE_INFINITY) }]}>
            <Field
              aria-label="Answer"
              placeholder={options.length > 0 ? 'Or type your own answer' : 'Type an answer…'}
              autoCapitalize="sentences"
              autoCorrect
              returnKeyType="send"
              value={draft}
              onChangeText={(text) => writeDraft(key, text)}
              onSubmitEditing={() => send(draft)}
            />
          </View>
          <Button
            title="Send"
            lack={draft.trim() === '' ? 'Write something first.' : null}
            onPress={() => send(draft)}
          />
        </View>
        <ErrorText>{isUnheard ? 'Couldn’t send your answer. Try again.' : null}</ErrorText>
      </View>
    </AskCard>
  );
}

const styles = StyleSheet.create({
  own: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
  // The card itself keeps room below.
  field: { flexGrow: 1, flexShrink: 1, marginBottom: -12 },
});
