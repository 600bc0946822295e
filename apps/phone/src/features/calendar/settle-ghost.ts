/*
 * Lets the user discard, adjust or accept a proposed time. The proposal leaves the shared list
 * before an event is made or the editor opens.
 */
import { choose } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { createEvent } from '#/features/time/events';
import { tellFailure } from '#/features/time/tell-failure';
import { accountSignal } from '#/state/account/account-signal';
import { openEvent } from './event/open-event';
import { type SuggestedTime, suggestedTimes, suggestTimes } from './suggested-times';

/** Asks what becomes of time that is proposed for something. */
export async function settleGhost({ id, title, start, end, reason, todoId }: SuggestedTime): Promise<void> {
  // Taken before the dialog, so that an answer given after the account has ended is dropped.
  const account = accountSignal();
  const choice = await choose({
    title: verbatim(title),
    message: reason && verbatim(reason),
    choices: [
      { id: 'discard', label: 'Discard', style: 'destructive' },
      { id: 'adjust', label: 'Adjust' },
      { id: 'accept', label: 'Accept' },
    ],
  });
  // It may have been settled meanwhile, in the list of the day.
  const times = suggestedTimes();
  if (!choice || account.aborted || !times.some((time) => time.id === id)) return;
  // Discarding needs no more than this. As it comes before createEvent, a second answer to the
  // same proposal finds nothing and can't make a second event; a failed creation is reported, but
  // the proposal stays gone.
  suggestTimes(times.filter((time) => time.id !== id));
  const todo = todoId ? { todoId } : {};
  if (choice === 'accept') await createEvent({ title, start, end, ...todo }).catch(tellFailure);
  if (choice === 'adjust') {
    openEvent({ kind: 'new', start: Date.parse(start), end: Date.parse(end), title, draft: todo });
  }
}
