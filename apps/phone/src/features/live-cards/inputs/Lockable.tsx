import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';

/** Stands around controls that know no lock of their own. */
export const Lockable = ({ locked, children }: PropsWithChildren<{ locked: boolean }>) => (
  <View role="group" aria-disabled={locked} style={locked && styles.locked}>
    {children}
  </View>
);

const styles = StyleSheet.create({ locked: { opacity: 0.6, pointerEvents: 'none' } });
