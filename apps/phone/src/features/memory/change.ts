// Every change to what the assistant knows. When its answer gets lost, the record itself tells whether it was made.

import { isNotFound, isRefused } from '@ruvo/client/calls/errors';
import { createTurns } from '@ruvo/client/in-turn';
import { useState } from 'react';
import { haptic } from '#/design/buttons/haptic';
import { tellFailure } from '#/features/shared/do-or-tell';
import { makeSure } from '#/features/shared/make-sure';
import { accountSignal } from '#/state/account/account-signal';
import { errorText } from '#/state/connection/error-text';
import { ifGone, sure } from '#/state/connection/sure';

/** Does what somebody has asked for, and tells when nothing came of it. */
export async function attempt(work: () => Promise<unknown>, failed = "Couldn't do that"): Promise<boolean> {
  const account = accountSignal();
  try {
    await work();
    void haptic.success();
    return true;
  } catch (error) {
    tellFailure(failed, error, account, errorText(error));
    return false;
  }
}

/** To be made twice does it no harm. */
export const change = (send: () => Promise<unknown>, isDone: () => Promise<boolean>) =>
  sure<unknown>(send, async () => (await isDone()) || undefined, { again: true });

/** A `look` for what was to be moved: whether it is gone from one place, and something is in the other. */
export const ifMoved = async (from: () => Promise<unknown>, to: () => Promise<unknown>) =>
  ((await ifGone(from)) && !(await ifGone(to))) || undefined;

/** A `look` for what was to be deleted. If another device has moved it meanwhile, all of it is still there. */
export async function ifDeleted(read: () => Promise<unknown>, isElsewhere: () => Promise<boolean>) {
  const isGone = await ifGone(read);
  if (isGone && (await isElsewhere())) throw new ChangedElsewhere();
  return isGone;
}

interface Outcome<T> {
  isDone: (now: T) => boolean;
  /** Whether this is what somebody has seen who replaces it. They see it first otherwise. */
  isSeen?: (now: T) => boolean;
  /** It takes something away, so that nothing is left to tell who did. */
  takes?: boolean;
}

/** Makes a change that is answered with the record as it is then. */
export type Change<T> = (send: () => Promise<T>, outcome: Outcome<T>) => Promise<void>;

export class ChangedElsewhere extends Error {
  constructor() {
    super('This was changed elsewhere. Look at it again.');
  }
}

const asChanged = (error: unknown) => (isNotFound(error) ? new ChangedElsewhere() : error);

/**
 * Takes something from its place. If it isn't there at the first try, another device may have moved it: only after an answer that
 * got lost can it have been this change. Whoever waits hears when nobody can tell in time.
 */
export async function takeAway<T>(
  send: () => Promise<T>,
  look: () => Promise<T | undefined>,
  account = accountSignal(),
): Promise<T> {
  let wasLost = false;
  async function trySending() {
    try {
      return await send();
    } catch (error) {
      wasLost ||= !isRefused(error);
      throw error;
    }
  }
  async function find() {
    const found = await look();
    return wasLost ? found : undefined;
  }
  try {
    return await makeSure(trySending, find, { again: true, account });
  } catch (error) {
    throw asChanged(error);
  }
}

/** `reload`: the whole page. Another device may have moved what it shows. */
export function useChange<T>(
  load: () => Promise<T>,
  show: (now: T) => void,
  reload?: () => Promise<unknown>,
): Change<T> {
  // One after the other: so each answer tells of all changes before it.
  const [inTurn] = useState(createTurns);
  return (send, { isDone, isSeen, takes }) => {
    const account = accountSignal();
    async function look() {
      const now = await load();
      show(now);
      return now;
    }
    async function find() {
      const now = await look();
      return isDone(now) ? now : undefined;
    }
    return inTurn(async () => {
      try {
        if (isSeen && !isSeen(await look())) throw new ChangedElsewhere();
        show(await (takes ? takeAway(send, find, account) : sure(send, find, { again: true, account })));
      } catch (error) {
        const failure = asChanged(error);
        if (failure instanceof ChangedElsewhere) void reload?.();
        throw failure;
      }
    });
  };
}
