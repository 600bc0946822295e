/*
 * Draws one chevron glyph and turns the view around it, so opening changes only the rotation, to
 * which `TRANSITION` is applied.
 */
import Animated from 'react-native-reanimated';
import { TRANSITION } from '#/design/motion/transition';
import { colors } from '#/design/theme';
import { layoutIsRtl } from '#/platform/locale';
import { Glyph } from './Glyph';

interface TurningChevronProps {
  open: boolean;
  size: number;
}

/** Points to what it would open, and down once that is open. */
export function TurningChevron({ open, size }: TurningChevronProps) {
  // An arrow that points right reaches down clockwise; one that points left needs the opposite
  // turn.
  const down = layoutIsRtl() ? '-90deg' : '90deg';
  return (
    <Animated.View style={[TRANSITION, { transform: [{ rotate: open ? down : '0deg' }] }]}>
      <Glyph name="chevron" size={size} color={colors.textFaint} />
    </Animated.View>
  );
}
