import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { useCallback } from 'react';
import { useStore } from '#/state/account/account-store';
import { outbox } from '#/state/outbox/outbox';
import { chatOf, type Queue } from '#/state/outbox/outbox-rules';
import { titleFrom } from '#/state/outbox/title-from';
import { useSelected } from '#/state/useSelected';

/**
 * The chats that are known here only by their unsent messages: those that don't exist yet, under the ids that their
 * screens gave them, and others that the list of chats doesn't have.
 */
export function unsentChats(queue: Queue, listed: readonly Pick<SessionRow, 'id'>[]): SessionRow[] {
  const chats = new Map<string, SessionRow>();
  for (const entry of queue) {
    const { opening, text, files, createdAt } = entry;
    const id = chatOf(entry);
    if (chats.has(id) || listed.some((row) => row.id === id)) continue;
    const title = opening?.title ?? titleFrom(text || files?.[0]?.name || '');
    chats.set(id, { id, title, last_active: createdAt / 1000 });
  }
  return [...chats.values()].reverse();
}

export function useUnsentChats(): SessionRow[] {
  const listed = useStore(({ sessions }) => sessions);
  return useSelected(
    outbox.view,
    useCallback((queue: Queue) => unsentChats(queue, listed), [listed]),
  );
}
