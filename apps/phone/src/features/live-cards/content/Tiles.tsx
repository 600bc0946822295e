/*
 * Wraps each child in a flexible box and lets the boxes wrap into rows.
 */
import { Children, type PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '#/design/theme';
import { useStacked } from '#/features/live-cards/nodes/card-look';

/** Small things, two beside each other. Enlarged, each has a line of its own. */
export function Tiles({ children }: PropsWithChildren) {
  const stacked = useStacked();
  return (
    <View style={styles.tiles}>
      {Children.map(children, (tile) => (
        <View style={[styles.tile, stacked && styles.whole]}>{tile}</View>
      ))}
    </View>
  );
}

/**
 * Two bases of 45% leave a tenth for the gap, and a third doesn't fit. Growing fills the row, so
 * an odd last tile takes all of it.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space(3) },
  tile: { flexGrow: 1, flexShrink: 1, flexBasis: '45%', minWidth: 0 },
  whole: { flexBasis: '100%' },
});
