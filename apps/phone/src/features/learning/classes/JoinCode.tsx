/*
 * Shows a class's join code on a card that copies it when pressed. The hint changes after copying,
 * and a pill tells whether the class still takes people in. A closed class keeps its card, and its
 * code can be copied all the same.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { useCopy } from '#/design/buttons/useCopy';
import { Pill } from '#/design/status/Pill';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, depth, font, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';

interface JoinCodeProps {
  code: string;
  /** Whether it still lets anybody in. */
  isOpen: boolean;
}

/** What students type to join. */
export function JoinCode({ code, isOpen }: JoinCodeProps) {
  // The hook gets the code as it came, while the card shows it in two groups: ABCD2345 is drawn as
  // “ABCD 2345”, but the space is not part of what is handed over for copying. A code of four
  // characters or fewer has nothing in its second group.
  const [copied, copy] = useCopy(code);
  // Serves both the pill and the spoken label, so that what is heard and what is seen agree.
  const standing = isOpen ? 'Open¦class' : 'Closed¦class';
  return (
    <Press
      accessibilityLabel={speak('Copy join code', verbatim(code), standing)}
      scale={0.99}
      onPress={() => void copy()}
      style={styles.card}
    >
      <View style={styles.line}>
        <Text style={[type.small, styles.hint]}>{copied ? 'Copied' : 'Join code · tap to copy'}</Text>
        <Pill label={standing} tone={isOpen ? 'ok' : 'dim'} />
      </View>
      <Text maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.code}>
        {verbatim(`${code.slice(0, 4)} ${code.slice(4)}`)}
      </Text>
    </Press>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: {
      gap: space(1),
      padding: space(4),
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
      ...depth.e1,
    },
    line: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    hint: { flex: 1 },
    code: { ...type.title2, fontFamily: font.mono, letterSpacing: 2 },
  }),
);
