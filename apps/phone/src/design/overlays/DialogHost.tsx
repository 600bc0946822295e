import { Alert } from 'react-native';
import type { Dialog } from './dialog';

/** Returns the index of the pressed button, or nothing when the dialog was dismissed. No phone takes back its dialogs. */
export const present = ({ title, message, buttons }: Dialog, until?: AbortSignal) =>
  new Promise<number | undefined>((resolve) => {
    until?.addEventListener('abort', () => resolve(undefined));
    Alert.alert(
      title,
      message,
      buttons.map((button, index) => ({ ...button, onPress: () => resolve(index) })),
      { cancelable: true, onDismiss: () => resolve(undefined) },
    );
  });

/** Phones show dialogs themselves, above everything. */
export const DialogHost = () => null;
