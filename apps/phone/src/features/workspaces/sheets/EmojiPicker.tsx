/*
 * Lets one emoji of WS_EMOJIS be chosen in a wrapping group of radio buttons. It holds no choice
 * of its own: a press calls onChange, and the mark moves once the caller passes the new value
 * back.
 */
import { Platform, StyleSheet, View } from 'react-native';
import { tap } from '#/design/buttons/haptic';
import { Target } from '#/design/buttons/Target';
import { MIN_HIT } from '#/design/buttons/touch-area';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { WS_EMOJIS } from '#/features/workspaces/state/workspace-lists';

interface EmojiPickerProps {
  /**
   * With undefined, or an emoji that isn't in the list, none is checked, and in a browser the
   * first one takes the Tab stop so that the group can still be reached.
   */
  value: string | undefined;
  onChange: (emoji: string) => void;
}

export function EmojiPicker({ value, onChange }: EmojiPickerProps) {
  // A browser's Tab key stops at the group once; the arrow keys choose in it.
  const stop = WS_EMOJIS.find((emoji) => emoji === value) ?? WS_EMOJIS[0];
  return (
    <View role="radiogroup" aria-label={textOf('Emoji')} style={styles.group}>
      {WS_EMOJIS.map((emoji) => (
        <Target
          key={emoji}
          role="radio"
          label={verbatim(emoji)}
          checked={emoji === value}
          tabIndex={Platform.OS === 'web' && emoji !== stop ? -1 : undefined}
          onPress={() => {
            tap();
            // Also called for the emoji that is already chosen, so a sheet that closes on a choice
            // closes then too.
            onChange(emoji);
          }}
          style={[styles.emoji, emoji === value && styles.chosen]}
        >
          <Text allowFontScaling={false} style={styles.face}>
            {verbatim(emoji)}
          </Text>
        </Target>
      ))}
    </View>
  );
}

/**
 * Eight tiles at a basis of 10% take 80% of the row, which leaves 20% for the seven gaps, and
 * flexGrow shares out the rest. In a row narrower than 360 the minWidth of 36 is the larger of the
 * two.
 */
const styles = themed(() =>
  StyleSheet.create({
    group: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: space(2) },
    // Eight in a row of a phone's sheet.
    emoji: {
      flexGrow: 1,
      flexBasis: '10%',
      minWidth: 36,
      height: MIN_HIT,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: radius.md,
      borderWidth: 1,
      borderColor: 'transparent',
      backgroundColor: colors.hover,
    },
    chosen: { borderColor: colors.accent, backgroundColor: colors.accentSoft },
    face: { fontSize: 20, lineHeight: 28, color: colors.text },
  }),
);
