/*
 * Draws a page in a layer of its own: a bar with a close button, a title and room for further
 * buttons, and the children below it. It keeps no state about being open. The close button, the
 * layer's own request to close and `useCovering` are all given the same `onClose`.
 */
import type { PropsWithChildren, ReactNode } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { IconButton } from '#/design/buttons/IconButton';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { textOf, type Words } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useCovering } from './covering';
import { Layer } from './Layer';

interface FullScreenProps extends PropsWithChildren {
  /**
   * Cut to one line in the bar. On the web it also names the modal itself.
   */
  title: Words;
  closeLabel: Words;
  /**
   * Only asks. Nothing in here hides the page, so it stays until the owner stops rendering it.
   */
  onClose: () => void;
  /** Buttons at the end of the title's row. */
  right?: ReactNode;
}

/** Gives one thing the whole screen, until it is closed. Mount it to open it. */
export function FullScreen({ title, closeLabel, onClose, right, children }: FullScreenProps) {
  // The layer reaches under the system's bars, so the page has to keep its content clear of them
  // by its own padding.
  const { top, bottom } = useSafeAreaInsets();
  useCovering(onClose);
  return (
    <Layer
      animationType={REDUCED_MOTION ? 'none' : 'slide'}
      onRequestClose={onClose}
      {...(Platform.OS === 'web' && { 'aria-label': textOf(title) })}
    >
      {/* On Android a modal is a window of its own, and gestures need a root in it. */}
      <GestureHandlerRootView style={[styles.page, { paddingTop: top + space(1), paddingBottom: bottom }]}>
        <View style={styles.bar}>
          <IconButton icon="close" label={closeLabel} haptic={false} onPress={onClose} />
          <Text
            role="heading"
            aria-level={1}
            numberOfLines={1}
            maxFontSizeMultiplier={CHROME_MAX_SCALE}
            style={styles.title}
          >
            {title}
          </Text>
          {right}
        </View>
        {children}
      </GestureHandlerRootView>
    </Layer>
  );
}

/**
 * The title takes all the width that is left, which pushes `right` to the end of the row. The bar
 * has only a least height, so it can grow with enlarged text.
 */
const styles = themed(() =>
  StyleSheet.create({
    page: { flex: 1, backgroundColor: colors.surface },
    bar: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: 44,
      paddingHorizontal: space(3),
    },
    title: { ...type.heading, flex: 1 },
  }),
);
