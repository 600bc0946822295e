import type { NotificationPermissionsStatus } from 'expo-notifications';
import type { NotifyAccess } from './notice';

function accessOf({ status, canAskAgain }: NotificationPermissionsStatus): NotifyAccess {
  // Android grants the permission also to apps whose notifications are turned off.
  if (status === 'granted') return 'on';
  return canAskAgain ? 'ask' : 'off';
}

/** Asks nobody. */
export const notifyAccess = (): Promise<NotifyAccess> =>
  import('expo-notifications')
    .then(({ getPermissionsAsync }) => getPermissionsAsync())
    .then(accessOf, () => 'ask');

export const askToNotify = (): Promise<NotifyAccess> =>
  import('expo-notifications')
    .then(({ requestPermissionsAsync }) => requestPermissionsAsync())
    .then(accessOf, () => 'off');
