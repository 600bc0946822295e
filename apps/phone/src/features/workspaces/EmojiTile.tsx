/*
 * Draws an emoji in the middle of a rounded square, with every measure taken from size. At the
 * default 32 the font size is 16 and the line height 22 (22.4 rounded). Font scaling is off
 * because the square does not grow with the user's text setting.
 */
import { StyleSheet, View } from 'react-native';
import { tileRadius } from '#/design/icons/IconTile';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { themed } from '#/design/themed';

/** The face of a workspace. The name beside it is what a screen reader speaks. */
export const EmojiTile = ({ emoji, size = 32 }: { emoji: string; size?: number }) => (
  <View aria-hidden style={[styles.tile, { width: size, height: size, borderRadius: tileRadius(size) }]}>
    <Text
      allowFontScaling={false}
      style={{ fontSize: Math.round(size / 2), lineHeight: Math.round(size * 0.7), color: colors.text }}
    >
      {verbatim(emoji)}
    </Text>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    tile: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.hover },
  }),
);
