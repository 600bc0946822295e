import { confirm } from '#/design/overlays/dialog';

/** Signing out costs what is only on this device: nobody does it without having been told. */
export const askToSignOut = () =>
  confirm({
    title: 'Sign out?',
    message:
      'This device will need to sign in again. Drafts and messages that wait to be sent are deleted from this device.',
    action: 'Sign out',
    destructive: true,
  });
