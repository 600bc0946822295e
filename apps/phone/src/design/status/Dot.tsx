/*
 * Draws a round dot, its tone mapped to a theme colour that is looked up at each draw.
 */
import { View } from 'react-native';
import { OWN_COLORS } from '#/design/styles';
import { colors } from '#/design/theme';

interface DotProps {
  tone?: 'on' | 'warn' | 'bad' | 'accent' | 'off';
  size?: number;
}

/**
 * 'off' has no entry, so it falls back to the placeholder colour.
 */
const COLORS = new Map<string, 'success' | 'warning' | 'danger' | 'accent'>([
  ['on', 'success'],
  ['warn', 'warning'],
  ['bad', 'danger'],
  ['accent', 'accent'],
]);

export const Dot = ({ tone = 'off', size = 8 }: DotProps) => (
  <View
    style={{
      width: size,
      height: size,
      borderRadius: size / 2,
      ...OWN_COLORS,
      backgroundColor: colors[COLORS.get(tone) ?? 'placeholder'],
    }}
  />
);
