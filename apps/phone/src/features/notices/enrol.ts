import { Platform } from 'react-native';
import { stepSlots } from '#/features/thread/steps/step-slots';
import { decideArrivals } from '#/platform/notice-arrivals';
import { askReadyNotice } from '#/state/ready-notice';
import { onFirstLoad, onSignOut } from '#/state/registries';
import { decideArrival } from './arrivals';
import { askPushWhileQueued, enablePush, forgetPush, pushPref, pushSupported } from './push';
import { wipeNudges } from './quiet/nudges';
import { wipeSpotlight } from './search/system-search';
import { reconcile } from './shown-notices';

export function enrolNotices() {
  stepSlots.pushSupported = () => pushSupported();
  stepSlots.usePushPref = () => pushPref.use();
  stepSlots.enablePush = () => enablePush();
  askReadyNotice.fill(() => askPushWhileQueued());
  onSignOut(() => forgetPush());
  onSignOut(() => wipeNudges());
  onSignOut(() => wipeSpotlight());
  // Browsers show none.
  if (Platform.OS === 'web') return;
  onFirstLoad(() => reconcile());
  decideArrivals((notice) => decideArrival(notice));
}
