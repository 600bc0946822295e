import { Stack } from 'expo-router';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { ScreenFocus } from '#/design/motion/ScreenFocus';
import { colors } from '#/design/theme';
import { useStore } from '#/state/account/account-store';
import { pushAnimation } from './push-animation';
import { ACCOUNT_ROUTES, OPEN_ROUTES, type Routes } from './routes';
import { ScreenBoundary } from './ScreenBoundary';

/** The app's stack of screens. With a new `look` every screen is built anew, in its place. */
export function Screens({ look }: { look: number }) {
  const signedIn = useStore((state) => state.signedIn);
  return (
    <Stack
      key={look}
      screenOptions={{
        headerShown: false,
        contentStyle: { backgroundColor: colors.bg },
        animation: REDUCED_MOTION ? 'none' : pushAnimation(),
      }}
      screenLayout={({ route, children }) => (
        <ScreenBoundary name={route.name}>
          <ScreenFocus>{children}</ScreenFocus>
        </ScreenBoundary>
      )}
    >
      <Stack.Protected guard={signedIn}>{screensFor(ACCOUNT_ROUTES)}</Stack.Protected>
      {screensFor(OPEN_ROUTES)}
    </Stack>
  );
}

/** The router reads them as they stand: a component around them would hide them. */
const screensFor = (routes: Routes) =>
  Object.entries(routes).map(([name, options]) => <Stack.Screen key={name} name={name} options={options} />);
