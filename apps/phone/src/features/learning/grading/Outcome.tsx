/*
 * Sums up the answer on view: a ring with its score, a pill with its standing and a short list of
 * reasons. The score is worked out from the current ticks on each render, so it moves with them
 * before anything is saved. While isBlank holds, a dash and an empty ring take the place of the
 * score. Reasons reads the same ticks and adjustments, which keeps the words in step with the
 * number.
 */
import type { RubricItem } from '@ruvo/protocol/learning/grading-records';
import { StyleSheet, View } from 'react-native';
import { Pill, type PillProps } from '#/design/status/Pill';
import { Ring } from '#/design/status/Ring';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { pointsOf, pts } from '#/features/learning/kit/points';
import { inOnePiece } from '#/i18n/in-one-piece';
import { joined } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { CHANGED, type ShownAnswer } from './grade-work';
import { isApproved, scoreWith, signed } from './grading-rules';

interface OutcomeProps {
  answer: ShownAnswer;
  rubric: readonly RubricItem[];
}

/** What an answer gets, and what for. It stands beside the button that gives it. */
export function Outcome({ answer, rubric }: OutcomeProps) {
  const { question, grade, ticked, isBlank } = answer;
  // Worked out for a blank answer too, but then neither the ring nor the heading shows it. The
  // ring's share also avoids dividing by a question worth 0 points.
  const score = scoreWith(question.points, rubric, question.id, ticked, grade.adjustments, grade.score);
  return (
    <View style={styles.outcome}>
      <Ring
        size={64}
        stroke={6}
        share={isBlank || question.points === 0 ? 0 : score / question.points}
        color={scoreColor(score, question.points)}
      >
        <Text maxFontSizeMultiplier={1.1} style={styles.points}>
          {verbatim(isBlank ? '–' : pts(score))}
        </Text>
      </Ring>
      <Live style={styles.verdict}>
        <View style={styles.head}>
          <Text role="heading" aria-level={2} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={type.heading}>
            {verbatim(pointsOf(isBlank ? null : score, question.points))}
          </Text>
          <Pill {...standing(answer)} />
        </View>
        <Reasons answer={answer} rubric={rubric} />
      </Live>
    </View>
  );
}

function Reasons({ answer: { question, grade, ticked, isBlank }, rubric }: OutcomeProps) {
  // Two lines are reserved at the user's font size, under the same cap as the text itself. Without
  // the scale, larger text would outgrow the space and move what is above.
  const scale = useFontScale(CHROME_MAX_SCALE);
  // Ticked items come in the order of the rubric, not of ticking, and adjustments follow.
  // Adjustments are listed whether or not anything is ticked.
  const reasons = [
    ...rubric
      .filter(({ id, questionId }) => questionId === question.id && id !== undefined && ticked.includes(id))
      .map(({ label, points }) => ({ label, points })),
    ...grade.adjustments.map(({ reason, points }) => ({ label: reason, points })),
  ].map(({ label, points }) => `${inOnePiece(label)} ${inOnePiece(signed(points))}`);
  // Not graded yet, but no longer blank. This fits the second press: GradeRun's approve calls
  // tickNothing while isBlank holds and saves only after that.
  const isOffered = !grade.id && !isBlank;
  // A question without rubric items gets no hint about ticking. Its line stays empty but keeps its
  // height.
  const canTick = rubric.some(({ questionId }) => questionId === question.id);
  const nothing = isOffered
    ? 'Nothing is ticked. Press again to give this score.'
    : canTick && 'Nothing is ticked.';
  return (
    <Text
      numberOfLines={2}
      maxFontSizeMultiplier={CHROME_MAX_SCALE}
      // What is ticked stays under the finger, however long its name is.
      style={[type.small, { minHeight: 2 * scale * type.small.lineHeight }]}
    >
      {reasons.length > 0 ? verbatim(joined(...reasons)) : nothing}
    </Text>
  );
}

/**
 * Full points are tested first, so 0 of 0 counts as success. Out of 5, a score of 5 is success, 3
 * is warning and 0 is danger.
 */
function scoreColor(score: number, most: number) {
  if (score >= most) return colors.success;
  return score > 0 ? colors.warning : colors.danger;
}

/**
 * The first match wins: the queue entry's own status goes before what the grade says.
 */
function standing({ cell, grade }: ShownAnswer): { label: Words; tone: PillProps['tone'] } {
  if (cell.status === 'approved') return { label: 'Approved', tone: 'ok' };
  if (cell.status === 'edited') {
    return { label: 'Edited¦grade', tone: 'ok' };
  }
  // Needs both a change and an approved grade. A changed answer whose grade isn't approved goes on
  // to the labels below.
  if (cell.status === CHANGED && isApproved(grade.status)) return { label: 'Not approved yet', tone: 'warn' };
  if (!grade.id) return { label: 'Not graded yet', tone: 'dim' };
  // A confidence of 0.87 reads as 87% sure. With none, or with 0, no percentage is given.
  const sure = grade.aiConfidence
    ? trf('{percent}% sure', { percent: Math.round(grade.aiConfidence * 100) })
    : null;
  return { label: verbatim(joined(tr("Ruvo's draft"), sure)), tone: 'accent' };
}

const styles = themed(() =>
  StyleSheet.create({
    outcome: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    points: { ...type.ui, fontWeight: weight.semibold, fontVariant: ['tabular-nums'] },
    verdict: { flex: 1, gap: space(1) },
    head: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: space(2),
      rowGap: space(1),
    },
  }),
);
