import { createTurns } from '@ruvo/client/in-turn';
import { useState } from 'react';
import { accountSignal } from '#/state/account/account-signal';
import { attempt } from './attempt';

/**
 * Runs a change that is answered with the record as it is now, and tells whether it worked. Should the answer get lost,
 * the record itself shows whether the change `isDone`.
 */
export type Change<T> = (send: () => Promise<T>, isDone?: (now: T) => boolean) => Promise<boolean>;

export function useChange<T>(load: () => Promise<T>, show: (now: T) => void): Change<T> {
  // One after the other: so each answer tells of all changes before it.
  const [inTurn] = useState(createTurns);
  return (send, isDone = () => false) => {
    const account = accountSignal();
    const change = async () => {
      // Its turn may come when somebody else is signed in.
      if (!account.aborted) show(await send());
    };
    return attempt(() => inTurn(change), {
      async hasWorked() {
        const now = await load();
        show(now);
        return isDone(now);
      },
    });
  };
}
