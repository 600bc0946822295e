// The chats that are open. All screens that show one share its engine: two of them would each send its messages.

import { accountSignal } from '#/state/account/account-signal';
import { hostFor } from './app-host';
import { type ChatEngine, createChatEngine, newChatId } from './chat-engine';

const engines = new Map<string, ChatEngine>();

/** A chat that was new has two names, and is found under either. */
export function chatEngine(id: string): ChatEngine {
  for (const [name, engine] of engines) if (engine.isClosed()) engines.delete(name);
  const known = engines.get(id) ?? [...engines.values()].find(({ names }) => names.includes(id));
  if (known) return known;
  const engine = createChatEngine(hostFor(accountSignal()), id);
  engines.set(id, engine);
  return engine;
}

/** The latest that `unwrittenChat` gave. */
let latest = newChatId();

/** The new chat that is open already, if nobody has written in it. The home screen's own is none of these. */
export function unwrittenChat(): string {
  if (!engines.get(latest)?.isUnwritten()) latest = newChatId();
  return latest;
}

/** Their account has ended. */
export function closeChats() {
  for (const engine of engines.values()) engine.close();
  engines.clear();
}
