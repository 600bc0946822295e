// Tells that something may need the user no longer. What this phone has shown about it can go.

import { tell } from '@ruvo/client/tell';
import { recordOf } from '@ruvo/protocol/values/json-record';

const listeners = new Set<() => void>();

export const signalNeedsYouSettled = () => tell(listeners, undefined);

export function onNeedsYouSettled(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Whether that account event may settle something. */
export function settlesNeedsYou(kind: string, body: unknown): boolean {
  if (kind !== 'session.activity') return kind === 'node_approval' || kind === 'swarm.ask.done';
  const { runState } = recordOf(body);
  return typeof runState === 'string' && runState !== 'waiting_for_approval';
}
