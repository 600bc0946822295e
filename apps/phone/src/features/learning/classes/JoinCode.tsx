import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { useCopy } from '#/design/buttons/useCopy';
import { Pill } from '#/design/status/Pill';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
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
  const [copied, copy] = useCopy(code);
  return (
    <Press accessibilityLabel="Copy join code" scale={0.99} onPress={() => void copy()} style={styles.card}>
      <View style={styles.texts}>
        <Text aria-live="polite" style={type.small}>
          {copied ? 'Copied' : 'Join code · tap to copy'}
        </Text>
        <Text maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.code}>
          {verbatim(`${code.slice(0, 4)} ${code.slice(4)}`)}
        </Text>
      </View>
      <Pill label={isOpen ? 'Open' : 'Closed'} tone={isOpen ? 'ok' : 'dim'} />
    </Press>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      padding: space(4),
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
      ...depth.e1,
    },
    texts: { flex: 1, gap: space(1) },
    code: { ...type.title2, fontFamily: font.mono, letterSpacing: 2 },
  }),
);
