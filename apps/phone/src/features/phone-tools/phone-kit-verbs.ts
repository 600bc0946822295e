/*
 * Reads notifications and media state and steers playback through the native PhoneKit module. The
 * verbs get hold of it by way of phoneKit(), which throws where the build lacks the module, so
 * they never work with a null one. The two that read also need the owner's notification access and
 * check it before they ask the module for anything.
 */
import { PhoneKitNative } from '#/platform/phone-kit';
import { optionalText, requiredText } from './arguments';
import type { RunVerb } from './handler';

export function phoneKit() {
  if (!PhoneKitNative) throw new Error('unavailable: PhoneKit native module is not in this build');
  return PhoneKitNative;
}

export const listNotifications: RunVerb = async (args) => {
  const kit = phoneKit();
  if (!kit.notificationAccessGranted()) {
    throw new Error('permission_denied: notification access (Settings › Notification access › Ruvo AI)');
  }
  const app = optionalText(args.app);
  const notifications = await kit.listNotifications();
  return app ? notifications.filter(({ packageName }) => packageName === app) : notifications;
};

export const nowPlaying: RunVerb = async () => {
  const kit = phoneKit();
  if (!kit.notificationAccessGranted()) {
    throw new Error('permission_denied: notification access is needed to see media sessions');
  }
  return kit.nowPlaying();
};

const MEDIA_ACTIONS = ['play', 'pause', 'toggle', 'next', 'previous', 'stop'];

export const controlMedia: RunVerb = async (args) => {
  const action = requiredText(args, 'action');
  // This comes before phoneKit(), so "rewind" gives "invalid: action" even where the module is
  // absent.
  if (!MEDIA_ACTIONS.includes(action)) throw new Error('invalid: action');
  return { ok: await phoneKit().mediaControl(action), action };
};
