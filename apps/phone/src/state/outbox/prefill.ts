// Text and files on their way into the composer of a chat, whether or not it is on screen. The composer takes them.

import { tell } from '@ruvo/client/tell';
import { draftKey } from './drafts';
import type { StoredFile } from './outbox-rules';

export interface Prefill {
  text: string;
  files: StoredFile[];
  /** A proposal, which the next one replaces. */
  suggestion?: boolean;
}

const waiting = new Map<string, Prefill>();
const listeners = new Set<() => void>();

/** Null stands for a chat that doesn't exist yet. */
export function setPrefill(sessionId: string | null, prefill: Prefill) {
  const key = draftKey(sessionId);
  const before = prefill.suggestion ? undefined : waiting.get(key);
  waiting.set(key, before ? joined(before, prefill) : prefill);
  tell(listeners, undefined);
}

const joined = (a: Prefill, b: Prefill): Prefill => ({
  text: [a.text, b.text].filter(Boolean).join('\n'),
  files: [...a.files, ...b.files],
});

export const hasPrefill = (sessionId: string | null): boolean => waiting.has(draftKey(sessionId));

export function takePrefill(sessionId: string | null): Prefill | null {
  const key = draftKey(sessionId);
  const prefill = waiting.get(key) ?? null;
  waiting.delete(key);
  return prefill;
}

/** Called for every chat's prefill. Listeners check whether one waits for theirs. */
export function subscribePrefill(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const clearPrefills = () => waiting.clear();
