// The chats that are open. All screens that show one share its engine: two of them would each send its messages.

import type { StudyPlace } from '#/features/chat/chat-slots';
import { accountSignal } from '#/state/account/account-signal';
import { hasText, hostFor } from './app-host';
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

/** By the draft with which they begin: the new chat that was looked at last. */
const latest = new Map<string, string>();

/**
 * The new chat that is open already, if nobody has written in it. What was chosen there stays only with words that wait in
 * the field. The home screen's own is none of these.
 */
export function unwrittenChat(draft: string): string {
  const known = latest.get(draft) ?? newChatId();
  const engine = engines.get(known);
  const isLeft = engine?.view.getState().opening && !hasText(draft);
  const id = engine?.isUnwritten() && !isLeft ? known : newChatId();
  lookAtUnwritten(draft, id);
  return id;
}

export const lookAtUnwritten = (draft: string, id: string) => void latest.set(draft, id);

/** Their account has ended. */
export function closeChats() {
  for (const engine of engines.values()) engine.close();
  engines.clear();
}
