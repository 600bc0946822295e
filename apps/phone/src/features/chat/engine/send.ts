import { RUN_FAILED_TEXT } from '@ruvo/client/transcript/end-turn';
import { newId } from '@ruvo/client/transcript/new-id';
import type { Turn } from '@ruvo/client/transcript/turns';
import type { ChatMetadata } from '#/state/outbox/chat-metadata';
import { firstInLine, type OutboxEntry, type StoredFile } from '#/state/outbox/outbox-rules';
import { catchUp } from './catch-up';
import type { ChatCore } from './chat-core';
import { isFree, liveTurn, unsentIn } from './chat-state';
import { newMessage } from './choices';
import { filesOf } from './message-turn';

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
  // A run can be told more, but takes no files.
  const isForRun = liveTurn(doing) !== null && files.length === 0;
  const isNext = !liveTurn(doing) && !firstInLine(waiting) && delivery.online();
  core.change((state) => ({ ...state, error: null, typed: isNext ? id : state.typed }));
  const steer = isForRun ? ({ state: 'queued' } as const) : undefined;
  if (!sessionId && waiting.length === 0) core.host.adoptDraft(core.names[0] ?? '', unsentIn(core.state));
  await outbox.enqueue(newMessage(core, { id, text: said, files, metadata, steer }));
}

/** The message that began the last run; undefined when the server did so by itself. */
export function requestOf(turns: Turn[]): Turn | undefined {
  const begin = turns.findLast(({ role, steered, unasked }) => unasked || (role === 'user' && !steered));
  return begin?.unasked ? undefined : begin;
}

/** The last request once more: as a new message, unless its run may still go on without being heard. */
export async function retry(core: ChatCore) {
  const { lastSent, turns, waiting } = core.state;
  const turn = requestOf(turns);
  // Whoever presses twice wants it sent once.
  if (!turn || !isFree(core.state) || firstInLine(waiting)) return;
  const isUnheard = turns.at(-1)?.error === RUN_FAILED_TEXT.connection_lost;
  if (isUnheard && turn.storedId) {
    // The server has it. Under the same id it would do nothing, so it is asked once more for the answer.
    await catchUp(core);
    const { turns: found, doing: next, checkAt } = core.state;
    if (next.is !== 'idle' || checkAt !== null || found.at(-1)?.error !== RUN_FAILED_TEXT.connection_lost)
      return;
  }
  const sent = lastSent?.id === turn.id ? lastSent : null;
  const { text, files, metadata }: Partial<OutboxEntry> = sent ?? turn;
  const added = turns.slice(turns.indexOf(turn)).filter(({ steered }) => steered);
  const whole = [text, ...added.map((message) => message.text)].join('\n');
  const id = isUnheard && !turn.storedId ? sent?.id : undefined;
  void send(core, whole, files ?? filesOf(turn), metadata, id);
}
