import { StyleSheet, View } from 'react-native';
import Animated, { FadeOut } from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { Glyph } from '#/design/icons/Glyph';
import { fade } from '#/design/motion/entrances';
import { DURATION, motion } from '#/design/motion/motion';
import { Text } from '#/design/text/Text';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';

/** Says that the composer holds a message that was sent before, and what sending it will do. */
export const EditingBar = ({ onCancel }: { onCancel: () => void }) => (
  <Animated.View
    entering={fade(DURATION.base)}
    exiting={motion(FadeOut.duration(DURATION.fast))}
    style={styles.bar}
  >
    <Glyph name="pen" size={18} color={colors.textDim} />
    <View style={{ flex: 1 }}>
      <Text style={styles.title}>Edit your message</Text>
      <Text style={type.small}>Later messages in this chat will be replaced.</Text>
    </View>
    <Button kind="secondary" size="sm" title="Cancel" onPress={onCancel} />
  </Animated.View>
);

const styles = themed(() =>
  StyleSheet.create({
    bar: { flexDirection: 'row', alignItems: 'center', gap: space(3), paddingHorizontal: space(3) },
    title: { ...type.ui, fontWeight: weight.medium },
  }),
);
