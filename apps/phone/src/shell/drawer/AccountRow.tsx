/*
 * Draws the row at the foot of the drawer from the account in the store: a letter for a picture,
 * the name, and the email under it. It also holds up without a user, showing the word for an
 * account and no email. Where a press leads is left to the caller.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { RowTexts } from '#/design/surfaces/RowTexts';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, size, space, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { currentLocale, tr } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';

/** Whose account this is, and the way to its settings. */
export function AccountRow({ onPress }: { onPress: () => void }) {
  const user = useStore((state) => state.user);
  // A name of nothing but spaces trims to an empty string, and so falls back like a missing one.
  const name = user?.name?.trim() || tr('Account');
  // Taken apart this way, a name that begins with an emoji gives the whole of it.
  const [letter = ''] = name;
  // When the email already serves as the name, it isn't shown a second time.
  const email = user && user.email !== name ? verbatim(user.email) : undefined;
  // The capital follows the app's language: in Turkish, "i" becomes "İ".
  return (
    <Press
      role="link"
      scale={0.99}
      accessibilityLabel={speak(verbatim(name), 'Settings')}
      onPress={onPress}
      style={styles.row}
    >
      <View aria-hidden style={styles.avatar}>
        <Text style={styles.letter}>{verbatim(letter.toLocaleUpperCase(currentLocale()))}</Text>
      </View>
      <RowTexts title={verbatim(name)} subtitle={email} lines={1} />
      <Icon name="settings-outline" size={20} color={colors.textDim} />
    </Press>
  );
}

/**
 * Given as a function, so that the colors are read when it runs and not fixed as the module loads.
 */
const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(3),
      minHeight: 56,
      paddingHorizontal: space(3),
      borderRadius: radius.md,
    },
    avatar: {
      width: 36,
      height: 36,
      borderRadius: radius.full,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.accentSoft,
    },
    letter: { fontSize: size.read, fontWeight: weight.semibold, color: colors.accentStrong },
  }),
);
