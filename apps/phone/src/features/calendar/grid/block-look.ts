// What all that stands on the grid has in common.

import { StyleSheet } from 'react-native';
import { ROW_MAX_SCALE } from '#/design/text/font-caps';
import { colors, size, weight } from '#/design/theme';
import { themed } from '#/design/themed';

/** How far its texts may be enlarged. The hours grow with them. */
export const BLOCK_MAX_SCALE = ROW_MAX_SCALE;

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
