import { View } from 'react-native';
import Svg from 'react-native-svg';
import { colors } from '#/design/theme';
import { MORVANE_MARK_SIZE } from './morvane';
import { type BrandLook, SymbolShapes } from './SymbolShapes';

/** The maker's symbol on its own; `size` is its side. */
export function MorvaneMark({
  size = 24,
  color = colors.ink,
  tone = 'color',
}: BrandLook & { size?: number }) {
  return (
    <View accessible role="img" aria-label="Ruvo AI">
      <Svg width={size} height={size} viewBox={`0 0 ${MORVANE_MARK_SIZE} ${MORVANE_MARK_SIZE}`} aria-hidden>
        <SymbolShapes color={color} tone={tone} />
      </Svg>
    </View>
  );
}
