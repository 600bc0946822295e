/*
 * Draws a pill button for the dark camera screens in two weights: filled for the main way on, and
 * bare, dimmer text for a quiet one. While busy it can't be pressed and shows a spinner without
 * changing its size.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon, type IconName } from '#/design/icons/Icon';
import { Spinner } from '#/design/status/Spinner';
import { CHROME_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import type { Words } from '#/design/text/verbatim';
import { height, radius, size, space, weight } from '#/design/theme';
import { ON_CAMERA } from './on-camera';

interface StageButtonProps {
  title: Words;
  onPress: () => void;
  /** Beside another that leads on. */
  quiet?: boolean;
  icon?: IconName;
  disabled?: boolean;
  busy?: boolean;
}

/** A button on the dark. */
export function StageButton({
  title,
  onPress,
  quiet = false,
  icon,
  disabled = false,
  busy = false,
}: StageButtonProps) {
  // Dark words are for the light fill. A quiet button has no fill, so its words must be light
  // enough for the dark behind it.
  const color = quiet ? ON_CAMERA.dim : ON_CAMERA.dark;
  // Hidden words still take up their space, so the button keeps its width while busy.
  const opacity = busy ? 0 : 1;
  // Busy disables the button, which stops a second press from starting the same work twice, but
  // leaves it undimmed. The spinner is positioned absolutely, so it lies centred over the hidden
  // words and doesn't push them aside.
  return (
    <Press
      accessibilityLabel={title}
      disabled={disabled || busy}
      dim={!busy}
      busy={busy}
      onPress={onPress}
      style={[styles.button, !quiet && styles.filled]}
    >
      <View style={[styles.words, { opacity }]}>
        {icon ? <Icon name={icon} size={18} color={color} /> : null}
        <Text maxFontSizeMultiplier={CHROME_MAX_SCALE} style={[styles.title, { color }]}>
          {title}
        </Text>
      </View>
      {busy ? (
        <View style={styles.spinner}>
          <Spinner color={color} />
        </View>
      ) : null}
    </Press>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: height.row,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space(5),
    paddingVertical: space(2),
    borderRadius: radius.pill,
  },
  filled: { backgroundColor: ON_CAMERA.light },
  words: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
  title: { flexShrink: 1, fontSize: size.input, fontWeight: weight.semibold, textAlign: 'center' },
  spinner: { position: 'absolute' },
});
