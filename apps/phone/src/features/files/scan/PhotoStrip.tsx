/*
 * Scrolls photos sideways and moves to the end when the row gets longer, so a new photo comes into
 * view. The strip knows nothing of its children: StripPhoto draws one of them, and callers add
 * marks and the press.
 */
import { type PropsWithChildren, useRef } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { ScrollView } from '#/design/surfaces/scrolling';
import type { Words } from '#/design/text/verbatim';
import { radius, space } from '#/design/theme';
import { Picture } from '#/features/files/pictures/Picture';
import { ON_CAMERA } from './on-camera';

/** Photographed pages in a row. The latest is in sight. */
export function PhotoStrip({ children }: PropsWithChildren) {
  const scroller = useRef<ScrollView>(null);
  // The last known width, in a ref because a change needs no render.
  const length = useRef(0);
  return (
    <ScrollView
      ref={scroller}
      horizontal
      showsHorizontalScrollIndicator={false}
      style={{ flexGrow: 0 }}
      contentContainerStyle={styles.strip}
      onContentSizeChange={(width) => {
        // Only growth scrolls. After a removal the row stays where the user left it.
        if (width > length.current) scroller.current?.scrollToEnd();
        // Must follow the comparison, and must record shrinking too: if a row of 400 falls to 340
        // and a new photo brings it back to 400, only the stored 340 makes that count as growth.
        length.current = width;
      }}
    >
      {children}
    </ScrollView>
  );
}

interface StripPhotoProps extends PropsWithChildren {
  uri: string;
  label: Words;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** One of them, with marks on it. */
export const StripPhoto = ({ uri, label, onPress, style, children }: StripPhotoProps) => (
  <Press accessibilityLabel={label} onPress={onPress} style={[styles.photo, style]}>
    <Picture source={uri} />
    {children}
  </Press>
);

const styles = StyleSheet.create({
  strip: { gap: space(2), paddingHorizontal: space(4), paddingVertical: space(1) },
  photo: {
    width: 54,
    height: 72,
    borderRadius: radius.xs,
    overflow: 'hidden',
    backgroundColor: ON_CAMERA.glass,
  },
});
