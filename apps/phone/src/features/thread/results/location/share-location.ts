// Tells the assistant where the device is, once and only roughly. How far that has come belongs to the card's place and not to
// its picture, which may be scrolled away meanwhile.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import type { LocationPurpose } from '@ruvo/client/results/card-kind';
import { coarse } from '@ruvo/client/results/coarse';
import { createStore } from 'zustand/vanilla';
import { trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { askForLocation, findPosition, lastPosition } from '#/platform/location';
import { accountSignal } from '#/state/account/account-signal';
import { isOnline, useOnline } from '#/state/connection/online';
import { deeds } from '#/state/deeds';
import { useSelected } from '#/state/useSelected';

type Sharing = 'locating' | 'denied' | 'unavailable' | 'offline';

const FRESH_MS = 10 * 60_000;
const PATIENCE_MS = 30_000;
const SHARED = 'shared';

const LINES = {
  maps: 'My location as the starting point: {lat}, {lon} (shared from this device)',
  weather: 'My location for the weather: {lat}, {lon} (shared from this device)',
};

const sharings = createStore<ReadonlyMap<string, Sharing | undefined>>(() => new Map());

export const forgetSharings = () => sharings.setState(new Map(), true);

export function useSharing(place: string): Sharing | 'idle' | 'sent' {
  const isShared = deeds.use(place) === SHARED;
  const sharing = useSelected(sharings, (all) => all.get(place));
  const online = useOnline();
  if (isShared) return 'sent';
  return sharing === undefined || (sharing === 'offline' && online) ? 'idle' : sharing;
}

/** Without `send` there is nobody to tell, and so nothing is asked for. */
export async function shareLocation(
  place: string,
  purpose: LocationPurpose,
  send: ((text: string) => void) | undefined,
) {
  const account = accountSignal();
  const note = (sharing: Sharing | undefined) => {
    if (!account.aborted) sharings.setState(new Map(sharings.getState()).set(place, sharing), true);
  };
  if (!send) return note('unavailable');
  // The same card may stand on two screens.
  if (sharings.getState().get(place) === 'locating' || deeds.at(place) === SHARED) return;
  // It would wait for a signal, and by then its user may be somewhere else.
  if (!isOnline()) return note('offline');
  note('locating');
  try {
    if (!(await askForLocation())) return note('denied');
    const { lat, lng } =
      (await lastPosition(FRESH_MS)) ??
      (await withTimeLimit(clock, PATIENCE_MS, () => findPosition('balanced')));
    if (account.aborted) return;
    if (!isOnline()) return note('offline');
    send(trf(LINES[purpose], { lat: coarse(lat), lon: coarse(lng) }));
    void deeds.change(place, () => SHARED);
    note(undefined);
  } catch {
    note('unavailable');
  }
}
