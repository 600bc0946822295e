/*
 * Shows an assignment in the chat, with grading progress for a teacher and just the due date and
 * points for a student. `load` gathers the assignment, the reader's role and, for a teacher, the
 * submissions into one record. While that record is unsettled the card keeps looking again. The
 * progress and the foot with its buttons are exported, and the card for batches is built from them
 * too.
 */
import type { Assignment, Submission } from '@ruvo/protocol/learning/class-answers';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { ProgressBar } from '#/design/status/ProgressBar';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { edu } from '#/features/learning/edu';
import { exportGradesCsv } from '#/features/learning/exporting';
import { isApproved } from '#/features/learning/grading/grading-rules';
import { dueLabel } from '#/features/learning/kit/due-label';
import { averageText, ptsText } from '#/features/learning/kit/points';
import { useExport } from '#/features/learning/kit/useExport';
import { useLookAgain } from '#/features/learning/kit/useLookAgain';
import { openItem } from '#/features/learning/open-item';
import { joined } from '#/i18n/joined';
import { tr, trn } from '#/i18n/lookup';
import { Shell, Waiting } from './Shell';
import { useEduCard } from './useEduCard';

interface GradingRecord {
  assignment: Assignment;
  submissions: readonly Submission[];
  /** Null while nobody could tell. */
  isTeacher: boolean | null;
}

/**
 * The order matters: the class is known only from the assignment, and submissions are requested
 * only once the role allows it. An assignment without a class counts as the reader's own. If the
 * class can't be fetched, the role stays null and the card still loads, whereas a failure of the
 * other two requests fails the whole load.
 */
async function load(id: string): Promise<GradingRecord> {
  const assignment = await edu.assignment(id);
  const { classId } = assignment;
  const isTeacher = classId
    ? await edu.class(classId).then(
        ({ role }) => role !== 'student',
        () => null,
      )
    : true;
  return { assignment, isTeacher, submissions: isTeacher ? await edu.submissions(id) : [] };
}

const sheetsIn = (submissions: readonly Submission[]) =>
  submissions.filter(({ status }) => status !== 'missing');

/**
 * Answers that have been graded, whether or not a person has approved them. One of them is enough
 * to end the looking again for a teacher.
 */
const answersIn = (submissions: readonly Submission[]) =>
  sheetsIn(submissions)
    .flatMap(({ grades = [] }) => grades)
    .filter(({ status }) => status !== 'pending');

/** The assistant is still grading, or it isn't known for whom the card is. */
const isUnsettled = ({ isTeacher, submissions }: GradingRecord) =>
  isTeacher === null || (sheetsIn(submissions).length > 0 && answersIn(submissions).length === 0);

/** An assignment: how far its grades are for who teaches, and until when for who learns. */
export function GradingCard({ id, label }: { id: string; label: string }) {
  const { data, error, reload } = useEduCard('assignment', id, () => load(id));
  useLookAgain(data !== null && isUnsettled(data), reload);
  if (!data) return <Waiting tool="grading" label={label} error={error} />;
  const { assignment, isTeacher } = data;
  // A null role takes the student's view as well, so grades aren't shown until the role is known.
  if (isTeacher) return <Progress {...data} />;
  const { title, dueAt, points } = assignment;
  const facts = joined(dueLabel(dueAt), ptsText(points));
  return <Shell tool="grading" title={verbatim(title)} sub={verbatim(facts)} />;
}

function Progress({ assignment, submissions }: GradingRecord) {
  const { id, title, points } = assignment;
  const sheets = sheetsIn(submissions);
  // Drops worksheets without a total but keeps a total of zero: 4, null and 0 become 4 and 0, with
  // a mean of 2.
  const totals = sheets.flatMap(({ total }) => total ?? []);
  // Null rather than 0 when nothing has a total, since a mean of 0 would read as a real result.
  const mean = totals.length > 0 ? totals.reduce((sum, total) => sum + total, 0) / totals.length : null;
  const answers = answersIn(submissions);
  const reviewed = answers.filter(({ status }) => isApproved(status)).length;
  return (
    <Shell
      tool="grading"
      title={verbatim(title)}
      sub={verbatim(
        joined(trn(sheets.length, 'one:{n} worksheet|other:{n} worksheets'), averageText(mean, points)),
      )}
    >
      <GradingState reviewed={reviewed} total={answers.length} status={statusOf(reviewed, answers.length)} />
      <GradingFoot id={id} title={title} disabled={answers.length === 0} />
    </Shell>
  );
}

/**
 * Zero has to be asked first, because 0 reviewed of 0 would otherwise pass as fully reviewed.
 */
function statusOf(reviewed: number, total: number): string {
  if (total === 0) return tr('Ruvo is still grading…');
  if (reviewed === total) return tr('Every answer is reviewed.');
  const words =
    'one:{waiting} of {n} answer waiting for your review|other:{waiting} of {n} answers waiting for your review';
  // The plural follows the total, not the number waiting: with 5 of 12 reviewed it says that 7 of
  // 12 answers are waiting.
  return trn(total, words, { waiting: total - reviewed });
}

interface GradingStateProps {
  reviewed: number;
  total: number;
  /** In the reader's language. */
  status: string;
}

/**
 * The share is 0 while there is nothing to review, which avoids dividing by zero.
 */
export const GradingState = ({ reviewed, total, status }: GradingStateProps) => (
  <View style={styles.state}>
    <ProgressBar share={total > 0 ? reviewed / total : 0} />
    <Text style={type.small}>{verbatim(status)}</Text>
  </View>
);

interface GradingFootProps {
  id: string;
  title: string;
  /** There is nothing to look at yet. */
  disabled: boolean;
}

/**
 * `disabled` holds back the review alone; the export can be started regardless.
 */
export function GradingFoot({ id, title, disabled }: GradingFootProps) {
  const { exporting, start } = useExport(() => exportGradesCsv(id, title));
  return (
    <View style={styles.foot}>
      <Button kind="secondary" size="md" title={verbatim('CSV')} busy={exporting} onPress={start} />
      <Button
        size="md"
        title="Review"
        disabled={disabled}
        onPress={() => openItem('assignment', id)}
        style={styles.main}
      />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    state: { gap: space(2) },
    foot: { flexDirection: 'row', gap: space(2) },
    main: { flex: 1 },
  }),
);
