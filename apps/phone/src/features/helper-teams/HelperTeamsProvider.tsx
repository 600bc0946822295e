import type { Turn } from '@ruvo/client/transcript/turns';
import { type PropsWithChildren, useState } from 'react';
import { useSwarmState } from './state/swarm-store';
import { RunsByStepContext, runMatcher } from './turn-runs';

interface HelperTeamsProviderProps extends PropsWithChildren {
  /** Null while the chat has not been created. */
  sessionId: string | null;
  turns: readonly Turn[];
}

/** Lets the turns inside know which runs of helpers they began. */
export function HelperTeamsProvider({ sessionId, turns, children }: HelperTeamsProviderProps) {
  const [match] = useState(runMatcher);
  const runs = match(turns, useSwarmState(sessionId));
  return <RunsByStepContext value={runs}>{children}</RunsByStepContext>;
}
