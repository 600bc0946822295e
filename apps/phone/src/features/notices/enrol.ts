/*
 * Connects notifications with the rest of the app: it fills the shared push slots with working
 * functions and registers what is to run at sign-out, on first load and when a notice arrives.
 * Nothing of this takes effect before enrolNotices is called.
 */
import { Platform } from 'react-native';
import { decideArrivals } from '#/platform/notice-arrivals';
import { pushSlots } from '#/state/push-slots';
import { onFirstLoad, onSignOut } from '#/state/registries';
import { decideArrival } from './arrivals';
import { askPushWhileQueued, enablePush, forgetPush, pushPref, pushSupported } from './push';
import { wipeNudges } from './quiet/nudges';
import { wipeSpotlight } from './search/system-search';
import { reconcile } from './shown-notices';

export function enrolNotices() {
  Object.assign(pushSlots, {
    supported: () => pushSupported(),
    usePref: () => pushPref.use(),
    enable: () => enablePush(),
    askForReady: () => askPushWhileQueued(),
  } satisfies typeof pushSlots);
  // Registered before the check for the web, so signing out in a browser runs these three too.
  onSignOut(() => forgetPush());
  onSignOut(() => wipeNudges());
  onSignOut(() => wipeSpotlight());
  // Browsers show none.
  if (Platform.OS === 'web') return;
  onFirstLoad(() => reconcile());
  decideArrivals((notice) => decideArrival(notice));
}
