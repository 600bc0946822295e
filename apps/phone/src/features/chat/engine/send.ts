import { RUN_FAILED_TEXT } from '@ruvo/client/transcript/end-turn';
import { newId } from '@ruvo/client/transcript/new-id';
import type { ChatMetadata } from '#/state/chat-metadata';
import { newEntry, type OutboxEntry, type StoredFile } from '#/state/outbox-rules';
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
  id = newId('m'),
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

  const isFree = !liveTurn(doing) && waiting.length === 0 && delivery.online();
  core.change((state) => ({ ...state, error: null, typed: isFree ? id : state.typed }));
  const options = { sessionId, metadata, files, opening: opening ?? undefined, now: clock.now() };
  void outbox.enqueue(newEntry({ id, text: said, ...options }));
  return id;
}

/** The last message once more: as a new one, unless its run may still go on without being heard. */
export function retry(core: ChatCore) {
  const { turns } = core.state;
  const turn = turns.findLast(({ role }) => role === 'user');
  if (!turn) return;
  const sent = core.lastSent?.id === turn.id ? core.lastSent : null;
  const { text, files, metadata }: Partial<OutboxEntry> = sent ?? turn;
  const attached = turn.attachments?.map((file) => ({ mime: '', size: 0, kind: 'file', ...file }));
  const isUnheard = turns.at(-1)?.error === RUN_FAILED_TEXT.connection_lost;
  send(core, text, files ?? attached, metadata, isUnheard ? sent?.id : undefined);
}
