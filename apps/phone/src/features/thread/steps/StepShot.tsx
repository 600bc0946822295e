import { Image, StyleSheet, View } from 'react-native';
import { colors } from '#/design/theme';
import { stepSlots } from './step-slots';

/** The small picture of a computer's screen on the row of the step that made it. */
export function StepShot({ file }: { file: string }) {
  const source = stepSlots.useFileImage(file);
  return source ? (
    <View aria-hidden style={[styles.frame, { borderColor: colors.hairline }]}>
      <Image source={source} accessibilityIgnoresInvertColors style={StyleSheet.absoluteFill} />
    </View>
  ) : null;
}

const styles = StyleSheet.create({
  frame: {
    width: 32,
    height: 20,
    borderRadius: 4,
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
});
