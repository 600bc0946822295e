import { LinearGradient } from 'expo-linear-gradient';
import { tint } from '#/design/color';
import { colors } from '#/design/theme';

/** Over the end of a scrolling text: its lines fade out above what stands below, rather than being cut. */
export const FadingEdge = ({ height }: { height: number }) => (
  <LinearGradient colors={[tint(colors.float, 0), colors.float]} style={{ height, pointerEvents: 'none' }} />
);
