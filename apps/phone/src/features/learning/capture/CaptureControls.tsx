/*
 * Draws one row of three parts: a button for choosing photos, the shutter, and the number of pages
 * so far. It holds no state: the count and the permission to shoot come from the parent, and
 * presses go back to it through the callbacks. The two outer parts share the free width equally,
 * which keeps the shutter in the middle however wide the number gets.
 */
import { StyleSheet, View } from 'react-native';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { size, space, weight } from '#/design/theme';
import { GlassButton } from '#/features/files/scan/GlassButton';
import { ON_CAMERA } from '#/features/files/scan/on-camera';
import { Shutter } from '#/features/files/scan/Shutter';

interface CaptureControlsProps {
  /** Of the pages so far. */
  count: number;
  /**
   * Turns off the shutter alone; photos can still be chosen while this is false.
   */
  canShoot: boolean;
  onShoot: () => void;
  onPick: () => void;
}

/** Takes pages with the camera, or from the photos. */
export const CaptureControls = ({ count, canShoot, onShoot, onPick }: CaptureControlsProps) => (
  <View style={styles.controls}>
    <View style={styles.side}>
      <GlassButton icon="images-outline" label="Choose from photos" size={44} onPress={onPick} />
    </View>
    <Shutter label="Take photo" disabled={!canShoot} onPress={onShoot} />
    <View style={[styles.side, styles.count]}>
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.number}>
        {verbatim(count)}
      </Text>
      <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={styles.pages}>
        {count === 1 ? 'page' : 'pages'}
      </Text>
    </View>
  </View>
);

/**
 * The last part lists count after side, so its alignItems wins and the number sits at the far
 * edge.
 */
const styles = StyleSheet.create({
  controls: { flexDirection: 'row', alignItems: 'center', gap: space(3), paddingHorizontal: space(6) },
  side: { flex: 1, alignItems: 'flex-start' },
  count: { alignItems: 'flex-end' },
  number: {
    fontSize: size.h3,
    fontWeight: weight.semibold,
    fontVariant: ['tabular-nums'],
    color: ON_CAMERA.text,
  },
  pages: { fontSize: size.caption, color: ON_CAMERA.dim },
});
