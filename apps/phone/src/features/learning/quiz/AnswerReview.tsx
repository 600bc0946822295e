import { expectedText } from '@ruvo/learning/answers/answer-key';
import { isRecorded, type Quiz } from '@ruvo/protocol/learning/study-answers';
import type { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import { Section } from '#/design/work-kit/Section';
import { Markdown } from '#/features/rich-text/Markdown';
import { tr, trf } from '#/i18n/lookup';
import { FeedbackView } from './FeedbackView';
import { isIds, type Response } from './question-rules';
import type { QuizWork } from './quiz-attempt';

interface AnswerReviewProps {
  quiz: Quiz;
  keyed: Quiz | null;
  missed: readonly string[];
  work: QuizWork;
}

/** What somebody answered, beside what was right. */
export function AnswerReview({ quiz, keyed, missed, work }: AnswerReviewProps) {
  const { replies, responses } = useStore(work.state);
  const isPerfect = missed.length === 0;
  const shown = isPerfect ? quiz.questions : quiz.questions.filter(({ id }) => missed.includes(id));
  return (
    <Section title={isPerfect ? 'Every answer' : 'What you missed'}>
      <View style={styles.answers}>
        {shown.map((question) => {
          const withKey = keyed?.questions.find(({ id }) => id === question.id);
          const reply = replies[question.id];
          const verdict = reply && !isRecorded(reply) ? reply : null;
          const expected = withKey ? expectedText(withKey) : verdict?.expected;
          const explanation_md = verdict?.explanation_md ?? withKey?.explanation_md;
          return (
            <Card key={question.id} style={styles.answer}>
              <Markdown text={question.prompt_md} size="sm" tight />
              <View>
                <Text style={type.small}>Your answer:</Text>
                <Markdown text={givenText(question, responses[question.id])} size="sm" tight />
              </View>
              {verdict ? <FeedbackView fb={{ ...verdict, expected, explanation_md }} q={question} /> : null}
              {!verdict && expected ? (
                <Markdown text={trf('**Answer:** {answer}', { answer: expected })} size="sm" tight />
              ) : null}
            </Card>
          );
        })}
      </View>
    </Section>
  );
}

function givenText({ choices = [] }: QuizQuestion, response: Response | undefined): string {
  if (response === undefined || response === null) return tr('(skipped)');
  const wordsOf = (id: string) => choices.find((choice) => choice.id === id)?.md ?? id;
  if (isIds(response)) return response.map(wordsOf).join(', ');
  if (typeof response === 'boolean') return tr(response ? 'True' : 'False');
  return wordsOf(String(response));
}

const styles = StyleSheet.create({
  answers: { gap: space(3) },
  answer: { gap: space(3) },
});
