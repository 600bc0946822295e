/*
 * Loads the spaces once on mount and hands out load for trying again.
 */
import type { Space } from '@ruvo/protocol/organization/work-records';
import { useEffect, useState } from 'react';
import { answered } from '#/state/connection/answered';
import { failureText } from '#/state/connection/friendly';
import { work } from './work-store';

/** The company's spaces that this person can see. */
export function useSpaces() {
  const [spaces, setSpaces] = useState<Space[] | null>(null);
  const [failure, setFailure] = useState<string>();
  // A new attempt clears the old failure but keeps the spaces already shown, so a failed reload
  // doesn't empty the list.
  const load = () => {
    setFailure(undefined);
    answered(() => work.spaces()).then(setSpaces, (error) => setFailure(failureText(error)));
  };
  useEffect(load, []);
  return { spaces, failure, load };
}
