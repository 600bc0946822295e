import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

const OUTER = new Set(
  `flex flexGrow flexShrink flexBasis alignSelf width minWidth maxWidth
  margin marginTop marginBottom marginLeft marginRight marginHorizontal marginVertical marginStart marginEnd
  position top left right bottom start end`.split(/\s+/),
);

/**
 * Splits a control's style in two. `outer` places it among its neighbours and keeps still; `inner` is its look, which
 * shrinks under a finger.
 */
export function splitLayout(style: StyleProp<ViewStyle>): [outer: ViewStyle, inner: ViewStyle] {
  const entries = Object.entries(StyleSheet.flatten(style) ?? {});
  const outer: ViewStyle = Object.fromEntries(entries.filter(([key]) => OUTER.has(key)));
  const inner: ViewStyle = Object.fromEntries(entries.filter(([key]) => !OUTER.has(key)));
  if (outer.width !== undefined) inner.width = '100%';
  if (outer.flex || outer.flexGrow || outer.alignSelf === 'stretch') inner.alignSelf = 'stretch';
  if (outer.alignSelf === 'stretch') inner.flexGrow = 1;
  return [outer, inner];
}
