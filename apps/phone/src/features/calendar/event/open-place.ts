import { Linking } from 'react-native';

const MAPS: Partial<Record<string, string>> = {
  ios: 'https://maps.apple.com/?q=',
  android: 'geo:0,0?q=',
};

/** Looks for a place in the maps app. */
export function openPlace(place: string) {
  const search = MAPS[process.env.EXPO_OS ?? ''] ?? 'https://maps.google.com/?q=';
  void Linking.openURL(search + encodeURIComponent(place)).catch(() => {});
}
