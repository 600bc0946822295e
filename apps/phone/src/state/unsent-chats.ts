import type { SessionRow } from '@ruvo/client/session-rows';
import { outbox } from './outbox';
import type { Queue } from './outbox-rules';
import { titleFrom } from './title-from';
import { useSelected } from './useSelected';

/** The chats that exist only as unsent messages. Each has the id that its screen gave it. */
export function unsentChats(queue: Queue): SessionRow[] {
  const chats = new Map<string, SessionRow>();
  for (const { sessionId, opening, text, files, createdAt } of queue) {
    if (sessionId !== null || !opening || chats.has(opening.id)) continue;
    const title = opening.title ?? titleFrom(text || files?.[0]?.name || '');
    chats.set(opening.id, { id: opening.id, title, last_active: createdAt / 1000 });
  }
  return [...chats.values()].reverse();
}

export const useUnsentChats = (): SessionRow[] => useSelected(outbox.view, unsentChats);
