/*
 * Lays a strip as high as the top safe area inset over the screen, with a hairline at its lower
 * edge that fades in once the page is scrolled. The strip takes no touches, so they reach what
 * lies beneath.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { TRANSITION } from '#/design/motion/transition';
import { colors } from '#/design/theme';

interface StatusBarScrimProps {
  scrolled: boolean;
  color?: string;
  line?: string;
}

/** Keeps what scrolls under the status bar from showing through it. For screens without a header. */
export function StatusBarScrim({ scrolled, color = colors.bg, line = colors.border }: StatusBarScrimProps) {
  const { top } = useSafeAreaInsets();
  // Without an inset there is nothing to cover, and the hairline goes too.
  if (top <= 0) return null;
  return (
    <View testID="status-bar-scrim" style={[styles.scrim, { height: top, backgroundColor: color }]}>
      <Animated.View
        style={[styles.line, { backgroundColor: line, opacity: scrolled ? 1 : 0 }, TRANSITION]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  scrim: { position: 'absolute', top: 0, start: 0, end: 0, pointerEvents: 'none' },
  line: { position: 'absolute', bottom: 0, start: 0, end: 0, height: StyleSheet.hairlineWidth },
});
