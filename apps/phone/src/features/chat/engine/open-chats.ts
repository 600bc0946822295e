// The chats that are open. All screens that show one share its engine: two of them would each send its messages.

import type { StudyPlace } from '#/features/chat/chat-slots';
import { accountSignal } from '#/state/account/account-signal';
import { hasNewDraft, hostFor } from './app-host';
import { type ChatEngine, createChatEngine, newChatId } from './chat-engine';

const engines = new Map<string, ChatEngine>();

/** A chat that was new has two names, and is found under either. One that is open already stays about what it was. */
export function chatEngine(id: string, place?: StudyPlace): ChatEngine {
  for (const [name, engine] of engines) if (engine.isClosed()) engines.delete(name);
  const known = engines.get(id) ?? [...engines.values()].find(({ names }) => names.includes(id));
  if (known) return known;
  const engine = createChatEngine(hostFor(accountSignal()), id, place);
  engines.set(id, engine);
  return engine;
}

/** The new chat that was looked at last. */
let latest = newChatId();

/**
 * The new chat that is open already, if nobody has written in it. What was chosen there stays only with words that wait in
 * the field. The home screen's own is none of these, nor is one that is about something.
 */
export function unwrittenChat(): string {
  const engine = engines.get(latest);
  const isLeft = engine?.view.getState().opening && !hasNewDraft();
  if (!engine?.isUnwritten() || isLeft) latest = newChatId();
  return latest;
}

export function lookAtUnwritten(id: string) {
  latest = id;
}

/** Their account has ended. */
export function closeChats() {
  for (const engine of engines.values()) engine.close();
  engines.clear();
}
