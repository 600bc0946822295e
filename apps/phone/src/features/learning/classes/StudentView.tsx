/*
 * Shows a student one assignment in one of two states, decided by whether a released submission
 * exists. Before that, Standing tells how things are, HandIn offers the way to submit, and a hint
 * can be asked for; afterwards Score takes their place. Instructions and questions follow in both
 * states, and the question cards get the feedback once there is some. Asking for a regrade on a
 * card stores that question's id, which opens RegradeSheet, and closing the sheet clears it.
 */
import type { Submission } from '@ruvo/protocol/learning/class-answers';
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { ProgressBar } from '#/design/status/ProgressBar';
import { Card } from '#/design/surfaces/Card';
import { CardTitle } from '#/design/surfaces/CardTitle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { Section } from '#/design/work-kit/Section';
import { askRuvo } from '#/features/learning/ask-ruvo';
import { exportPdf } from '#/features/learning/exporting';
import { isReleased } from '#/features/learning/grading/grading-rules';
import { Body } from '#/features/learning/kit/Body';
import { dueLabel } from '#/features/learning/kit/due-label';
import { pointsText, pts } from '#/features/learning/kit/points';
import { ToolTile } from '#/features/learning/kit/ToolTile';
import { useExport } from '#/features/learning/kit/useExport';
import { openItem } from '#/features/learning/open-item';
import { Markdown } from '#/features/rich-text/Markdown';
import { joined } from '#/i18n/joined';
import type { ClassWork } from './AssignmentScreen';
import { QuestionCard } from './QuestionCard';
import { RegradeSheet } from './RegradeSheet';

/** Where somebody's own work stands, and what came back. */
export function StudentView({ work }: { work: ClassWork }) {
  const { assignment, classroom, submissions, rubric } = work;
  // Keeps the id and not the question, so the sheet shows the question as the assignment has it
  // now.
  const [asked, setAsked] = useState<string | null>(null);
  // The list can hold an entry for work that was never handed in. Skipping "missing" keeps such an
  // entry from counting as submitted.
  const submission = submissions.find(({ status }) => status !== 'missing');
  // Unreleased work counts as handed in but passes no feedback on, so neither the score nor the
  // question cards receive a grade too early.
  const feedback = submission && isReleased(submission) ? submission : undefined;
  // Undefined while nothing is asked, and also when the id is no longer among the questions.
  // Either way the sheet stays closed.
  const question = assignment.questions.find(({ id }) => id === asked);
  return (
    <>
      <Body>
        {feedback ? (
          <Score work={work} submission={feedback} />
        ) : (
          <>
            <Standing work={work} isHandedIn={submission !== undefined} />
            <HandIn work={work} isHandedIn={submission !== undefined} />
            <Button
              kind="ghost"
              icon="bulb-outline"
              title="Ask Ruvo for a hint"
              onPress={() => askRuvo({ assignmentId: assignment.id })}
            />
          </>
        )}
        {assignment.instructionsMd ? (
          <Section title="Instructions">
            <Card>
              <Markdown text={assignment.instructionsMd} tight />
            </Card>
          </Section>
        ) : null}
        {assignment.questions.length > 0 ? (
          <Section title={feedback ? 'Feedback by question' : 'Questions'}>
            <View style={styles.questions}>
              {assignment.questions.map((own) => (
                <QuestionCard
                  key={own.id}
                  question={own}
                  questions={assignment.questions}
                  feedback={feedback}
                  rubric={rubric}
                  onRegrade={() => setAsked(own.id)}
                />
              ))}
            </View>
          </Section>
        ) : null}
      </Body>
      {feedback ? (
        <RegradeSheet
          open={question !== undefined}
          question={question}
          classId={classroom.id}
          submissionId={feedback.id}
          onClose={() => setAsked(null)}
        />
      ) : null}
    </>
  );
}

/**
 * Drawn for released work alone, since StudentView passes its feedback here. With 8 of 10 points
 * the bar gets a share of 0.8; an assignment worth 0 points gets a share of 0 and is never divided
 * by.
 */
function Score({ work: { assignment }, submission }: { work: ClassWork; submission: Submission }) {
  const { points, title } = assignment;
  // A submission without a total is shown as zero points.
  const total = submission.total ?? 0;
  const { exporting, start } = useExport(() => exportPdf('feedback', submission.id, { title }));
  return (
    <Card style={styles.score}>
      <Text style={type.small}>Your score</Text>
      <Text style={styles.total}>
        {verbatim(pts(total))}
        <Text style={styles.of}>{verbatim(` / ${pts(points)}`)}</Text>
      </Text>
      <ProgressBar share={points > 0 ? total / points : 0} color={colors.success} height={6} />
      <Button kind="secondary" size="md" title="Export feedback PDF" busy={exporting} onPress={start} />
    </Card>
  );
}

/**
 * Standing and HandIn both get isHandedIn from StudentView, so the card and the button below it
 * can't disagree about whether work came in.
 */
interface StageProps {
  work: ClassWork;
  isHandedIn: boolean;
}

/**
 * Handing in outranks the kind of work: a submitted quiz reads "Submitted", not "Online quiz". The
 * due date and points give way to the note about feedback at the same moment.
 */
function Standing({ work: { assignment }, isHandedIn }: StageProps) {
  const { kind, dueAt, points } = assignment;
  const facts = verbatim(joined(dueLabel(dueAt), pointsText(points)));
  return (
    <Card style={styles.standing}>
      <ToolTile tool="capture" size={44} icon={isHandedIn ? 'checkmark-done-outline' : 'camera-outline'} />
      <View style={styles.texts}>
        <CardTitle level={2}>
          {isHandedIn ? 'Submitted' : kind === 'quiz' ? 'Online quiz' : 'Not submitted yet'}
        </CardTitle>
        <Text style={type.small}>
          {isHandedIn ? 'Your teacher will release feedback after reviewing it.' : facts}
        </Text>
      </View>
    </Card>
  );
}

/** Only what is published can be handed in. */
function HandIn({ work: { assignment }, isHandedIn }: StageProps) {
  const { id, status, kind, quizId } = assignment;
  if (status !== 'published') return null;
  // Handing in stays possible after the first time, but the button steps back to the secondary
  // look.
  const look = isHandedIn ? 'secondary' : 'primary';
  // A quiz needs its quizId to be opened. Without one it falls through to the camera button like
  // other work.
  if (kind === 'quiz' && quizId) {
    return <Button kind={look} title="Start quiz" onPress={() => openItem('quiz', quizId)} />;
  }
  return (
    <Button
      kind={look}
      icon="camera-outline"
      title={isHandedIn ? 'Submit again' : 'Submit with camera'}
      onPress={() => router.navigate(`/learn/submit/${id}`)}
    />
  );
}

const styles = themed(() =>
  StyleSheet.create({
    questions: { gap: space(3) },
    score: { gap: space(3) },
    total: { ...type.title, fontVariant: ['tabular-nums'] },
    of: { ...type.body, color: colors.textDim },
    standing: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    texts: { flex: 1, gap: space(1) },
  }),
);
