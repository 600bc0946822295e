// The messages for a chat's runs. The phone keeps them until a run has read them, or the outbox has them.

import { restoreSteers, type SteerItem } from '@ruvo/client/transcript/steering';
import type { StoredDocument } from '#/state/storage/stored-documents';
import { trustDocuments } from '#/state/storage/trust-stores';
import { outbox } from './outbox';
import { newEntry } from './outbox-rules';

export const steersOf = (sessionId: string): StoredDocument<SteerItem[]> =>
  trustDocuments.document(`ostrel.steers.${sessionId}`, { parse: restoreSteers });

export const forgetSteers = (sessionId: string) => steersOf(sessionId).change(() => []);

export const keptSteers = async (sessionId: string): Promise<SteerItem[]> =>
  (await steersOf(sessionId).change((list) => list)).after;

/** The chat is no more: they wait in the outbox, where their writer finds them. */
export async function rescueSteers(sessionId: string): Promise<void> {
  const kept = await keptSteers(sessionId);
  if (kept.length === 0) return;
  const stored = kept.map(({ id, text }) => outbox.enqueue(newEntry({ id, sessionId, text })));
  void outbox.unbindChat(sessionId);
  await Promise.all(stored);
  await steersOf(sessionId).change((list) => list.filter(({ id }) => !kept.some((steer) => steer.id === id)));
  // More may have been written meanwhile.
  return rescueSteers(sessionId);
}
