import { Platform } from 'react-native';

/** What people are told beside a reminder where none comes. */
export const ONLY_ON_PHONES =
  Platform.OS === 'web' ? 'Reminders only come on phones with the Ruvo app.' : null;
