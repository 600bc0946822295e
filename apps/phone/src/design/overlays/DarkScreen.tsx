import type { PropsWithChildren } from 'react';
import { Platform, StatusBar, StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { textOf, type Words } from '#/design/text/verbatim';
import { useCovering } from './covering';
import { Layer } from './Layer';
import { ToastHost } from './toast';

interface DarkScreenProps extends PropsWithChildren {
  title: Words;
  onClose: () => void;
}

/** Darkens everything for one picture. Its content draws the dark. Mount it to open it. */
export function DarkScreen({ title, onClose, children }: DarkScreenProps) {
  useCovering(onClose);
  return (
    <Layer
      transparent
      animationType={REDUCED_MOTION ? 'none' : 'fade'}
      onRequestClose={onClose}
      {...(Platform.OS === 'web' && { 'aria-label': textOf(title) })}
    >
      <StatusBar barStyle="light-content" />
      {/* On Android a modal is a window of its own, and gestures need a root in it. */}
      <GestureHandlerRootView style={styles.fill}>
        {children}
        {/* The screens' own toasts would be hidden under this layer. */}
        <ToastHost />
      </GestureHandlerRootView>
    </Layer>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
