// Every change to what the assistant knows. When its answer gets lost, the record itself tells whether it was made.

import { isNotFound } from '@ruvo/client/calls/errors';
import { createTurns } from '@ruvo/client/in-turn';
import { useState } from 'react';
import { haptic } from '#/design/buttons/haptic';
import { tellFailure } from '#/features/shared/do-or-tell';
import { accountSignal } from '#/state/account/account-signal';
import { errorText } from '#/state/connection/error-text';
import { sure } from '#/state/connection/sure';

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

/** Whether the server has no such thing any more. */
export const isGone = (load: () => Promise<unknown>): Promise<boolean> =>
  load().then(
    () => false,
    (error) => {
      if (isNotFound(error)) return true;
      throw error;
    },
  );

interface Outcome<T> {
  isDone: (now: T) => boolean;
  /** Whether this is what somebody has seen who replaces it. They see it first otherwise. */
  isSeen?: (now: T) => boolean;
}

/** Makes a change that is answered with the record as it is then. */
export type Change<T> = (send: () => Promise<T>, outcome: Outcome<T>) => Promise<void>;

export class ChangedElsewhere extends Error {
  constructor() {
    super('This was changed elsewhere. Look at it again.');
  }
}

export function useChange<T>(load: () => Promise<T>, show: (now: T) => void): Change<T> {
  // One after the other: so each answer tells of all changes before it.
  const [inTurn] = useState(createTurns);
  return (send, { isDone, isSeen }) => {
    const account = accountSignal();
    async function look() {
      const now = await load();
      show(now);
      return now;
    }
    return inTurn(async () => {
      if (isSeen && !isSeen(await look())) throw new ChangedElsewhere();
      const found = async () => {
        const now = await look();
        return isDone(now) ? now : undefined;
      };
      const now = await sure(send, found, { again: true, account }).catch((error) => {
        throw isNotFound(error) ? new ChangedElsewhere() : error;
      });
      show(now);
    });
  };
}
