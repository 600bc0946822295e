import type { Assignment, Submission } from '@ruvo/protocol/learning/class-answers';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { ProgressBar } from '#/design/status/ProgressBar';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { invalidateEduCard } from '#/features/learning/card-cache';
import { edu } from '#/features/learning/edu';
import { exportGradesCsv } from '#/features/learning/exporting';
import { isApproved } from '#/features/learning/grading/grading-rules';
import { dueLabel } from '#/features/learning/kit/due-label';
import { useExport } from '#/features/learning/kit/useExport';
import { pts } from '#/features/learning/quiz/score-words';
import { joined } from '#/i18n/joined';
import { tr, trf, trn } from '#/i18n/lookup';
import { Shell, Waiting } from './Shell';
import { useEduCard } from './useEduCard';

interface GradingRecord {
  assignment: Assignment;
  submissions: readonly Submission[];
  isTeacher: boolean;
}

async function load(id: string): Promise<GradingRecord> {
  const assignment = await edu.assignment(id);
  const { classId } = assignment;
  const isTeacher =
    !classId ||
    (await edu.class(classId).then(
      ({ role }) => role !== 'student',
      () => false,
    ));
  return { assignment, isTeacher, submissions: isTeacher ? await edu.submissions(id) : [] };
}

/** An assignment: how far its grades are for who teaches, and until when for who learns. */
export function GradingCard({ id, label }: { id: string; label: string }) {
  const { data, error } = useEduCard('assignment', id, () => load(id));
  if (!data) return <Waiting tool="grading" label={label} error={error} />;
  const { assignment, isTeacher } = data;
  if (isTeacher) return <Progress {...data} />;
  const { title, dueAt, points } = assignment;
  const facts = joined(dueLabel(dueAt), trn(points, 'one:{n} pt|other:{n} pts'));
  return <Shell tool="grading" title={verbatim(title)} sub={verbatim(facts)} />;
}

function Progress({ assignment, submissions }: GradingRecord) {
  const { id, title, points } = assignment;
  const sheets = submissions.filter(({ status }) => status !== 'missing');
  const totals = sheets.flatMap(({ total }) => total ?? []);
  const mean = totals.reduce((sum, total) => sum + total, 0) / totals.length;
  const answers = sheets.flatMap(({ grades = [] }) => grades).filter(({ status }) => status !== 'pending');
  const reviewed = answers.filter(({ status }) => isApproved(status)).length;
  const average =
    totals.length > 0 &&
    trf('Average {score}/{points}', { score: Math.round(mean * 10) / 10, points: pts(points) });
  return (
    <Shell
      tool="grading"
      title={verbatim(title)}
      sub={verbatim(joined(trn(sheets.length, 'one:{n} worksheet|other:{n} worksheets'), average))}
    >
      <GradingState reviewed={reviewed} total={answers.length} status={statusOf(reviewed, answers.length)} />
      <GradingFoot
        id={id}
        title={title}
        disabled={answers.length === 0}
        onReview={() => invalidateEduCard('assignment', id)}
      />
    </Shell>
  );
}

function statusOf(reviewed: number, total: number): string {
  if (total === 0) return tr('Ruvo is still grading…');
  if (reviewed === total) return tr('Every answer is reviewed.');
  const words =
    'one:{waiting} of {n} answer waiting for your review|other:{waiting} of {n} answers waiting for your review';
  return trn(total, words, { waiting: total - reviewed });
}

interface GradingStateProps {
  reviewed: number;
  total: number;
  /** In the reader's language. */
  status: string;
}

export const GradingState = ({ reviewed, total, status }: GradingStateProps) => (
  <View style={styles.state}>
    <View style={styles.bar}>
      <ProgressBar share={total > 0 ? reviewed / total : 0} />
    </View>
    <Text style={type.small}>{verbatim(status)}</Text>
  </View>
);

interface GradingFootProps {
  id: string;
  title: string;
  /** There is nothing to look at yet. */
  disabled: boolean;
  onReview?: () => void;
}

export function GradingFoot({ id, title, disabled, onReview }: GradingFootProps) {
  const { exporting, start } = useExport(() => exportGradesCsv(id, title));
  return (
    <View style={styles.foot}>
      <Button kind="secondary" size="md" title="CSV" busy={exporting} onPress={start} />
      <Button
        size="md"
        title="Review"
        disabled={disabled}
        onPress={() => {
          onReview?.();
          router.push(`/learn/grade/${id}`);
        }}
        style={styles.main}
      />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    state: { gap: space(2) },
    bar: { flexDirection: 'row' },
    foot: { flexDirection: 'row', gap: space(2) },
    main: { flex: 1 },
  }),
);
