/*
 * Pairs a name with a dot whose colour comes from originColor, the same function that colours the
 * merged lines, so legend and lines can't drift apart. The dot is exported by itself too, for
 * places that need the colour without a name.
 */
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { originColor } from './origin-color';
import type { Origin } from './resolved-lines';

/** A dot in the colour of where something comes from. */
export const OriginDot = ({ origin }: { origin: Origin }) => (
  <View style={[styles.dot, { backgroundColor: originColor(origin) }]} />
);

/** The name of a side of the merge. */
export const OriginLabel = ({ origin, label }: { origin: Origin; label: string }) => (
  <View style={styles.label}>
    <OriginDot origin={origin} />
    <Text numberOfLines={1} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.name}>
      {verbatim(label)}
    </Text>
  </View>
);

/**
 * Both the row and the name may shrink, so a long name is cut to its one line instead of pushing
 * its neighbours out.
 */
const styles = themed(() =>
  StyleSheet.create({
    dot: { width: 8, height: 8, borderRadius: 4 },
    label: { flexDirection: 'row', alignItems: 'center', gap: space(1.5), flexShrink: 1 },
    name: { ...type.tiny, color: colors.textDim, flexShrink: 1 },
  }),
);
