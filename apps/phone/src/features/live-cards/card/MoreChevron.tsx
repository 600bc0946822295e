import Animated from 'react-native-reanimated';
import { Glyph } from '#/design/icons/Glyph';
import { TRANSITION } from '#/design/motion/transition';
import { colors } from '#/design/theme';
import { layoutIsRtl } from '#/platform/locale';

/** Points down to what is left out, and up once it is there. */
export function MoreChevron({ expanded }: { expanded: boolean }) {
  const turned = expanded ? 270 : 90;
  const rotate = `${layoutIsRtl() ? -turned : turned}deg`;
  return (
    <Animated.View style={[TRANSITION, { transform: [{ rotate }] }]}>
      <Glyph name="chevron" size={12} color={colors.textFaint} stroke={2.2} />
    </Animated.View>
  );
}
