import type { PropsWithChildren } from 'react';
import { Modal, Platform, StatusBar, StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { textOf, type Words } from '#/design/text/verbatim';
import { useCovering } from './covering';
import { ToastHost } from './toast';

interface DarkScreenProps extends PropsWithChildren {
  title: Words;
  onClose: () => void;
}

/** Darkens everything for one picture. Its content draws the dark. Mount it to open it. */
export function DarkScreen({ title, onClose, children }: DarkScreenProps) {
  useCovering();
  return (
    <Modal
      transparent
      animationType={REDUCED_MOTION ? 'none' : 'fade'}
      supportedOrientations={['portrait', 'landscape']}
      statusBarTranslucent
      navigationBarTranslucent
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
    </Modal>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
