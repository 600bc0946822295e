import { Image, StyleSheet, View } from 'react-native';
import { colors } from '#/design/theme';
import { useThumb } from '#/features/files/cache/useCachedFile';

/** The small picture of a computer's screen on the row of the step that made it. */
export function StepShot({ file }: { file: string }) {
  const { value: uri } = useThumb(file);
  return uri ? (
    <View aria-hidden style={[styles.frame, { borderColor: colors.hairline }]}>
      <Image source={{ uri }} accessibilityIgnoresInvertColors style={StyleSheet.absoluteFill} />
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
