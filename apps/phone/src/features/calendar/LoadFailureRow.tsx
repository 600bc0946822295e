/*
 * Watches three stores for a failed load and, if there is one, shows a single row that loads all
 * of them again when pressed.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { Icon } from '#/design/icons/Icon';
import { Spinner } from '#/design/status/Spinner';
import { Live } from '#/design/text/Live';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { colors, height, radius, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { calendarStatus } from '#/features/time/calendar-status';
import { events } from '#/features/time/events';
import { todos } from '#/features/time/todos';

const FAILED = "Couldn't load your calendar.";

/**
 * The functions use and reload are taken off these stores and called on their own, so they must
 * work without their store as "this".
 */
const LOADED = [events, todos, calendarStatus];

/** Shows only after a load has failed. */
export function LoadFailureRow() {
  // Hooks run in a loop here. That holds only because the list is constant, so their number and
  // order are the same in each render.
  const failures = LOADED.map(({ use }) => use(({ failure }) => failure));
  const hasFailed = failures.some((failure) => failure !== null);
  const [isRetrying, setRetrying] = useState(false);
  // Reloads all three, also those that haven't failed. The row is disabled until the last has
  // ended, so a second press can't start another round meanwhile.
  async function retry() {
    setRetrying(true);
    await Promise.all(LOADED.map(({ reload }) => reload()));
    setRetrying(false);
  }
  // The live region stays mounted while empty, so that its text later arrives in a region that is
  // already there. Taken out of the flow, the empty one adds no gap to the column it stands in.
  return (
    <Live style={!hasFailed && { position: 'absolute' }}>
      {hasFailed ? (
        <Press
          scale={0.99}
          disabled={isRetrying}
          dim={false}
          accessibilityLabel={speak(FAILED, 'Try again')}
          onPress={() => void retry()}
          style={styles.row}
        >
          <Icon name="cloud-offline-outline" size={18} color={colors.warnText} />
          <Text style={styles.text}>{FAILED}</Text>
          {isRetrying ? (
            <Spinner size={14} color={colors.warnText} />
          ) : (
            <Text style={styles.again}>Try again</Text>
          )}
        </Press>
      ) : null}
    </Live>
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
      backgroundColor: colors.warnSoft,
    },
    text: { ...type.small, flex: 1, color: colors.warnText },
    again: { ...type.small, fontWeight: weight.semibold, color: colors.warnText },
  }),
);
