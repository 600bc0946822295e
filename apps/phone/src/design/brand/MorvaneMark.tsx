import { View } from 'react-native';
import { colors } from '#/design/theme';
import { MorvaneDrawing } from './MorvaneDrawing';
import { MORVANE_MARK_SIZE } from './morvane';
import { type BrandLook, SymbolShapes } from './SymbolShapes';

/** The maker's symbol on its own; `size` is its side. */
export const MorvaneMark = ({
  size = 24,
  color = colors.ink,
  tone = 'color',
}: BrandLook & { size?: number }) => (
  <View accessible role="img" aria-label="Ruvo AI">
    <MorvaneDrawing size={size} width={MORVANE_MARK_SIZE}>
      <SymbolShapes color={color} tone={tone} />
    </MorvaneDrawing>
  </View>
);
