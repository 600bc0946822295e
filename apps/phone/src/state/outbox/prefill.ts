// Text and files on their way into the composer of a chat, whether or not it is on screen. The composer takes them.

import { tell } from '@ruvo/client/tell';
import { useMemo } from 'react';
import { keptByKey } from '#/state/storage/kept-by-key';
import { draftKey, onDraftMove } from './drafts';
import type { StoredFile } from './outbox-rules';

export interface Prefill {
  text: string;
  files: StoredFile[];
  /** A proposal, which the next one replaces. */
  suggestion?: boolean;
}

/**
 * They outlive the app: a message may have come back from the outbox to a chat that nobody looks at. Earlier versions kept one
 * for each chat.
 */
const waiting = keptByKey<Prefill | readonly Prefill[]>('ostrel.drafts.prefills.v1', 50);
const listed = (kept: Prefill | readonly Prefill[] = []): readonly Prefill[] => [kept].flat();
const listeners = new Set<() => void>();

/** Null stands for a chat that doesn't exist yet. */
export function setPrefill(sessionId: string | null, prefill: Prefill) {
  void waiting.change(draftKey(sessionId), (before) => [
    ...listed(before).filter(({ suggestion }) => !suggestion || !prefill.suggestion),
    prefill,
  ]);
  tell(listeners, undefined);
}

export const hasPrefill = (sessionId: string | null): boolean =>
  waiting.at(draftKey(sessionId)) !== undefined;

/** It goes only once `take` has written it elsewhere: the app may end in between. */
export function takePrefill(sessionId: string | null, take: (prefill: Prefill) => void) {
  const key = draftKey(sessionId);
  const prefills = listed(waiting.at(key));
  if (prefills.length === 0) return;
  for (const prefill of prefills) take(prefill);
  void waiting.change(key, () => undefined);
}

/** The text has been sent in another way. */
export function withdrawPrefill(sessionId: string, text: string) {
  void waiting.change(draftKey(sessionId), (before) => {
    const others = listed(before).filter((prefill) => prefill.text !== text);
    return others.length > 0 ? others : undefined;
  });
}

/** What waits for the chat's composer, for whoever shows it. */
export function useWaitingPrefills(sessionId: string | null): readonly Prefill[] {
  const kept = waiting.use(draftKey(sessionId));
  return useMemo(() => listed(kept), [kept]);
}

// What comes back to a new chat is for whichever one is in front.
onDraftMove(({ from, to }) => {
  const moved = listed(waiting.at(from));
  if (from === draftKey() || moved.length === 0) return;
  void waiting.change(from, () => undefined);
  void waiting.change(to, (before) => [...listed(before), ...moved]);
  tell(listeners, undefined);
});

/**
 * Called for every chat's prefill, and once when it is known what an earlier start has left. Listeners check whether one waits
 * for theirs.
 */
export function subscribePrefill(listener: () => void): () => void {
  listeners.add(listener);
  void waiting.ready().then(() => listeners.has(listener) && listener());
  return () => void listeners.delete(listener);
}
