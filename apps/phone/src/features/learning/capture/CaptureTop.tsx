/*
 * Draws the bar over the camera: a close button, then a heading with a line of text below it. The
 * empty box at the end is as wide as the button, so the words are centred on the whole bar and not
 * just on the space beside the button.
 */
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { height, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { GlassButton } from '#/features/files/scan/GlassButton';
import { ON_CAMERA } from '#/features/files/scan/on-camera';

interface CaptureTopProps {
  /**
   * Cut after one line, and the text below after two, so long words can't push the bar far down
   * over the picture.
   */
  title: Words;
  text: Words;
  onClose: () => void;
}

/** Says over the camera's picture what the photos are for. */
export const CaptureTop = ({ title, text, onClose }: CaptureTopProps) => (
  <View style={styles.top}>
    <GlassButton icon="close" label="Close" size={height.lg} onPress={onClose} />
    <View style={styles.texts}>
      <Text
        role="heading"
        aria-level={1}
        numberOfLines={1}
        maxFontSizeMultiplier={CHROME_MAX_SCALE}
        style={styles.title}
      >
        {title}
      </Text>
      <Text numberOfLines={2} maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.text}>
        {text}
      </Text>
    </View>
    <View style={styles.balance} />
  </View>
);

/**
 * The balance must keep the size given to the close button, height.lg, or the heading moves off
 * centre.
 */
const styles = themed(() =>
  StyleSheet.create({
    top: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    texts: { flex: 1, alignItems: 'center' },
    title: { ...type.heading, color: ON_CAMERA.text },
    text: { fontSize: size.label, textAlign: 'center', color: ON_CAMERA.dim },
    balance: { width: height.lg },
  }),
);
