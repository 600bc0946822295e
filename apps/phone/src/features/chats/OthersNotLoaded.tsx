/*
 * Draws a line of text with a retry button below chats that are already listed.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { useRetries } from '#/design/status/retries';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';

/** Stands under the chats that the phone has when the others can't be loaded. */
export function OthersNotLoaded({ onRetry }: { onRetry: () => void }) {
  // The same callback serves `useRetries` and the button. It has to be fit for repeated calls.
  useRetries(onRetry);
  return (
    <View style={styles.line}>
      <Text style={styles.text}>Your chats couldn't be loaded</Text>
      <Button kind="secondary" size="sm" title="Try again" onPress={onRetry} />
    </View>
  );
}

/**
 * The text grows to push the button to the far end; the button wraps below when both don't fit.
 */
const styles = themed(() =>
  StyleSheet.create({
    line: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      gap: space(3),
      paddingVertical: space(4),
    },
    text: { ...type.small, flexGrow: 1 },
  }),
);
