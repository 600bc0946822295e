import { StyleSheet } from 'react-native';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

/** What the texts of panels have in common. */
export const look = themed(() =>
  StyleSheet.create({
    text: { ...type.small, color: colors.text },
    dim: { ...type.small, color: colors.textDim },
    bad: { ...type.small, color: colors.dangerText },
    /** Of a `Live`, for what changes while the person is elsewhere. */
    news: { gap: space(2) },
  }),
);
