/*
 * Shows a batch of graded worksheets in the chat: how far the review is, one line for each
 * worksheet, and the buttons for export and review. The summary is fetched by `id` and looked at
 * again while grading goes on. What `batchView` derives from it feeds the subtitle and the
 * progress, while the rows come straight from the summary.
 */
import type { BatchSummary } from '@ruvo/protocol/learning/class-answers';
import { StyleSheet, View } from 'react-native';
import { Pill } from '#/design/status/Pill';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { edu } from '#/features/learning/edu';
import { batchView, isBeingGraded } from '#/features/learning/grading/batch-view';
import { toTenth } from '#/features/learning/kit/points';
import { useLookAgain } from '#/features/learning/kit/useLookAgain';
import { inOwnDigits } from '#/i18n/digits';
import { GradingFoot, GradingState } from './GradingCard';
import { Shell, Waiting } from './Shell';
import { useEduCard } from './useEduCard';

/** Worksheets that somebody has graded for themselves, without a class. */
export function BatchCard({ id, label }: { id: string; label: string }) {
  const { data, error, reload } = useEduCard<BatchSummary>('batch', id, () => edu.batchSummary(id));
  // Stands before the early return because hooks must run in the same order on every render;
  // without data it is simply told not to look.
  useLookAgain(data !== null && isBeingGraded(data), reload);
  if (!data) return <Waiting tool="grading" label={label} error={error} />;
  const { assignment, rows } = data;
  const { sub, status, reviewed, total } = batchView(data);
  // An empty title falls back to the link's label as well, and the export gets the same title.
  const title = assignment.title || label;
  // In the rows, `total` is renamed to `own`: it is one worksheet's points, while the outer
  // `total` belongs to the progress of the whole batch.
  return (
    <Shell tool="grading" title={verbatim(title)} sub={verbatim(sub)}>
      <GradingState reviewed={reviewed} total={total} status={status} />
      {rows.length > 0 ? (
        <View role="list" style={styles.rows}>
          {rows.map(({ submissionId, studentName, flagged, total: own, max }) => (
            <View key={submissionId} role="listitem" style={styles.row}>
              <Text numberOfLines={1} style={styles.name}>
                {verbatim(studentName)}
              </Text>
              {flagged ? <Pill label="Check¦work" tone="warn" /> : null}
              <Text style={styles.score}>{verbatim(inOwnDigits(`${toTenth(own)}/${toTenth(max)}`))}</Text>
            </View>
          ))}
        </View>
      ) : null}
      <GradingFoot id={assignment.id} title={title} disabled={rows.length === 0} />
    </Shell>
  );
}

/**
 * The name takes the width that is left and is cut to one line, so the score stays in view.
 */
const styles = themed(() =>
  StyleSheet.create({
    rows: { gap: space(2) },
    row: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    name: { ...type.ui, flex: 1 },
    score: { ...type.ui, fontVariant: ['tabular-nums'] },
  }),
);
