/*
 * Lists the questions of an attempt, each with the given response, the verdict and what was right.
 * Responses and replies come from the store in work, so the list follows its changes, while the
 * key comes from a second copy of the quiz and is matched by question id. Each card joins what
 * these two sources know, and Given turns the stored response back into words.
 */
import { expectedText } from '@ruvo/learning/answers/answer-key';
import { isRecorded, type Quiz } from '@ruvo/protocol/learning/study-answers';
import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Section } from '#/design/work-kit/Section';
import { Markdown } from '#/features/rich-text/Markdown';
import { answerLine } from './answer-line';
import { FeedbackView } from './FeedbackView';
import { isIds, type Response } from './question-rules';
import type { QuizWork } from './quiz-attempt';

interface AnswerReviewProps {
  quiz: Quiz;
  /**
   * The quiz with its key, or null without one. Then only the verdicts can tell what was right.
   */
  keyed: Quiz | null;
  missed: readonly string[];
  work: QuizWork;
}

/** What somebody answered, beside what was right. */
export function AnswerReview({ quiz, keyed, missed, work }: AnswerReviewProps) {
  const { replies, responses } = useStore(work.state);
  const isPerfect = missed.length === 0;
  // With nothing missed the filter would leave an empty list, so every question is shown instead.
  const shown = isPerfect ? quiz.questions : quiz.questions.filter(({ id }) => missed.includes(id));
  return (
    <Section title={isPerfect ? 'Every answer' : 'What you missed'}>
      <View style={styles.answers}>
        {shown.map((question) => {
          const withKey = keyed?.questions.find(({ id }) => id === question.id);
          const reply = replies[question.id];
          // A reply that was merely recorded holds no verdict. It counts like no reply, and the
          // card then shows the expected answer from the key without feedback.
          const verdict = reply && !isRecorded(reply) ? reply : null;
          // The two values prefer different sources: the expected answer comes from the key if the
          // question is found there, the explanation from the verdict first.
          const expected = withKey ? expectedText(withKey) : verdict?.expected;
          const explanation_md = verdict?.explanation_md ?? withKey?.explanation_md;
          return (
            <Card key={question.id} style={styles.answer}>
              <Markdown text={question.prompt_md} size="sm" tight />
              <View>
                <Text style={type.small}>Your answer:</Text>
                <Given question={question} response={responses[question.id] ?? null} />
              </View>
              {verdict ? (
                <FeedbackView alone fb={{ ...verdict, expected, explanation_md }} q={question} />
              ) : null}
              {!verdict && expected ? (
                <Markdown text={answerLine(expected, question.kind)} size="sm" tight />
              ) : null}
            </Card>
          );
        })}
      </View>
    </Section>
  );
}

/** Choices are written in Markdown, learners' own words are not. */
function Given({ question: { choices = [] }, response }: { question: QuizQuestion; response: Response }) {
  if (response === null) return <Text style={type.small}>(skipped)</Text>;
  // Comes before the lookup by id, which would find no choice called "false" and show the raw
  // word.
  if (typeof response === 'boolean') return <Text style={styles.given}>{response ? 'True' : 'False'}</Text>;
  const wordsOf = (id: string) => choices.find((choice) => choice.id === id)?.md;
  // Ids become the words of their choices: ['a', 'c'] with the choices Red and Blue reads "Red,
  // Blue", and an id without a choice stands for itself. A single response may be an id or typed
  // text. If no choice matches, it stays undefined and is shown below as it was typed.
  const chosen = isIds(response)
    ? response.map((id) => wordsOf(id) ?? id).join(', ')
    : wordsOf(String(response));
  return chosen === undefined ? (
    <Text selectable style={styles.given}>
      {verbatim(String(response))}
    </Text>
  ) : (
    <Markdown text={chosen} size="sm" tight />
  );
}

const styles = themed(() =>
  StyleSheet.create({
    answers: { gap: space(3) },
    answer: { gap: space(3) },
    given: { fontSize: size.ui, lineHeight: 20, color: colors.text },
  }),
);
