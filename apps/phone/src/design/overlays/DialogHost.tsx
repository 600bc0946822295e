import { Alert } from 'react-native';
import type { Dialog } from './dialog';

/** Returns the index of the pressed button, or nothing when the dialog was dismissed. */
export const present = ({ title, message, buttons }: Dialog) =>
  new Promise<number | undefined>((resolve) => {
    Alert.alert(
      title,
      message,
      buttons.map((button, index) => ({ ...button, onPress: () => resolve(index) })),
      { cancelable: true, onDismiss: () => resolve(undefined) },
    );
  });

/** Phones show dialogs themselves, above everything. */
export const DialogHost = () => null;
