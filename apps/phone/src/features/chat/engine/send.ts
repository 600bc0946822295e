import { newId } from '@ruvo/client/transcript/new-id';
import type { ChatMetadata } from '#/state/chat-metadata';
import { newEntry, type StoredFile } from '#/state/outbox-rules';
import type { ChatCore } from './chat-core';
import { liveTurn } from './chat-state';
import { queueSteer } from './steer';

/**
 * Every message waits in the outbox first, if only for a moment: from then on nothing can lose it. Gives its id there;
 * null when there is nothing to send, or when it goes to the run.
 */
export function send(
  core: ChatCore,
  text: string,
  files: StoredFile[] = [],
  metadata?: ChatMetadata,
): string | null {
  const { clock, delivery, outbox } = core.host;
  const { doing, opening, sessionId, waiting } = core.state;
  const said = text.trim();
  if ((said === '' && files.length === 0) || !delivery.signedIn()) return null;
  // What the server doesn't know yet of the chat's settings travels only through the outbox.
  if (liveTurn(doing) && sessionId && !opening && files.length === 0) {
    queueSteer(core, said);
    return null;
  }

  const id = newId('m');
  const isFree = !liveTurn(doing) && waiting.length === 0 && delivery.online();
  core.change((state) => ({ ...state, error: null, typed: isFree ? id : state.typed }));
  const options = { sessionId, metadata, files, opening: opening ?? undefined, now: clock.now() };
  void outbox.enqueue(newEntry({ id, text: said, ...options }));
  return id;
}

/** The last message once more, as a new one: the server has the first already. */
export function retry(core: ChatCore) {
  const turn = core.state.turns.findLast(({ role }) => role === 'user');
  if (!turn) return;
  const { text, metadata, files } = core.lastSent?.id === turn.id ? core.lastSent : { text: turn.text };
  const attached = turn.attachments?.map((file) => ({ mime: '', size: 0, kind: 'file', ...file }));
  send(core, text, files ?? attached, metadata);
}
