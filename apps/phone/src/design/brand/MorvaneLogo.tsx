import { View } from 'react-native';
import { Path } from 'react-native-svg';
import { colors } from '#/design/theme';
import { MorvaneDrawing } from './MorvaneDrawing';
import { MORVANE_LETTERS, MORVANE_SYMBOL_OFFSET, MORVANE_WORDMARK_WIDTH } from './morvane';
import { type BrandLook, SymbolShapes } from './SymbolShapes';

/** The wordmark; `size` is its height. */
export const MorvaneLogo = ({
  size = 18,
  color = colors.ink,
  tone = 'color',
}: BrandLook & { size?: number }) => (
  <View accessible role="img" aria-label="Ruvo AI">
    <MorvaneDrawing size={size} width={MORVANE_WORDMARK_WIDTH}>
      {MORVANE_LETTERS.map((letter) => (
        <Path key={letter} d={letter} fill={color} fillRule="evenodd" />
      ))}
      <SymbolShapes color={color} tone={tone} left={MORVANE_SYMBOL_OFFSET} />
    </MorvaneDrawing>
  </View>
);
