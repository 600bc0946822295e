/*
 * Holds the top-level screens as tabs, each in a boundary of its own, so that one crash leaves the
 * others usable. The boundary's name begins with "tab:", which is how WayOut knows to show the tab
 * header instead of one with a way back.
 */
import { Tabs } from 'expo-router/js-tabs';
import { useEffect } from 'react';
import { placesInFront } from '#/design/headers/go-to-place';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { ScreenFocus, useScreenFocused } from '#/design/motion/ScreenFocus';
import { colors } from '#/design/theme';
import { ScreenBoundary } from './ScreenBoundary';

/** The top-level screens. The drawer leads from one to the other, so there is no bar. */
export function TabsLayout() {
  const inFront = useScreenFocused();
  // Whatever cleanup placesInFront gives back goes to React, which runs it once another screen
  // covers the tabs or they unmount.
  useEffect(() => (inFront ? placesInFront() : undefined), [inFront]);
  return (
    <Tabs
      tabBar={() => null}
      screenOptions={{
        headerShown: false,
        sceneStyle: { backgroundColor: colors.bg },
        animation: REDUCED_MOTION ? 'none' : 'fade',
      }}
      screenLayout={({ route, children }) => (
        <ScreenBoundary name={`tab:${route.name}`}>
          <ScreenFocus>{children}</ScreenFocus>
        </ScreenBoundary>
      )}
    />
  );
}
