// What all that stands on the grid has in common.

import { StyleSheet } from 'react-native';
import { colors, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';

/** How far texts may be enlarged in a block that is as tall as its time is long. */
export const BLOCK_MAX_SCALE = 1.2;

export const blockLook = themed(() =>
  StyleSheet.create({
    block: { position: 'absolute', borderRadius: 6, overflow: 'hidden' },
    title: {
      fontSize: size.caption,
      lineHeight: 15,
      fontWeight: weight.semibold,
      letterSpacing: -0.1,
      color: colors.accentStrong,
    },
    time: {
      fontSize: 11,
      lineHeight: 14,
      fontWeight: weight.regular,
      color: colors.accentStrong,
      fontVariant: ['tabular-nums'],
    },
  }),
);
