import { View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { colors } from '#/design/theme';
import {
  MORVANE_LETTERS,
  MORVANE_SYMBOL_OFFSET,
  MORVANE_WORDMARK_HEIGHT,
  MORVANE_WORDMARK_WIDTH,
} from './morvane';
import { type BrandLook, SymbolShapes } from './SymbolShapes';

export const WORDMARK_BOX = `0 0 ${MORVANE_WORDMARK_WIDTH} ${MORVANE_WORDMARK_HEIGHT}`;
export const wordmarkWidth = (height: number) => (height * MORVANE_WORDMARK_WIDTH) / MORVANE_WORDMARK_HEIGHT;

/** The wordmark; `size` is its height. */
export function MorvaneLogo({
  size = 18,
  color = colors.ink,
  tone = 'color',
}: BrandLook & { size?: number }) {
  return (
    <View accessible role="img" aria-label="Ruvo AI">
      <Svg width={wordmarkWidth(size)} height={size} viewBox={WORDMARK_BOX} aria-hidden>
        {MORVANE_LETTERS.map((letter) => (
          <Path key={letter} d={letter} fill={color} fillRule="evenodd" />
        ))}
        <SymbolShapes color={color} tone={tone} left={MORVANE_SYMBOL_OFFSET} />
      </Svg>
    </View>
  );
}
