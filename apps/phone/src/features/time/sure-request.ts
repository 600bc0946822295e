// An answer may get lost although everything was done. Then the server is asked how things stand, and only what never
// arrived is sent again: so nothing exists twice, and nothing is called failed that was done.

import { OstrelApiError } from '@ruvo/client/calls/errors';
import { isPlainRecord } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { answered } from '#/state/connection/answered';
import { isNetworkError, subscribeOnline } from '#/state/connection/online';

const TRIES = 3;
const WAIT_MS = 5000;

/** The server has understood, and said no. */
const isRefused = (error: unknown) => error instanceof OstrelApiError && error.status < 500;
const isUnreachable = (error: unknown) => isNetworkError(error) || error instanceof OstrelApiError;

/**
 * `look` gives what the request has made, or nothing if it is to be sent again. While the server can't be reached, nobody
 * can tell, and the request waits.
 */
export async function sureRequest<T>(send: () => Promise<T>, look: () => Promise<T | undefined>): Promise<T> {
  const account = accountSignal();
  for (let tries = 1; ; tries++) {
    try {
      return await answered(send);
    } catch (error) {
      if (isRefused(error) || account.aborted) throw error;
      const found = await onceReachable(account, look);
      if (found !== undefined) return found;
      if (tries === TRIES) throw error;
    }
  }
}

async function onceReachable<T>(account: AbortSignal, look: () => Promise<T>): Promise<T> {
  for (;;) {
    try {
      const found = await answered(look);
      if (!account.aborted) return found;
    } catch (error) {
      if (isRefused(error) || !isUnreachable(error)) throw error;
    }
    if (account.aborted) throw new Error('The account has ended.');
    await nextChance();
  }
}

/** Waits a while, or until the phone is back online. */
const nextChance = () =>
  new Promise<void>((resolve) => {
    const go = () => {
      cancel();
      stop();
      resolve();
    };
    const cancel = clock.after(WAIT_MS, go);
    const stop = subscribeOnline(go);
  });

interface Change<Row> {
  before: Row;
  after: Row;
  /** The parts of the row that the change is about. */
  about: (row: Row) => unknown;
}

/** The row, if it is as the change would have it; nothing if it is as before, or if the change can't be seen. */
export function whatArrived<Row>(
  found: Row | undefined,
  { before, after, about }: Change<Row>,
): Row | undefined {
  if (found && isSame(about(before), about(found))) return undefined;
  if (found && isSame(about(after), about(found))) return found;
  // Nobody can tell whose change came last.
  throw new Error('This was changed elsewhere. Look at it again.');
}

const MOMENT = /^\d{4}-\d\d-\d\dT/;

/** Whether the server has found what we have. It may add members, and writes times and texts in its own way. */
export function isSame(ours: unknown, found: unknown): boolean {
  if (Array.isArray(ours) && Array.isArray(found)) {
    return found.length === ours.length && ours.every((item, index) => isSame(item, found[index]));
  }
  if (isPlainRecord(ours) && isPlainRecord(found)) {
    return Object.entries(ours).every(([name, value]) => isSame(value, found[name]));
  }
  if (typeof ours !== 'string' || typeof found !== 'string') return (ours ?? null) === (found ?? null);
  return MOMENT.test(ours) ? Date.parse(ours) === Date.parse(found) : ours.trim() === found.trim();
}
