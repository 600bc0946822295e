import { Linking } from 'react-native';

/** Makes words lead to a page, a mail or a phone number. */
export const leadingTo = (url: string): object => ({
  role: 'link',
  onPress: () => void Linking.openURL(url).catch(() => {}),
});

/** Makes words lead to something in the app. */
export const pressed = (onPress: () => void): object => ({ role: 'link', onPress });
