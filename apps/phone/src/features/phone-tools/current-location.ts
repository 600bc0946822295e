/*
 * Finds where the phone is by trying one source after another until one gives a position. A
 * precise request skips the position already known and searches at once. Any older position is the
 * last resort.
 */
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { clock } from '#/platform/clock';
import { askForLocation, findPosition, lastPosition } from '#/platform/location';
import type { PositionAccuracy } from '#/platform/phone-data';
import type { RunVerb } from './handler';
import { permit } from './permit';

const FRESH_MS = 5 * 60 * 1000;

/** Null when none is found in time. */
const tryToFind = (accuracy: PositionAccuracy, ms: number) =>
  withTimeLimit(clock, ms, () => findPosition(accuracy)).catch(() => null);

export const currentLocation: RunVerb = async ({ precise }, proceed) => {
  await permit(askForLocation, 'location', proceed);
  // The two searches take 20 seconds at most, which fits the handler's usual limit of 30.
  const position =
    (precise ? null : await lastPosition(FRESH_MS)) ??
    (await tryToFind(precise ? 'high' : 'balanced', 8000)) ??
    (await tryToFind('highest', 12_000)) ??
    (await lastPosition());
  if (!position) throw new Error('unavailable: no location fix (is Location turned on?)');
  return { ...position, at: new Date(position.at).toISOString() };
};
