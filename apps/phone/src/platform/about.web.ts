import Constants from 'expo-constants';

/** "Chrome/140.0.0.0" or the like; Safari names its version apart. */
const BROWSER = /(?:Firefox|Edg|OPR|Chrome|Version)\/[\d.]+/;

/** "Linux x86_64" or the like stands in the first brackets. */
const SYSTEM = /\(([^)]*)\)/;

/** The app and what it runs on, for problem reports. */
export const about = {
  appVersion: Constants.expoConfig?.version ?? 'unknown',
  build: null as string | null,
  platform: 'web',
  osVersion: SYSTEM.exec(navigator.userAgent)?.[1] ?? '',
  device: BROWSER.exec(navigator.userAgent)?.[0] ?? 'Web browser',
};
