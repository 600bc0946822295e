/*
 * Draws a commit history as a legend of branches and a list of rows over one drawing of lanes. The
 * commits to show are chosen first, commitLayout then places them, and GraphDrawing and the rows
 * both use that result. Rows and dots are separate layers that meet only because they share the
 * row height.
 */
import type { CardCommit, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { useFontScale } from '#/design/text/font-scale';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, font, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { branchColor } from '#/features/live-cards/card/branch-color';
import { useCard } from '#/features/live-cards/card/card-scope';
import { look } from '#/features/live-cards/nodes/card-look';
import { COMPACT_COMMITS } from '#/features/live-cards/nodes/clamp-items';
import { More } from '#/features/live-cards/nodes/More';
import { lt } from '#/i18n/live-texts';
import { commitLayout } from './commit-layout';
import { GraphDrawing } from './GraphDrawing';

/**
 * For text at its normal size, in points.
 */
const ROW_HEIGHT = 28;

/** Commits from the oldest to the newest, on the lanes of their branches. */
export function CommitGraph({ n: { branches, commits } }: { n: NodeOf<'commit_graph'> }) {
  // A compact card shows just the newest commits, and More is told how many were left out: with 20
  // commits and 6 shown, 14.
  const { compact } = useCard();
  // Grows with the text but never shrinks below 28: a scale of 1.3 gives 36.4, rounded to 36.
  // Layout and rows must get this same number, or the dots drift away from their messages.
  const rowH = Math.round(ROW_HEIGHT * Math.max(1, useFontScale(CHROME_MAX_SCALE)));
  const { shown, layout } = useMemo(() => {
    // The list runs from old to new, so the end is kept. Parents cut off here are missing from the
    // layout too, and GraphDrawing marks their children with a line from the top.
    const shown = compact ? commits.slice(-COMPACT_COMMITS) : commits;
    return { shown, layout: commitLayout(shown, { rowH, laneW: 14, pad: 9 }) };
  }, [commits, compact, rowH]);
  return (
    <View style={styles.history}>
      <View style={styles.legend}>
        {branches.map(({ name }, lane) => (
          <View key={lane} style={styles.branch}>
            <View style={[styles.dot, { backgroundColor: branchColor(lane) }]} />
            <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.name}>
              {verbatim(name)}
            </Text>
          </View>
        ))}
      </View>
      <More n={commits.length - shown.length} />
      <View style={{ height: layout.height }}>
        <GraphDrawing commits={shown} layout={layout} />
        {shown.map((commit, index) => (
          <Row
            key={index}
            commit={commit}
            branch={branches[commit.branch]?.name ?? ''}
            height={rowH}
            graphWidth={layout.width}
          />
        ))}
      </View>
    </View>
  );
}

/**
 * What one row needs, with the branch already turned from a number into its name. That name is
 * empty if the number has no branch.
 */
interface RowProps {
  commit: CardCommit;
  branch: string;
  height: number;
  /**
   * The width of the whole drawing, not of one lane, so that all messages start in the same
   * column.
   */
  graphWidth: number;
}

/**
 * Speaks the message, the branch and the whole id, though only seven characters of the id are
 * shown. A pending commit has its state spoken instead, and shows no id.
 */
function Row({ commit: { id, message, pending }, branch, height, graphWidth }: RowProps) {
  const isPending = pending === true;
  // False for a settled commit, which makes the id take its place in what is spoken.
  const state = isPending && verbatim(lt('pendingMerge'));
  return (
    <View
      {...spokenAs(speak(verbatim(message), verbatim(branch), state || verbatim(id)))}
      style={[styles.row, { height }]}
    >
      {/* The drawing behind it says nothing. */}
      <View role="img" aria-label={textOf(speak(verbatim(branch), state))} style={{ width: graphWidth }} />
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={CHROME_MAX_SCALE}
        style={[look.text, look.fill, isPending && styles.pending]}
      >
        {verbatim(message)}
      </Text>
      {isPending ? null : (
        <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.id}>
          {verbatim(id.slice(0, 7))}
        </Text>
      )}
    </View>
  );
}

/**
 * Rows have no gap between them, since any space there would move them off their dots.
 */
const styles = themed(() =>
  StyleSheet.create({
    history: { gap: space(2) },
    legend: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(4), rowGap: space(1) },
    branch: { flexDirection: 'row', alignItems: 'center', gap: space(1.5), maxWidth: '48%' },
    dot: { width: 8, height: 8, borderRadius: 4 },
    name: { ...type.small, fontSize: 12, fontFamily: font.mono, flexShrink: 1 },
    row: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    pending: { color: colors.textDim, fontStyle: 'italic' },
    id: { ...type.caption, fontFamily: font.mono },
  }),
);
