/*
 * Shows one question of an assignment and, once there is feedback, how it was graded. QuestionCard
 * looks up the grade by the question's id and shows the score in place of the bare points.
 * Feedback then adds the page with its pins, the adjustments, the teacher's words and a button for
 * a regrade. The card keeps no state: asking for a regrade is left to the parent through
 * onRegrade.
 */
import type { QuestionGrade, Submission } from '@ruvo/protocol/learning/class-answers';
import {
  type AssignmentQuestion,
  questionLabel,
  type RubricItem,
} from '@ruvo/protocol/learning/grading-records';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { pagesFor, pinsForPage, signed } from '#/features/learning/grading/grading-rules';
import { PageImage } from '#/features/learning/grading/PageImage';
import { pts, ptsText } from '#/features/learning/kit/points';
import { Markdown } from '#/features/rich-text/Markdown';
import { inOnePiece } from '#/i18n/in-one-piece';
import { joined } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';

interface QuestionCardProps {
  question: AssignmentQuestion;
  /**
   * The whole list, not just this question, because pinsForPage takes it to place the pins.
   */
  questions: readonly AssignmentQuestion[];
  /** The work, once its grades are released. */
  feedback: Submission | undefined;
  rubric: readonly RubricItem[];
  onRegrade: () => void;
}

export function QuestionCard({ question, questions, feedback, rubric, onRegrade }: QuestionCardProps) {
  const { id, label, points, prompt_md } = question;
  // Undefined without feedback, and also when the feedback has no grade for this question. In both
  // cases the head shows only the points, and the part with the feedback is left out.
  const grade = feedback?.grades?.find(({ questionId }) => questionId === id);
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Text role="heading" aria-level={3} style={[type.heading, styles.title]}>
          {verbatim(trf('Question {label}', { label: questionLabel(label) }))}
        </Text>
        {grade ? (
          <Pill
            label={verbatim(`${pts(grade.score ?? 0)} / ${pts(points)}`)}
            tone={toneOf(grade.score ?? 0, points)}
          />
        ) : (
          <Text style={type.small}>{verbatim(ptsText(points))}</Text>
        )}
      </View>
      <Markdown text={prompt_md} size="sm" tight />
      {feedback && grade ? (
        <Feedback
          submission={feedback}
          grade={grade}
          questions={questions}
          rubric={rubric}
          onRegrade={onRegrade}
        />
      ) : null}
    </Card>
  );
}

/**
 * For a question of 5 points, a score of 5 or more is ok, 3 is warn and 0 is bad. The full score
 * is tested first, so extra points above the maximum stay ok. A grade without a score comes in as
 * 0.
 */
function toneOf(score: number, points: number) {
  if (score >= points) return 'ok';
  return score > 0 ? 'warn' : 'bad';
}

/**
 * Submission and grade are required here, which is why QuestionCard checks both before it draws
 * this part.
 */
interface FeedbackProps extends Pick<QuestionCardProps, 'questions' | 'rubric' | 'onRegrade'> {
  submission: Submission;
  grade: QuestionGrade;
}

function Feedback({ submission, grade, questions, rubric, onRegrade }: FeedbackProps) {
  // An index that starts at 0. Only the first page found for the question is shown, and if none is
  // found the first page of the work is taken.
  const [page = 0] = pagesFor(submission, grade.questionId);
  // Undefined when the work has no page at this index, and then no image is drawn. The pins are
  // asked for with page + 1, so index 0 is page 1 there. They get just this one grade, which keeps
  // the marks of other questions off the image.
  const shown = submission.pages[page];
  return (
    <>
      {shown ? <PageImage page={shown} pins={pinsForPage(page + 1, questions, [grade], rubric)} /> : null}
      {grade.adjustments.map(({ points, reason }, index) => (
        <Text key={index} style={type.small}>
          {verbatim(joined(inOnePiece(signed(points)), reason))}
        </Text>
      ))}
      {grade.feedbackMd ? (
        <View style={styles.feedback}>
          <Markdown text={grade.feedbackMd} size="sm" tight />
        </View>
      ) : null}
      <Button kind="ghost" size="sm" title="Request a regrade" onPress={onRegrade} style={styles.regrade} />
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(3) },
    head: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    title: { flex: 1 },
    feedback: { padding: space(3), borderRadius: radius.md, backgroundColor: colors.accentSoft },
    regrade: { alignSelf: 'flex-start' },
  }),
);
