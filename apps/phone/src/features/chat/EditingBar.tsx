/*
 * Shows above the composer that an earlier message is being edited, warns that later ones will be
 * replaced, and offers a way out. It keeps no state: the owner mounts it for as long as the
 * editing lasts, and the fades run as it comes and goes. Texts that arrive meanwhile are listed in
 * a live region, one line each.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { FadeOut } from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { Glyph } from '#/design/icons/Glyph';
import { fade } from '#/design/motion/entrances';
import { DURATION, motion } from '#/design/motion/motion';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { comma } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import type { Prefill } from '#/state/outbox/prefill';

/**
 * An entry without text is shown by its file names, so one with only a.png and b.png still says
 * what is waiting.
 */
interface EditingBarProps {
  /** Has come for the composer meanwhile. */
  waiting: readonly Prefill[];
  onCancel: () => void;
}

/** Says that the composer holds a message that was sent before, and what sending it will do. */
export const EditingBar = ({ waiting, onCancel }: EditingBarProps) => (
  <Animated.View
    entering={fade(DURATION.base)}
    exiting={motion(FadeOut.duration(DURATION.fast))}
    style={styles.bar}
  >
    <Glyph name="pen" size={18} color={colors.textDim} />
    <View style={{ flex: 1 }}>
      <Text style={styles.title}>Edit your message</Text>
      <Text style={type.small}>Later messages in this chat will be replaced.</Text>
      <Live>
        {waiting.map(({ text, files }, index) => (
          <Text key={index} numberOfLines={1} style={type.small}>
            {verbatim(
              trf('For afterwards: {text}', { text: text || files.map(({ name }) => name).join(comma()) }),
            )}
          </Text>
        ))}
      </Live>
    </View>
    <Button kind="secondary" size="sm" title="Cancel" onPress={onCancel} />
  </Animated.View>
);

/**
 * The weight stands after the spread of type.ui, which would otherwise put its own in place.
 */
const styles = themed(() =>
  StyleSheet.create({
    bar: { flexDirection: 'row', alignItems: 'center', gap: space(3), paddingHorizontal: space(3) },
    title: { ...type.ui, fontWeight: weight.medium },
  }),
);
