import type { ToolStep } from '@ruvo/client/transcript/turns';
import { createContext } from 'react';
import { pathKey } from '#/state/storage/kept-by-key';

/** The calls of a batch share one id, so the card's place among them counts too. */
export function cardPlace(sessionId: string | null | undefined, steps: readonly ToolStep[], step: ToolStep) {
  const { callId = step.id } = step;
  const batch = steps.filter((other) => (other.callId ?? other.id) === callId);
  return pathKey(sessionId, callId, batch.indexOf(step));
}

/** The place of the card around it. */
export const CardPlace = createContext('');
