// Which step of a chat began which run of helpers.

import { assignRuns, delegationsOf } from '@ruvo/client/helper-teams/assign-runs';
import type { Swarm } from '@ruvo/client/helper-teams/records';
import type { Turn } from '@ruvo/client/transcript/turns';
import { createContext } from 'react';
import { shallow } from 'zustand/vanilla/shallow';

/** Run ids by the ids of steps. */
type RunsByStep = ReadonlyMap<string, string>;

const NONE: RunsByStep = new Map();

export const RunsByStepContext = createContext(NONE);

/** Matches a chat's runs over and over. The answer stays the same object for as long as it says the same. */
export function runMatcher() {
  let matched = NONE;
  return (turns: readonly Turn[], { runs }: Swarm): RunsByStep => {
    const next = runs.size > 0 ? assignRuns(turns.flatMap(delegationsOf), [...runs.values()]) : NONE;
    if (!shallow(matched, next)) matched = next;
    return matched;
  };
}
