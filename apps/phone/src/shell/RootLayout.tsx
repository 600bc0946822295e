import { useDeferredValue, useEffect, useState } from 'react';
import { Platform, StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { contentMaxWidth } from '#/design/layout-widths';
import { DialogHost } from '#/design/overlays/DialogHost';
import { ToastHost } from '#/design/overlays/toast';
import { colors, isDark } from '#/design/theme';
import { useAppearance } from '#/design/useAppearance';
import { WantedPlaceHost } from '#/features/sign-in/WantedPlaceHost';
import { speakDeviceLanguage } from '#/i18n/lookup';
import { layoutIsRtl } from '#/platform/locale';
import { hideSplash, keepSplash } from '#/platform/splash';
import { setWindowBackground } from '#/platform/window-background';
import { useStore } from '#/state/account/account-store';
import { isBusy } from '#/state/busy';
import { lateModule } from '#/state/late-module';
import { BehindDrawer } from './drawer/BehindDrawer';
import { fetchScreens } from './fetch-screens';
import { GestureRoot } from './GestureRoot';
import { HostBoundary } from './HostBoundary';
import { KeyboardRoot } from './KeyboardRoot';
import { AppBoundary } from './ScreenBoundary';
import { Screens } from './Screens';
import { start } from './start';

/** Nobody looks at the splash screen for longer, whatever keeps the start. */
const SPLASH_LIMIT_MS = 3000;

keepSplash();
const languageReady = speakDeviceLanguage();

let isStarted = false;

/** A browser's Back and Forward may build the layout anew, as after a reload. The app itself goes on. */
function startOnce() {
  if (Platform.OS !== 'web') return start();
  if (!isStarted) start();
  isStarted = true;
}

const useHosts = lateModule(async () => (await import('./Hosts')).Hosts);

/** Everything that the app ever shows stands in here: the screens, and what lies over them. */
export function RootLayout() {
  const booted = useBooted();
  const isDrawn = useDeferredValue(booted);
  // What may lie over the screens is no part of the first picture.
  const Hosts = useDeferredValue(useHosts(isDrawn));
  const look = useAppearance(() => !isBusy());
  const column = useColumn();
  useEffect(startOnce, []);
  useWindowBackground(colors.bg);
  useSplash(booted);
  useLateScreens(isDrawn);

  return (
    <GestureRoot style={{ flex: 1, backgroundColor: colors.bg }}>
      <KeyboardRoot>
        <StatusBar barStyle={isDark ? 'light-content' : 'dark-content'} />
        <View {...{ dir: layoutIsRtl() ? 'rtl' : 'ltr' }} style={[styles.column, column]}>
          <BehindDrawer>
            <AppBoundary resetKey={look}>{booted ? <Screens look={look} /> : null}</AppBoundary>
          </BehindDrawer>
          <HostBoundary>{isDrawn ? <WantedPlaceHost /> : null}</HostBoundary>
          {Hosts ? <Hosts /> : null}
          <HostBoundary>
            <ToastHost />
          </HostBoundary>
          <HostBoundary>
            <DialogHost />
          </HostBoundary>
        </View>
      </KeyboardRoot>
    </GestureRoot>
  );
}

/** Held sideways, a phone has its camera beside the app. */
function useColumn() {
  const { width } = useWindowDimensions();
  const { left, right } = useSafeAreaInsets();
  const isRtl = layoutIsRtl();
  const [atStart, atEnd] = isRtl ? [right, left] : [left, right];
  const maxWidth = contentMaxWidth(width);
  const beside = maxWidth ? (width - maxWidth) / 2 : 0;
  return {
    maxWidth,
    // When the app starts for the first time, Android lays it out before it knows.
    direction: isRtl ? 'rtl' : 'ltr',
    paddingStart: Math.max(0, atStart - beside),
    paddingEnd: Math.max(0, atEnd - beside),
  } as const;
}

/** Whether the account is known, and the words are there. Waiting in a `Suspense` would take 300 ms longer. */
function useBooted(): boolean {
  const [hasWords, setHasWords] = useState(false);
  useEffect(() => {
    const go = () => setHasWords(true);
    // A language whose file is missing shows in English.
    languageReady.then(go, go);
  }, []);
  return useStore((state) => state.booted) && hasWords;
}

function useWindowBackground(color: string) {
  useEffect(() => setWindowBackground(color), [color]);
}

function useSplash(booted: boolean) {
  useEffect(() => {
    if (booted) return hideSplash();
    const timer = setTimeout(hideSplash, SPLASH_LIMIT_MS);
    return () => clearTimeout(timer);
  }, [booted]);
}

/** A phone has them all. */
function useLateScreens(isDrawn: boolean) {
  useEffect(() => (isDrawn && Platform.OS === 'web' ? fetchScreens() : undefined), [isDrawn]);
}

const styles = StyleSheet.create({
  column: { flex: 1, width: '100%', alignSelf: 'center' },
});
