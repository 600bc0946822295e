import { deviceName } from 'expo-device';

/** The name that its owner gave the phone, where the system tells it. */
export const reportedName: string | null = deviceName;
