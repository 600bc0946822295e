import { Linking } from 'react-native';

/** In whatever app the device opens such links with. */
export const openLink = (link: string) => void Linking.openURL(link).catch(() => {});
