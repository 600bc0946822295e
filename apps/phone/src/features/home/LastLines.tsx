import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { useFontScale } from '#/design/text/font-scale';

interface LastLinesProps extends PropsWithChildren {
  lines: number;
  lineHeight: number;
  /** How far the text may be enlarged. */
  maxScale: number;
}

/** Shows the end of a text that grows: whoever speaks sees their last words. */
export const LastLines = ({ lines, lineHeight, maxScale, children }: LastLinesProps) => (
  <View style={[styles.window, { maxHeight: lines * lineHeight * useFontScale(maxScale) }]}>{children}</View>
);

const styles = StyleSheet.create({ window: { overflow: 'hidden', justifyContent: 'flex-end' } });
