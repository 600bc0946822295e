import { Stack } from 'expo-router';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { ScreenFocus } from '#/design/motion/ScreenFocus';
import { colors } from '#/design/theme';
import { layoutIsRtl } from '#/platform/locale';
import { ScreenBoundary } from './ScreenBoundary';

const pushed = () => (layoutIsRtl() ? 'slide_from_left' : 'slide_from_right');

/** The organization's own stack of screens. */
export const WorkLayout = () => (
  <Stack
    screenOptions={{
      headerShown: false,
      contentStyle: { backgroundColor: colors.bg },
      animation: REDUCED_MOTION ? 'none' : pushed(),
    }}
    screenLayout={({ route, children }) => (
      <ScreenBoundary name={`work:${route.name}`}>
        <ScreenFocus>{children}</ScreenFocus>
      </ScreenBoundary>
    )}
  />
);
