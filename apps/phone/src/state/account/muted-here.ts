// Whether the account wants no alerts on this phone for now. The server keeps to it, and so does what the phone plans.

import type { NotifyPrefs } from '@ruvo/protocol/account/notify-prefs';
import { listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { ostrel } from '#/state/connection/ostrel';
import { getState, type StoreState, setState, subscribe } from './account-store';

export const isMutedHere = ({ settings }: Pick<StoreState, 'settings'> = getState()) =>
  listOf(recordOf(settings?.notify).mutedDevices).includes(ostrel.deviceId);

/** What the server has just said of them: the next start knows it before any answer. */
export const rememberNotifyPrefs = (notify: NotifyPrefs) =>
  setState(({ settings }) => (settings ? { settings: { ...settings, notify } } : {}));

/** Returns what ends it. */
export const onMutedHere = (changed: (isMuted: boolean) => void) =>
  subscribe((state, before) => {
    if (state.settings === before.settings) return;
    const isMuted = isMutedHere(state);
    if (isMuted !== isMutedHere(before)) changed(isMuted);
  });
