import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { clock } from '#/platform/clock';
import { findPosition, lastPosition, locationAccess } from '#/platform/location';
import type { Position } from '#/platform/phone-data';

const FRESH_MS = 2 * 60_000;
const NEAR_M = 150;
const PATIENCE_MS = 15_000;

/** Whether its owner lets the app know where the phone is. */
export const mayFindPhone = async () => (await locationAccess()) === 'granted';

/** Asks the phone itself. Fails when that takes too long. */
export const askPhone = <T>(ask: () => Promise<T>): Promise<T> => withTimeLimit(clock, PATIENCE_MS, ask);

/** Fails when the phone doesn't find itself. */
export const positionNow = (): Promise<Position> => askPhone(() => findPosition('balanced'));

/** Where the phone is, or was a moment ago. Null when it doesn't find itself. */
export const findPhone = async (): Promise<Position | null> =>
  (await lastPosition(FRESH_MS, NEAR_M).catch(() => null)) ?? positionNow().catch(() => null);
