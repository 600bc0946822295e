import { LinearGradient } from 'expo-linear-gradient';
import { tint } from '#/design/color';
import { colors } from '#/design/theme';

interface FadingEdgeProps {
  height: number;
  /** Of the surface on which the text lies. */
  color?: string;
}

/** Over the end of a scrolling text: its lines fade out above what stands below, rather than being cut. */
export const FadingEdge = ({ height, color = colors.float }: FadingEdgeProps) => (
  <LinearGradient colors={[tint(color, 0), color]} style={{ height, pointerEvents: 'none' }} />
);
