import { useState } from 'react';
import { accountSignal } from '#/state/account/account-signal';
import { failureText } from '#/state/connection/friendly';
import { tellFailure } from './do-or-tell';
import { useIsHere } from './useIsHere';

/**
 * Puts a failure into words for `useDoing`. Who has left meanwhile hears them in a dialog: nobody may believe that something
 * was stopped or taken away that wasn't.
 */
export function useWhyNot(failed: string) {
  const isHere = useIsHere();
  const [account] = useState(accountSignal);
  return (failure: unknown): string => {
    if (!isHere.current) tellFailure(failed, failure, account);
    return failureText(failure, failed);
  };
}
