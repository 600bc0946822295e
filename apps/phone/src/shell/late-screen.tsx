import { type ComponentType, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Spinner } from '#/design/status/Spinner';
import { useHeld } from '#/design/status/useHeld';
import { colors } from '#/design/theme';

/** What passes sooner isn't worth showing. */
const PATIENCE_MS = 500;

/** The screen's own code is whole; it only didn't come. */
export class ScreenNotLoaded extends Error {}

interface Late {
  Screen?: ComponentType;
  fetch: () => Promise<void>;
}

/** Beside its promise, the bundler says what is there already: on a phone, every module. */
type Import<T> = Promise<T> & { _result?: T | Promise<T> };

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
      coming ??= take(load()).catch((error) => {
        coming = undefined;
        throw new ScreenNotLoaded(String(error));
      });
      return coming;
    },
  };

  async function take(module: Import<Record<Name, ComponentType>>) {
    const here = module._result;
    late.Screen = (here && !(here instanceof Promise) ? here : await module)[name];
  }

  late.fetch().catch(() => {});
  return () => <LateScreen late={late} />;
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
