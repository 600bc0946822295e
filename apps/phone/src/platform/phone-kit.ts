import { requireOptionalNativeModule } from 'expo-modules-core';

/** What Android lets an app do with the other apps. */
export interface PhoneKit {
  /** False when no such app is installed. */
  openApp(packageName: string): Promise<boolean>;
  /** Whether the phone's owner lets the app read notifications. */
  notificationAccessGranted(): boolean;
  listNotifications(): Promise<{ packageName: string }[]>;
  nowPlaying(): Promise<object>;
  /** False when it didn't get through. */
  mediaControl(action: string): Promise<boolean>;
  /** Shows the system's page on which its owner gives that access. */
  openNotificationAccessSettings(): void;
}

/** Null in builds that come without it. */
export const PhoneKitNative = requireOptionalNativeModule<PhoneKit>('PhoneKit');
