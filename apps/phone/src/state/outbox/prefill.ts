// Text and files on their way into the composer of a chat, whether or not it is on screen. The composer takes them.

import { tell } from '@ruvo/client/tell';
import { keptByKey } from '#/state/storage/kept-by-key';
import { draftKey } from './drafts';
import type { StoredFile } from './outbox-rules';

export interface Prefill {
  text: string;
  files: StoredFile[];
  /** A proposal, which the next one replaces. */
  suggestion?: boolean;
}

/** They outlive the app: a message may have come back from the outbox to a chat that nobody looks at. */
const waiting = keptByKey<Prefill>('ostrel.drafts.prefills.v1', 50);
const listeners = new Set<() => void>();

/** Null stands for a chat that doesn't exist yet. */
export function setPrefill(sessionId: string | null, prefill: Prefill) {
  void waiting.change(draftKey(sessionId), (before) =>
    before && !prefill.suggestion ? joined(before, prefill) : prefill,
  );
  tell(listeners, undefined);
}

const joined = (a: Prefill, b: Prefill): Prefill => ({
  text: [a.text, b.text].filter(Boolean).join('\n'),
  files: [...a.files, ...b.files],
});

export const hasPrefill = (sessionId: string | null): boolean =>
  waiting.at(draftKey(sessionId)) !== undefined;

/** It goes only once `take` has written it elsewhere: the app may end in between. */
export function takePrefill(sessionId: string | null, take: (prefill: Prefill) => void) {
  const key = draftKey(sessionId);
  const prefill = waiting.at(key);
  if (!prefill) return;
  take(prefill);
  void waiting.change(key, () => undefined);
}

/**
 * Called for every chat's prefill, and once when it is known what an earlier start has left. Listeners check whether one waits
 * for theirs.
 */
export function subscribePrefill(listener: () => void): () => void {
  listeners.add(listener);
  void waiting.ready().then(() => listeners.has(listener) && listener());
  return () => void listeners.delete(listener);
}
