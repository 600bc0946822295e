// The place that somebody asked for while they couldn't see it: the sign-in leads there, and not home. It outlives the app,
// which a phone may end while its user looks for a code in their mail.

import { recordOf, textOf } from '@ruvo/protocol/values/json-record';
import type { Href } from 'expo-router';
import { clock } from '#/platform/clock';
import { getState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { WANTED_PLACE_KEY } from '#/state/storage/device-keys';
import { devicePref } from '#/state/storage/device-pref';

/** A new account may have to wait in line. Later, nobody thinks of the link any more. */
const LIMIT_MS = 30 * 60_000;

const wanted = devicePref(WANTED_PLACE_KEY, (stored) => {
  const { path, at, userId } = recordOf(stored);
  return { path: textOf(path), at: Number(at), userId: textOf(userId) };
});

/** Called when the app starts, so that it is known when somebody has signed in. */
export const loadWantedPlace = () => wanted.ready;

/** Screens that everybody passes on their way into an account. */
export const isOnTheWay = (path: string) => /^\/(?:sign-in|auth\/callback|creating)\/?(?:[?#]|$)/.test(path);

/** `userId` says who stood there: nobody else is led there. */
export function wantPlace(link: string, userId = '') {
  // With two slashes it would name another site.
  const path = `/${link.replace(/^[/\\]+/, '')}`;
  if (path !== '/' && !isOnTheWay(path)) wanted.set({ path, at: clock.now(), userId });
}

export const forgetPlace = () => void wanted.reset();

/** Where to go once somebody has signed in. */
export function wayOn(): Href {
  const { path, at, userId } = wanted.get();
  // A time in the future is that of a clock which has been set right since.
  const isRecent = Math.abs(clock.now() - at) < LIMIT_MS;
  const isTheirs = !userId || userId === (ostrel.user ?? getState().user)?.id;
  return (path && isRecent && isTheirs ? path : '/') as Href;
}
