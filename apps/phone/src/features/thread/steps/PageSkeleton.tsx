/*
 * Draws grey bars and blocks in the shape of a page: a short heading, two lines of text and two
 * boxes side by side. It is hidden from screen readers, as it has nothing to tell.
 */
import { StyleSheet, View } from 'react-native';
import { colors, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';

/** Stands in for the picture of a page while there is none. */
export const PageSkeleton = () => (
  <View aria-hidden style={styles.page}>
    <View style={[styles.bar, { width: '38%', height: 10 }]} />
    <View style={[styles.bar, { width: '80%' }]} />
    <View style={[styles.bar, { width: '64%' }]} />
    <View style={styles.blocks}>
      <View style={styles.block} />
      <View style={styles.block} />
    </View>
  </View>
);

/**
 * `page` fills its parent and so needs one with a height, which ScreenCard's picture area gives
 * it.
 */
const styles = themed(() =>
  StyleSheet.create({
    page: { flex: 1, gap: space(2), padding: space(4), backgroundColor: colors.paper },
    bar: { height: 8, borderRadius: radius.full, backgroundColor: colors.hover },
    blocks: { flexDirection: 'row', gap: space(2) },
    block: { flex: 1, height: 48, borderRadius: radius.xs, backgroundColor: colors.hover },
  }),
);
