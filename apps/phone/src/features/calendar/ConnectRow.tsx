/*
 * Offers a way to the connections as long as every account is the app's own. Its props go straight
 * to the animated wrapper, so the parent's folding styles and focus handler apply to the row.
 */
import { StyleSheet, type ViewProps } from 'react-native';
import Animated, { type AnimatedProps } from 'react-native-reanimated';
import { Press } from '#/design/buttons/Press';
import { goToPlace } from '#/design/headers/go-to-place';
import { Chevron } from '#/design/icons/Chevron';
import { Glyph } from '#/design/icons/Glyph';
import { Text } from '#/design/text/Text';
import { colors, height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { calendarStatus, useStatus } from '#/features/time/calendar-status';

/** Shows while no other calendar is connected. */
export function ConnectRow(place: AnimatedProps<ViewProps>) {
  const isLoaded = calendarStatus.use((state) => state.isLoaded);
  // An empty list passes this test too. That is why isLoaded is asked as well: before the accounts
  // have arrived, the row would otherwise show to someone who has others connected.
  const hasOwnOnly = useStatus(({ accounts }) => accounts.every(({ provider }) => provider === 'ruvo'));
  // With null there is no wrapper either, so the parent leaves no gap for it.
  if (!isLoaded || !hasOwnOnly) return null;
  return (
    <Animated.View {...place}>
      <Press scale={0.99} onPress={() => goToPlace('/connections')} style={styles.row}>
        <Glyph name="link" size={16} color={colors.textDim} />
        <Text style={styles.text}>Connect Google or Outlook to see your other calendars</Text>
        <Chevron />
      </Press>
    </Animated.View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: space(2),
      minHeight: height.lg,
      paddingVertical: space(2),
      paddingHorizontal: space(3),
      borderRadius: radius.md,
      backgroundColor: colors.surface,
    },
    text: { ...type.small, flex: 1, color: colors.text },
  }),
);
