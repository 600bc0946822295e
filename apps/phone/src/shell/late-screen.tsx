import { type ComponentType, useEffect, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { Spinner } from '#/design/status/Spinner';
import { useHeld } from '#/design/status/useHeld';
import { colors } from '#/design/theme';
import { pageWhole } from '#/platform/page-whole';

/** What passes sooner isn't worth showing. */
const PATIENCE_MS = 500;

/** The screen's own code is whole; it only didn't come. */
export class ScreenNotLoaded extends Error {}

interface Late {
  Screen?: ComponentType;
  fetch: () => Promise<void>;
}

/**
 * A screen that comes into a browser after the first one, so that the start waits for no other. It is fetched as soon as its
 * route's file runs, at the latest when it is opened.
 */
export function lateScreen<Name extends string>(
  name: Name,
  load: () => Promise<Record<Name, ComponentType>>,
): ComponentType {
  let coming: Promise<void> | undefined;

  const late: Late = {
    fetch() {
      coming ??= take().catch((error) => {
        coming = undefined;
        throw new ScreenNotLoaded(String(error));
      });
      return coming;
    },
  };

  async function take() {
    if (Platform.OS === 'web') await pageWhole();
    const [module, slots] = [load(), import('./fill-slots')];
    const here = atOnce(slots) && atOnce(module);
    late.Screen = (here ?? (await Promise.all([module, slots]))[0])[name];
  }

  // A development server runs all routes' files at once, and builds a screen when it is asked for: a sign-in would wait for all.
  if (!__DEV__) late.fetch().catch(() => {});
  return () => <LateScreen late={late} />;
}

/** A phone has every module already, and the bundler tells so beside the promise: no screen has to wait for its turn. */
function atOnce<T>(module: Promise<T> & { _result?: T | Promise<T> }): T | undefined {
  return module._result instanceof Promise ? undefined : module._result;
}

function LateScreen({ late }: { late: Late }) {
  const [isHere, setHere] = useState(late.Screen !== undefined);
  const [failure, setFailure] = useState<unknown>();
  useEffect(() => {
    if (!isHere) late.fetch().then(() => setHere(true), setFailure);
  }, [late, isHere]);
  if (failure) throw failure;
  return late.Screen ? <late.Screen /> : <Coming />;
}

function Coming() {
  const isSlow = useHeld(true, PATIENCE_MS);
  return (
    <View style={styles.coming}>{isSlow ? <Spinner color={colors.textDim} label="Loading…" /> : null}</View>
  );
}

const styles = StyleSheet.create({
  coming: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
