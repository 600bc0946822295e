import { RUN_FAILED_TEXT } from '@ruvo/client/transcript/end-turn';
import { newId } from '@ruvo/client/transcript/new-id';
import type { ChatMetadata } from '#/state/outbox/chat-metadata';
import type { OutboxEntry, StoredFile } from '#/state/outbox/outbox-rules';
import type { ChatCore } from './chat-core';
import { liveTurn } from './chat-state';
import { newMessage, untold } from './choices';
import { queueSteer } from './steer';

/** Every message waits in the outbox first, if only for a moment. Once this settles, nothing can lose it any more. */
export async function send(
  core: ChatCore,
  text: string,
  files: StoredFile[] = [],
  metadata?: ChatMetadata,
  id = newId('m'),
) {
  const { delivery, outbox } = core.host;
  const { doing, sessionId, waiting } = core.state;
  const said = text.trim();
  if ((said === '' && files.length === 0) || !delivery.signedIn()) return;
  // What the server doesn't know yet of the chat's settings travels only through the outbox.
  const isForRun = liveTurn(doing) && sessionId && !untold(core.state) && files.length === 0;
  if (isForRun) return queueSteer(core, said);

  const isFree = !liveTurn(doing) && waiting.length === 0 && delivery.online();
  core.change((state) => ({ ...state, error: null, typed: isFree ? id : state.typed }));
  await outbox.enqueue(newMessage(core, { id, text: said, files, metadata }));
}

/** The last message once more: as a new one, unless its run may still go on without being heard. */
export function retry(core: ChatCore) {
  const { doing, lastSent, turns, waiting } = core.state;
  const turn = turns.findLast(({ role }) => role === 'user');
  // Whoever presses twice wants it sent once.
  if (!turn || liveTurn(doing) || waiting.length > 0) return;
  const sent = lastSent?.id === turn.id ? lastSent : null;
  const { text, files, metadata }: Partial<OutboxEntry> = sent ?? turn;
  const attached = turn.attachments?.map((file) => ({ mime: '', size: 0, kind: 'file', ...file }));
  const isUnheard = turns.at(-1)?.error === RUN_FAILED_TEXT.connection_lost;
  void send(core, text, files ?? attached, metadata, isUnheard ? sent?.id : undefined);
}
