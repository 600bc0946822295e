/*
 * Draws the round shutter button as a ring with a disc in it; when it may be pressed is up to the
 * caller.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import type { Words } from '#/design/text/verbatim';
import { ON_CAMERA } from './on-camera';

interface ShutterProps {
  label: Words;
  disabled: boolean;
  onPress: () => void;
}

/** Takes the picture. */
export const Shutter = ({ label, disabled, onPress }: ShutterProps) => (
  <Press
    accessibilityLabel={label}
    disabled={disabled}
    haptic={false}
    onPress={onPress}
    style={styles.shutter}
  >
    <View style={styles.disc} />
  </Press>
);

/**
 * The ring is 72 wide with a border of 4, which leaves 64 inside. The disc of 56 then has a gap of
 * 4 all around.
 */
const styles = StyleSheet.create({
  shutter: {
    width: 72,
    height: 72,
    borderRadius: 36,
    borderWidth: 4,
    borderColor: ON_CAMERA.text,
    alignItems: 'center',
    justifyContent: 'center',
  },
  disc: { width: 56, height: 56, borderRadius: 28, backgroundColor: ON_CAMERA.text },
});
