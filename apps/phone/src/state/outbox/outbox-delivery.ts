// Delivers what waits in the outbox, except for chats that a screen shows: those deliver their own. Each chat's
// messages go out one after the other, and each arrives once: it is posted until the server says that it has it, always
// under the same id, by which the server knows it again.

import {
  isDuplicateMessage,
  isInstanceUnavailable,
  isNetworkError,
  isNotFound,
  isWaking,
  OstrelApiError,
  StreamStalledError,
  transient,
} from '@ruvo/client/calls/errors';
import { runActiveId } from '@ruvo/client/chats/run-active';
import { isRunning, runIdOf, runStateOf, type SessionRow } from '@ruvo/client/chats/session-rows';
import { type Given, settleUnstopped } from '@ruvo/client/transcript/steering';
import type { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import { friendly } from '#/state/connection/friendly';
import type { Outbox } from './outbox';
import { chatOf, nextDue, type Opening, type OutboxEntry, type Outcome, type Replaced } from './outbox-rules';
import { givenBeside } from './outbox-steers';

/** Which choices a chat has got. Without the others, everything goes on all the same. */
export interface Taken {
  /** False when it was given another mode since that was chosen, and would ask less. */
  mode: boolean;
  tier: boolean;
}

/** What a delivery needs of the world. */
export interface Delivery {
  now(): number;
  random(): number;
  online(): boolean;
  signedIn(): boolean;
  outbox: Pick<
    Outbox,
    | 'all'
    | 'openChats'
    | 'claim'
    | 'complete'
    | 'release'
    | 'replace'
    | 'bindChat'
    | 'markOpened'
    | 'refresh'
    | 'steer'
  >;
  /** The chat as the list of chats has it. */
  row(sessionId: string): SessionRow | undefined;
  /** Gives the new chat's id. */
  createSession(firstMessage: OutboxEntry): Promise<string>;
  /** Gives the chat the mode and tier that were chosen for it. */
  openSession(sessionId: string, opening: Opening): Promise<Taken>;
  /** Whether the run that the message was given to has read it, beside others. Fails while a run goes on. */
  wasRead(sessionId: string, entry: OutboxEntry, others: Given[]): Promise<boolean>;
  /** Takes the chat back to before a message that is written anew. */
  takeBack(sessionId: string, replaced: Replaced): Promise<void>;
  /** Puts the message back where it was written: into the one that it was to replace, as long as that can be changed. */
  giveBack(entry: OutboxEntry, reason?: unknown): void;
  /** Posts the message. Once the server has answered, whatever fails is no matter of the message any more. */
  chat(sessionId: string, entry: OutboxEntry, onAnswer: () => void): Promise<unknown>;
  /** Finds out whether another device has deleted the chat. */
  checkChat(sessionId: string): unknown;
  wakeInstance(): unknown;
  markOffline(): void;
  markOnline(): void;
  onSent(): void;
}

const ATTEMPTS_MAX = 200;

/** The server doesn't let the chat have the approval mode that was chosen for it. */
export class ModeRefused extends Error {
  /** `offeredMode`: the one that the chat has, if the server told. */
  constructor(readonly offeredMode?: ReviewMode) {
    super('This chat can’t have the approval mode you chose.');
  }
}

/** Tries whatever is due, one message after the other. Gives how many were delivered. */
export async function flushOutbox(world: Delivery): Promise<number> {
  const { outbox } = world;
  let delivered = 0;
  await outbox.refresh();
  await settleStops(world);
  for (let attempt = 0; attempt < ATTEMPTS_MAX && world.online() && world.signedIn(); attempt++) {
    const due = await nextToSend(world);
    const entry = due && (await outbox.claim(due.id));
    if (!entry) break;
    if (await sendOne(world, entry)) delivered++;
  }
  return delivered;
}

/** What waits for the end of a run that was to stop, and didn't, goes out after that also if nobody looks at its chat. */
async function settleStops({ outbox, row }: Delivery) {
  const waiting = outbox.all().filter(({ steer }) => steer?.unstopped);
  if (waiting.length === 0) return;
  const isOpen = await outbox.openChats();
  for (const { sessionId, steer } of waiting) {
    const chat = sessionId && !isOpen(sessionId) ? row(sessionId) : undefined;
    const runId = runIdOf(chat);
    if (!chat || isRunning(chat) || runId !== steer?.unstopped) continue;
    const endedItself = runStateOf(chat) === 'cancelled' ? null : runId;
    await outbox.steer(chat.id, (list) => settleUnstopped(list, endedItself));
  }
}

async function nextToSend({ outbox, now }: Delivery): Promise<OutboxEntry | undefined> {
  const isOpen = await outbox.openChats();
  const queue = outbox.all();
  const chats = [...new Set(queue.map(chatOf))].filter((chat) => !isOpen(chat));
  return chats
    .flatMap((chat) => nextDue(queue, chat, now()) ?? [])
    .reduce<OutboxEntry | undefined>(
      (first, entry) => (first && first.createdAt <= entry.createdAt ? first : entry),
      undefined,
    );
}

/** Sends a message that was claimed, and settles it. True when the server has it. */
export async function sendOne(world: Delivery, entry: OutboxEntry): Promise<boolean> {
  const { outbox, now, random } = world;
  let answered = false;
  let wasRead = false;
  try {
    const sessionId = await readyChat(world, entry);
    if (!(await makePlace(world, sessionId, entry))) return false;
    if (entry.steer?.unsure) {
      wasRead = await world.wasRead(sessionId, entry, givenBeside(outbox.all(), entry));
      // Another one with the same words may have settled this one meanwhile.
      wasRead ||= !outbox.all().some(({ id }) => id === entry.id);
    }
    if (!wasRead) {
      await world.chat(sessionId, entry, () => {
        answered = true;
      });
    }
    world.markOnline();
  } catch (error) {
    if (!answered && !isDuplicateMessage(error)) {
      if (isNetworkError(error)) world.markOffline();
      const outcome = outcomeOf(error);
      await outbox.release(entry.id, { now: now(), jitter: random(), ...outcome });
      // Once: until it runs, the failure stays the same.
      if (isWaking(error) && outcome.error !== entry.lastError) void world.wakeInstance();
      if (entry.sessionId && isNotFound(error)) void world.checkChat(entry.sessionId);
      return false;
    }
  }
  await outbox.complete(entry.id, wasRead);
  world.onSent();
  return true;
}

/** False when the message can't replace the other any more: beside that, it isn't what its writer wanted. */
async function makePlace(world: Delivery, sessionId: string, entry: OutboxEntry): Promise<boolean> {
  if (!entry.replaces) return true;
  try {
    await world.takeBack(sessionId, entry.replaces);
    await world.outbox.replace(entry.id);
    return true;
  } catch (error) {
    if (outcomeOf(error).network) throw error;
    world.giveBack(entry, error);
    return false;
  }
}

/** The chat that the message goes to, made first when it doesn't exist. */
async function readyChat({ outbox, ...world }: Delivery, entry: OutboxEntry): Promise<string> {
  let { sessionId } = entry;
  if (!sessionId) {
    sessionId = await world.createSession(entry);
    await outbox.bindChat(chatOf(entry), sessionId);
  }
  // The writer may have chosen anew since, and may do so again in the meantime. Or the chat was deleted.
  const latest = () => outbox.all().find((other) => other.id === entry.id && other.sessionId === sessionId);
  for (let { opening } = latest() ?? entry; opening; opening = latest()?.opening) {
    await world.openSession(sessionId, opening);
    await outbox.markOpened(sessionId, opening);
  }
  return sessionId;
}

function outcomeOf(error: unknown): Pick<Outcome, 'network' | 'error' | 'refused' | 'offeredMode'> {
  if (error instanceof ModeRefused) {
    return { network: false, error: error.message, refused: true, offeredMode: error.offeredMode };
  }
  const refused = error instanceof OstrelApiError && error.status < 500;
  if (runActiveId(error) !== undefined) {
    return { network: true, error: 'Waiting for the current run to finish', refused };
  }
  return {
    network: transient(error) || error instanceof StreamStalledError,
    error: isWaking(error) ? whileWaking(error) : friendly(error),
    refused,
  };
}

/** It goes out by itself: nobody has to try again. */
const whileWaking = (error: unknown) =>
  isInstanceUnavailable(error)
    ? 'Your Ruvo is in line. Your message will be sent when it starts.'
    : 'Ruvo is asleep. Waking it now.';
