import { Alert } from 'react-native';
import { PAUSE_MS } from '#/design/unread';
import { clock } from '#/platform/clock';
import type { Dialog } from './dialog';

/** Returns the index of the pressed button, or nothing when the dialog was dismissed. No phone takes back its dialogs. */
export const present = ({ title, message, buttons }: Dialog, until?: AbortSignal) =>
  new Promise<number | undefined>((resolve) => {
    until?.addEventListener('abort', () => resolve(undefined));
    function ask() {
      const askedAt = clock.elapsed();
      function onDismiss() {
        const isUnread = clock.elapsed() - askedAt < PAUSE_MS;
        if (isUnread && !until?.aborted) ask();
        else resolve(undefined);
      }
      Alert.alert(
        title,
        message,
        buttons.map((button, index) => ({ ...button, onPress: () => resolve(index) })),
        // Android closes it at a tap beside it, also for whoever still hammers what has opened it.
        { cancelable: true, onDismiss },
      );
    }
    ask();
  });

/** Phones show dialogs themselves, above everything. */
export const DialogHost = () => null;
