// The look that everything in a card shares, so that cards seem made by one hand whatever the assistant puts into them.
import { StyleSheet } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';
import { borderW, colors, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';

export const look = themed(() =>
  StyleSheet.create({
    /** Nodes one under the other. */
    nodes: { gap: space(5) },
    /** Lines of one node without rules between them. */
    lines: { gap: space(3) },
    /** A mark or an icon, and what it stands for. */
    line: { flexDirection: 'row', gap: space(3) },
    lineAbove: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    /** Sets a line apart from the one above it. */
    ruled: {
      marginTop: space(2),
      paddingTop: space(2),
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    /** Holds a group of lines that belong together. */
    box: {
      borderWidth: borderW,
      borderColor: colors.border,
      borderRadius: radius.md,
    },
    /** Takes whatever room a line leaves. */
    fill: { flex: 1, minWidth: 0 },

    heading: { ...type.small, fontWeight: weight.semibold },
    title: { ...type.ui, fontWeight: weight.medium },
    text: type.ui,
    detail: type.small,
    number: { ...type.ui, fontVariant: ['tabular-nums'] },
    caption: { ...type.caption, fontVariant: ['tabular-nums'] },
  }),
);

/** Whether texts are so large that what usually stands side by side goes one under the other. */
export const useStacked = () => useFontScale(Number.POSITIVE_INFINITY) >= 1.5;
