import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface SpecimenProps extends PropsWithChildren {
  title: string;
  /** Side by side, wrapping, rather than one under the other. */
  across?: boolean;
  /** Without a surface behind it: for parts that have their own. */
  bare?: boolean;
}

/** A titled group of examples on a page. */
export const Specimen = ({ title, across = false, bare = false, children }: SpecimenProps) => (
  <View style={styles.specimen}>
    <Text role="heading" aria-level={2} maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.title}>
      {verbatim(title)}
    </Text>
    <View style={[styles.things, !bare && styles.surface, across && styles.across]}>{children}</View>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    specimen: { gap: space(2) },
    title: { ...type.tiny, paddingHorizontal: space(1) },
    things: { gap: space(3) },
    surface: {
      padding: space(4),
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
    },
    across: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  }),
);
