import { Stack } from 'expo-router';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { ScreenFocus } from '#/design/motion/ScreenFocus';
import { colors } from '#/design/theme';
import { pushAnimation } from './push-animation';
import { ScreenBoundary } from './ScreenBoundary';

/** The organization's own stack of screens. */
export const WorkLayout = () => (
  <Stack
    screenOptions={{
      headerShown: false,
      contentStyle: { backgroundColor: colors.bg },
      animation: REDUCED_MOTION ? 'none' : pushAnimation(),
    }}
    screenLayout={({ route, children }) => (
      <ScreenBoundary name={`work:${route.name}`}>
        <ScreenFocus>{children}</ScreenFocus>
      </ScreenBoundary>
    )}
  />
);
