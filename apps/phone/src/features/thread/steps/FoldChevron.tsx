import Animated from 'react-native-reanimated';
import { Glyph } from '#/design/icons/Glyph';
import { TRANSITION } from '#/design/motion/transition';
import { colors } from '#/design/theme';
import { layoutIsRtl } from '#/platform/locale';

/** Points along the line while what it belongs to is closed, and down while that is open. */
export function FoldChevron({ open }: { open: boolean }) {
  const down = layoutIsRtl() ? '-90deg' : '90deg';
  return (
    <Animated.View style={[{ transform: [{ rotate: open ? down : '0deg' }] }, TRANSITION]}>
      <Glyph name="chevron" size={12} color={colors.textFaint} stroke={2} />
    </Animated.View>
  );
}
