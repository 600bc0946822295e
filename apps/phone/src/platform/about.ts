import { nativeBuildVersion } from 'expo-application';
import Constants from 'expo-constants';
import { brand, modelName, osVersion } from 'expo-device';
import { Platform } from 'react-native';

/** The app and what it runs on, for problem reports. */
export const about = {
  appVersion: Constants.expoConfig?.version ?? 'unknown',
  build: nativeBuildVersion,
  platform: Platform.OS as string,
  osVersion: osVersion ?? String(Platform.Version),
  device: [brand, modelName].filter(Boolean).join(' ') || 'Android phone',
};
