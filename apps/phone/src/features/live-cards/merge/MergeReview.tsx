/*
 * Lays out a whole merge: a banner while the card is stale, a legend with the count of settled
 * conflicts, then one Hunk per conflict. Labels and reading direction are worked out once here and
 * handed to each Hunk, so that they agree across the file. The count comes from the same input
 * values that hold the picks, so it moves when a pick changes.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { useCard, useInputs } from '#/features/live-cards/card/card-scope';
import { StaleBanner } from '#/features/live-cards/card/StaleBanner';
import { look } from '#/features/live-cards/nodes/card-look';
import { lt } from '#/i18n/live-texts';
import { Hunk } from './Hunk';
import { diffProgress } from './hunk-picks';
import { linesWay } from './lines-way';
import { OriginLabel } from './OriginLabel';

/** All conflicts of a file, one below the other. */
export function MergeReview({ n }: { n: NodeOf<'diff'> }) {
  const { isStale, refresh } = useCard();
  const { values } = useInputs();
  const labels = { ours: n.ours_label || lt('mine'), theirs: n.theirs_label || lt('theirs') };
  // The direction is counted over the lines of all conflicts and their surroundings together, so a
  // short conflict can't turn round by itself. Surroundings that are left out count as no lines.
  const way = linesWay(
    n.hunks.flatMap(({ before = [], ours, theirs, after = [] }) => [before, ours, theirs, after].flat()),
  );
  // The live region stays mounted even while it is empty, because screen readers announce changes
  // inside a region they already know. Taken out of the flow then, it adds no gap above the
  // legend.
  return (
    <View style={styles.review}>
      <Live style={!isStale && styles.absent}>
        {isStale ? <StaleBanner isNews={false} onRefresh={refresh} /> : null}
      </Live>
      <View style={styles.legend}>
        <OriginLabel origin="ours" label={labels.ours} />
        <OriginLabel origin="theirs" label={labels.theirs} />
        <Text
          aria-live="polite"
          maxFontSizeMultiplier={CHROME_MAX_SCALE}
          style={[look.caption, styles.progress]}
        >
          {verbatim(lt('resolvedOf', diffProgress(n, values)))}
        </Text>
      </View>
      {n.hunks.map((hunk, index) => (
        <Hunk key={hunk.id} n={n} hunk={hunk} number={index + 1} labels={labels} way={way} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  review: { gap: space(4) },
  legend: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space(4),
    rowGap: space(1),
  },
  absent: { position: 'absolute' },
  progress: { marginStart: 'auto' },
});
