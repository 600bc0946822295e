// What was written while a run went on waits in the outbox like all messages. Beyond that, it can be handed to the run.

import { sameOr } from '@ruvo/client/transcript/same-or';
import { type Given, type SteerItem, type Steering, unheard } from '@ruvo/client/transcript/steering';
import { change, chatOf, type OutboxEntry, type Queue, remove } from './outbox-rules';

/** Hands the message to a run: nobody posts it meanwhile. */
export const give = (
  queue: Queue,
  id: string,
  run: Pick<Steering, 'runId' | 'runAt'>,
  sender: string,
): Queue =>
  change(queue, id, (entry) => {
    const { steer, state, unsure } = entry;
    if (state !== 'queued' || unsure || steer?.state !== 'queued' || steer.unsure) return entry;
    return { ...entry, sender, steer: { ...steer, ...run, state: 'sending' } };
  });

/** What was written while a run went on, as the rules for steering see it. */
export const steerOf = (entry: OutboxEntry): SteerItem[] =>
  entry.steer
    ? [{ ...entry.steer, id: entry.id, sessionId: chatOf(entry), text: entry.text, sentAt: entry.createdAt }]
    : [];

/** What else of the chat runs may have read, or have read. */
export const givenBeside = (queue: Queue, entry: OutboxEntry): Given[] =>
  queue
    .filter((other) => chatOf(other) === chatOf(entry))
    .flatMap((other): Given[] =>
      other.id === entry.id
        ? (other.steer?.beside ?? [])
        : steerOf(other).filter((steer) => unheard(steer).unsure),
    );

/** The message was posted: no run had read it. */
export const withoutRun = (queue: Queue, id: string): Queue =>
  change(queue, id, ({ steer: _, ...message }) => message);

/** A run has read the message, which leaves. The others remember it: one of its lines may say the same as they do. */
export function removeRead(queue: Queue, id: string): Queue {
  const read = queue.find((entry) => entry.id === id);
  if (!read) return queue;
  const { text, steer: { runAt } = {} } = read;
  return remove(queue, id).map((entry) => {
    const { steer } = entry;
    if (!steer || chatOf(entry) !== chatOf(read)) return entry;
    return { ...entry, steer: { ...steer, beside: [...(steer.beside ?? []), { text, runAt }] } };
  });
}

const isGiven = (steer?: Steering) => steer !== undefined && unheard(steer) !== steer;

/**
 * Applies a rule to what was written during the runs of a chat and still waits. With `runId`, only to what that
 * run was given.
 */
export function changeSteers(
  queue: Queue,
  chat: string,
  rule: (steers: SteerItem[]) => SteerItem[],
  { runId, sender }: { runId?: string; sender?: string } = {},
): Queue {
  const steers = queue
    .filter((entry) => chatOf(entry) === chat && entry.state === 'queued')
    .flatMap(steerOf)
    .filter((steer) => !runId || steer.runId === runId);
  const meant = new Set(steers.map(({ id }) => id));
  const changed = new Map(rule(steers).map((steer) => [steer.id, steer]));
  const next = queue.flatMap((entry) => {
    if (!meant.has(entry.id)) return [entry];
    const item = changed.get(entry.id);
    if (!item) return [];
    const { id, sessionId, sentAt, text, ...steer } = item;
    // Whoever hears a run again has in hand what it was given.
    const isTakenUp = isGiven(steer) && !isGiven(entry.steer);
    return [sameOr(entry, { ...entry, text, steer, ...(isTakenUp && { sender }) })];
  });
  return next.length === queue.length && next.every((entry, index) => entry === queue[index]) ? queue : next;
}
