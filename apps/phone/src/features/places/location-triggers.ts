// Automations that begin when somebody comes to a place or leaves it. The service learns of that, and never where the phone is.
// The phone looks only while the app is open.

import { createTurns } from '@ruvo/client/in-turn';
import { type Inside, locationTransitions } from '@ruvo/client/time/location-signals';
import type { Automation } from '@ruvo/protocol/time/automations';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { automations } from '#/features/time/automations';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { cacheStore } from '#/state/storage/local-stores';
import { mayFindPhone, positionNow } from './find-phone';

/** In which places the phone was when it last looked. */
const INSIDE_KEY = 'ruvo.time.geo.v1';
const GAP_MS = 60_000;

/** The last look: for whom, when, and whether it goes on. */
let last = { account: accountSignal(), at: Number.NEGATIVE_INFINITY, isRunning: false };

const placeAutomations = () =>
  [...automations.get().rows.values()].filter(({ trigger }) => trigger.type === 'location');

const isActive = ({ state }: Automation) => state === 'active';

/** Looks at most once a minute. Never fails. */
export async function checkLocationTriggers(): Promise<void> {
  const account = accountSignal();
  if (account.aborted) return;
  const all = placeAutomations();
  // When they go on after a pause, the phone hasn't just come or left.
  if (!all.every(isActive)) await note(ANYWHERE, account);
  const isSoon = last.isRunning || clock.elapsed() - last.at < GAP_MS;
  if (!all.some(isActive) || (last.account === account && isSoon)) return;
  const look = { account, at: clock.elapsed(), isRunning: true };
  last = look;
  await tellOfPlaces(account).catch(() => {});
  look.isRunning = false;
}

/** So vague that it tells nothing new. */
const ANYWHERE = { lat: 0, lng: 0, accuracyM: Number.POSITIVE_INFINITY };

const inTurn = createTurns();

/** Keeps in which places of active automations the phone is, and gives what has changed. */
const note = (fix: Parameters<typeof locationTransitions>[1], account: AbortSignal) =>
  inTurn(async () => {
    const before = recordOf(await cacheStore.get(INSIDE_KEY)) as Inside;
    if (account.aborted) return [];
    const { signals, inside } = locationTransitions(placeAutomations(), fix, before);
    await cacheStore.set(INSIDE_KEY, inside);
    return signals;
  });

async function tellOfPlaces(account: AbortSignal) {
  if (!(await mayFindPhone())) return;
  // First it is kept: what has been told must not be told again.
  for (const { automationId, on } of await note(await positionNow(), account)) {
    if (account.aborted) return;
    const data = { at: new Date(clock.now()).toISOString() };
    const signal = { kind: 'location', automationId, on, data } as const;
    await ostrel.time.signal(signal).catch(() => {});
  }
}

let isFollowing = false;

/** Looks now, and when automations of this kind come or go, are paused or go on. */
export function followLocationTriggers() {
  void checkLocationTriggers();
  if (isFollowing) return;
  isFollowing = true;
  let known = -1;
  automations.subscribe(() => {
    const count = placeAutomations().filter(isActive).length;
    if (count === known) return;
    known = count;
    void checkLocationTriggers();
  });
}
