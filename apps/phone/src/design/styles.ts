// Styles that several controls share. Screens use them for controls of their own that should look the same.
import { Platform, StyleSheet, type ViewStyle } from 'react-native';
import { colors, font, height, radius, size, weight } from './theme';
import { themed } from './themed';

/** Keeps a part's colours where a browser shows all pages in the few that its owner chose. */
export const OWN_COLORS: object = { forcedColorAdjust: 'none' };

/** For what shows by itself that the keyboard is there, or only begins there: browsers would frame it. */
export const UNFRAMED: object = Platform.OS === 'web' ? { outlineStyle: 'none' } : {};

/** Never seen, but in such a browser: there it stands for the fill, and a wide one for what is chosen. */
export const fillEdge = (width: 1 | 3 = 1): ViewStyle =>
  Platform.OS === 'web' ? { outlineStyle: 'solid', outlineColor: 'transparent', outlineWidth: width } : {};

export const styles = themed(() =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center' },
    btn: {
      maxWidth: '100%',
      minHeight: height.lg,
      paddingVertical: 8,
      paddingHorizontal: 22,
      borderRadius: radius.full,
      alignItems: 'center',
      justifyContent: 'center',
    },
    btnMd: { minHeight: height.md, paddingHorizontal: 16 },
    btnSm: { minHeight: height.chip, paddingVertical: 6, paddingHorizontal: 12 },
    btnText: {
      fontSize: size.read,
      fontWeight: weight.medium,
      fontFamily: font.text,
      letterSpacing: -0.1,
      textAlign: 'center',
    },
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      height: height.chip,
      paddingHorizontal: 11,
      borderRadius: radius.full,
      borderWidth: 1,
      borderColor: 'transparent',
      flexShrink: 1,
    },
    filterChip: {
      maxWidth: '100%',
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      height: height.chip,
      paddingHorizontal: 13,
      borderRadius: radius.full,
      borderWidth: 1,
      borderColor: 'transparent',
      backgroundColor: colors.hover,
    },
    chipText: {
      fontSize: size.label,
      fontWeight: weight.medium,
      fontFamily: font.text,
      letterSpacing: -0.05,
      color: colors.text,
    },
    rowTitle: {
      fontSize: size.read,
      lineHeight: 20,
      fontWeight: weight.medium,
      letterSpacing: -0.1,
      color: colors.text,
    },
    label: {
      fontSize: size.label,
      lineHeight: 18,
      fontWeight: weight.medium,
      color: colors.text,
      marginBottom: 6,
    },
    input: {
      minHeight: height.lg,
      paddingVertical: 8,
      paddingHorizontal: 14,
      borderRadius: radius.field,
      borderWidth: 1,
      borderColor: 'transparent',
      backgroundColor: colors.hover,
      color: colors.text,
      fontSize: size.input,
      fontFamily: font.text,
    },
  }),
);
