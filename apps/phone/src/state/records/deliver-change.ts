import { abortError } from '@ruvo/client/calls/abort-error';
import { isBusy, isNetworkError, transient } from '@ruvo/client/calls/errors';
import { clock } from '#/platform/clock';
import { createPause } from '#/state/connection/load-again';
import { FRESH_MS, LOST, onceAnswered, onceSettled, sure, TRIES, untilKnown } from '#/state/connection/sure';

export const NOT_SAVED = "This wasn't saved yet.";

export interface Delivery<Answer> {
  /** What creates something isn't repeated after silence: it would exist twice. */
  isNew: boolean;
  /** Nobody could tell whether it was taken back since: once it is old, it isn't repeated either. */
  isBrief: boolean;
  /** When its writer saw how things stood, as `clock.elapsed()` has it; null when that was before the last connection. */
  seenAt: number | null;
  /** It may have reached the server before this start. */
  wasTried: boolean;
  onTry: () => unknown;
  /** The server had no time for it, so it hasn't been tried. */
  onBusy: () => unknown;
  send: () => Promise<Answer>;
  /** What has come of it; undefined while nothing has. Fails when somebody else has changed the same. */
  look: () => Promise<Answer | undefined>;
}

/** Brings a change to the server, however long that can't be reached. Fails when it is refused, or may not be sent any more. */
export async function deliver<Answer>(change: Delivery<Answer>, account: AbortSignal): Promise<Answer> {
  const { isNew, isBrief, seenAt, wasTried, onBusy, send, look } = change;
  /** Since when it may have reached the server. */
  let triedAt = wasTried ? Number.NEGATIVE_INFINITY : null;
  async function onTry() {
    await change.onTry();
    triedAt ??= clock.elapsed();
  }
  const pause = createPause(account);
  let failures = 0;
  for (;;) {
    if (account.aborted) throw abortError('The account has ended.');
    const hasWaited = seenAt === null || clock.elapsed() - seenAt > FRESH_MS;
    if (hasWaited && (triedAt !== null || !isNew)) {
      const found = await (isNew ? onceSettled(look, account) : onceAnswered(look, account));
      if (found !== undefined) return found;
      // It may have another name by now.
      if (isNew) throw new Error(NOT_SAVED);
      if (isBrief && triedAt !== null && clock.elapsed() - triedAt > FRESH_MS) throw new Error(LOST);
    }
    try {
      const doing = sure(send, look, { again: !isNew, once: true, onTry, account });
      // Nobody waits before a button here.
      return await untilKnown(doing, () => {}, NOT_SAVED);
    } catch (error) {
      if (account.aborted) continue;
      if (!transient(error)) throw error;
      if (isBusy(error)) {
        triedAt = null;
        await onBusy();
      }
      // The server can be reached, and yet this change doesn't get through.
      else if (!isNetworkError(error) && (++failures === TRIES || (isNew && triedAt !== null))) throw error;
      await pause(error);
    }
  }
}
