// The rules of the queue of messages that wait to be sent. Each gives back the very same queue when it changes
// nothing. A message leaves it only delivered or deleted by its writer.

import type { FileInfo } from '@ruvo/client/files/file-types';
import { isSteering, type Steering, unheard } from '@ruvo/client/transcript/steering';
import { CLOCK_SLACK_MS } from '@ruvo/client/transcript/tool-calls';
import type { ModelTier } from '@ruvo/protocol/chats/model-tiers';
import type { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import { isRecord, listOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import type { ChatMetadata } from './chat-metadata';

/** An uploaded file. */
export interface StoredFile extends FileInfo {
  /** A picture's place on this phone; it never leaves it. */
  local?: string;
  /** It was uploaded into the draft where it stands, and nobody else has it. */
  unsent?: true;
}

/** It belongs to a message from now on, whether or not that arrives. */
export const asSent = ({ unsent: _, ...file }: StoredFile): StoredFile => file;

/** A chat that doesn't exist on the server yet, with what was chosen for it. */
export interface Opening {
  /** What the chat is known by until the server gives it an id. */
  id: string;
  /** The draft that such a chat begins with. */
  draft?: string;
  title?: string;
  approvalMode?: ReviewMode | null;
  /** How much the assistant asked there when that was chosen. */
  seenMode?: ReviewMode;
  modelTier?: ModelTier | null;
}

export const sameChoice = (a?: Opening | null, b?: Opening | null): boolean =>
  a?.approvalMode === b?.approvalMode && a?.modelTier === b?.modelTier;

/** Times are epoch milliseconds. */
export interface OutboxEntry {
  /** The message's own id: the key by which the server knows it again, and the id of its turn on screen. */
  id: string;
  /** Null while the chat doesn't exist. */
  sessionId: string | null;
  /** Present until the chat exists and has the mode and tier chosen for it: nothing is posted before. */
  opening?: Opening;
  text: string;
  files?: StoredFile[];
  metadata?: ChatMetadata;
  /** Orders the messages of a chat. */
  createdAt: number;
  /** How often it was taken for sending, and when for the first time. */
  attempts: number;
  triedAt?: number;
  /** The earliest time of the next automatic attempt. */
  nextAt: number;
  /** "failed" was refused by the server, or waited too long, and waits for its writer. */
  state: 'queued' | 'sending' | 'failed';
  /** The instance of the app that is sending it, or has given it to a run. */
  sender?: string;
  /** Set when a run went on as it was written: what becomes of it there. */
  steer?: Steering;
  /** The message that it replaces, until the chat was taken back to before that. */
  replaces?: Replaced;
  /** Set from the first attempt on, as long as the server may have it. */
  unsure?: Unsure;
  /** Behind which message it would have come, had the server not refused it at first. */
  refusedAfter?: string;
  /** When its writer last asked to send it again. */
  retriedAt?: number;
  lastError?: string;
  /** The approval mode that the chat has: the server refused the one that was chosen for it. */
  offeredMode?: ReviewMode;
}

export interface Replaced {
  /** The server's id of it; missing until it is known. */
  id?: string;
  /** How many messages people had written behind it. */
  behind: number;
}

export interface Unsure {
  /** The server has it behind this message, if at all: empty when it was the chat's first, missing when nobody knows. */
  after?: string;
  /** As many others of the same words are there, too. */
  others?: number;
}

export type Queue = readonly OutboxEntry[];

/** What a delivery that didn't succeed came to. */
export interface Outcome {
  /** Whether to try again without asking the writer. */
  network: boolean;
  now: number;
  error?: string;
  /** From 0 up to 1, so that devices don't return all at once. */
  jitter?: number;
  /** The server has said that it doesn't have the message. */
  refused?: boolean;
  offeredMode?: ReviewMode;
}

/** A message older than this isn't sent without its writer's word. */
const MAX_AGE_MS = 14 * 24 * 60 * 60 * 1000;
const BACKOFF_MAX_MS = 60_000;
const WAITED_TOO_LONG = 'This message waited for two weeks. Send it again or delete it.';
export const CHAT_DELETED =
  'The chat of this message was deleted. Send it again to start a new one, or delete it.';

type Written = Pick<
  OutboxEntry,
  'id' | 'sessionId' | 'text' | 'opening' | 'files' | 'metadata' | 'steer' | 'replaces'
>;

interface NewEntry extends Written {
  now?: number;
}

export function newEntry({ id, sessionId, text, now = clock.now(), ...rest }: NewEntry): OutboxEntry {
  const { opening, files, metadata, steer, replaces } = rest;
  return {
    id,
    sessionId,
    text,
    createdAt: now,
    attempts: 0,
    nextAt: now,
    state: 'queued',
    ...(opening && { opening }),
    ...(files?.length && { files }),
    ...(metadata && Object.keys(metadata).length > 0 && { metadata }),
    ...(steer && { steer }),
    ...(replaces && { replaces }),
  };
}

/** The chat of a message: its id on the server, or else the one that its screen gave it. */
export const chatOf = ({ sessionId, opening, id }: OutboxEntry): string => sessionId ?? opening?.id ?? id;

/** A chat's messages in the order in which they go out: as they were written, but for one that is wanted first. */
export const forSession = (queue: Queue, chat: string): OutboxEntry[] =>
  queue
    .filter((entry) => chatOf(entry) === chat)
    .sort((a, b) => rankOf(a) - rankOf(b) || a.createdAt - b.createdAt);

const rankOf = ({ state, steer }: OutboxEntry) => (state === 'sending' ? 0 : steer?.now ? 1 : 2);

/** False while the message is in the hands of its writer or of a run. Others go past it then. */
const isInLine = ({ steer }: OutboxEntry) =>
  !steer || (steer.state === 'queued' && steer.edit === undefined && !steer.unstopped);

/** The first of a chat's messages, given in their order: no other of the chat ever goes out. */
export const firstInLine = (messages: Queue) => messages.find(isInLine);

/** When the message may go out. A time beyond the longest wait was set while the phone's clock said something else. */
export function dueAt(entry: OutboxEntry | undefined, now: number): number {
  if (entry?.state !== 'queued') return Number.POSITIVE_INFINITY;
  return entry.nextAt > now + 2 * BACKOFF_MAX_MS ? now : entry.nextAt;
}

/** The chat's first message when it may go out now. */
export function nextDue(queue: Queue, chat: string, now: number): OutboxEntry | undefined {
  const head = firstInLine(forSession(queue, chat));
  return dueAt(head, now) <= now ? head : undefined;
}

/** The failed message that holds this one back. */
export function blockedBy(queue: Queue, id: string): OutboxEntry | undefined {
  const entry = queue.find((candidate) => candidate.id === id);
  if (!entry) return undefined;
  const chat = forSession(queue, chatOf(entry));
  return chat.slice(0, chat.indexOf(entry)).find(({ state }) => state === 'failed');
}

/** Those that go out without their writer's word. */
export const onTheirWay = (queue: Queue): Queue =>
  queue.filter((entry) => entry.state !== 'failed' && isInLine(entry) && !blockedBy(queue, entry.id));

export function enqueue(queue: Queue, entry: OutboxEntry): Queue {
  if (queue.some(({ id }) => id === entry.id)) return queue;
  const last = Math.max(...forSession(queue, chatOf(entry)).map(({ createdAt }) => createdAt));
  // Between two tabs lie moments. More than that, and the phone's clock was set back: it goes last all the same.
  const createdAt = last > entry.createdAt + CLOCK_SLACK_MS ? last : entry.createdAt;
  return [...queue, { ...entry, createdAt }];
}

/** Takes a due message for sending. `place`: where the server will have it. */
export function claim(
  queue: Queue,
  id: string,
  { now, sender, place = {} }: { now: number; sender: string; place?: Unsure },
): Queue {
  const due = queue.find((entry) => entry.id === id);
  if (!due || nextDue(queue, chatOf(due), now) !== due) return queue;
  const { attempts, triedAt = now, unsure = place } = due;
  const taken: OutboxEntry = { ...due, state: 'sending', sender, attempts: attempts + 1, triedAt, unsure };
  return queue.map((entry) => {
    if (entry === due) return taken;
    // It is overtaken: nobody can tell any more which of the two the server has.
    return entry.unsure && chatOf(entry) === chatOf(due) ? { ...entry, unsure: {} } : entry;
  });
}

/** Gives back a message that was taken and not tried. */
export const free = (queue: Queue, id: string, now: number): Queue =>
  change(queue, id, (entry) => (entry.state === 'sending' ? freed(entry, now) : entry));

const freed = ({ sender: _, ...entry }: OutboxEntry, now: number): OutboxEntry => ({
  ...entry,
  state: 'queued',
  nextAt: now,
});

/** What the message replaces: nothing any more, once the chat was taken back. */
export const replace = (queue: Queue, id: string, replaces?: Replaced): Queue =>
  change(queue, id, ({ replaces: _, ...entry }) => ({ ...entry, ...(replaces && { replaces }) }));

/** Puts back a message that was taken and not delivered. */
export const release = (queue: Queue, id: string, outcome: Outcome): Queue =>
  change(queue, id, (entry) => {
    if (entry.state !== 'sending') return entry;
    const { sender: _, lastError: __, unsure, ...released } = entry;
    const { refusedAfter = unsure?.after } = entry;
    return {
      ...released,
      ...(outcome.network
        ? { state: 'queued', nextAt: outcome.now + backoffMs(entry.attempts, outcome.jitter) }
        : { state: 'failed' }),
      ...(outcome.error && { lastError: outcome.error }),
      ...(outcome.offeredMode && { offeredMode: outcome.offeredMode }),
      ...(outcome.refused ? refusedAfter !== undefined && { refusedAfter } : { unsure }),
    };
  });

/** Delivered, or given up by its writer. */
export const remove = (queue: Queue, id: string): Queue =>
  queue.some((entry) => entry.id === id) ? queue.filter((entry) => entry.id !== id) : queue;

/** The chat exists now: all its messages go there. */
export const bindChat = (queue: Queue, chat: string, sessionId: string): Queue =>
  changeAll(queue, (entry) =>
    entry.sessionId === null && chatOf(entry) === chat ? { ...entry, sessionId } : entry,
  );

/** The chat is no more. What waits for it becomes a chat that doesn't exist yet, and waits for its writer. */
export const unbindChat = (queue: Queue, sessionId: string, why = CHAT_DELETED): Queue =>
  changeAll(queue, (entry) => {
    if (entry.sessionId !== sessionId) return entry;
    const { sender: _, steer: __, replaces: ___, triedAt: ____, ...message } = entry;
    const opening = { ...entry.opening, id: `new-${sessionId}` };
    return { ...message, sessionId: null, opening, state: 'failed', lastError: why };
  });

/** Its writer deleted the chat, with all that is in it. */
export const removeChat = (queue: Queue, sessionId: string): Queue =>
  queue.some((entry) => entry.sessionId === sessionId)
    ? queue.filter((entry) => entry.sessionId !== sessionId)
    : queue;

/** What is chosen for a chat holds for the messages that wait in it, too. Null: the server knows the choice. */
export const choose = (queue: Queue, chat: string, opening: Opening | null): Queue =>
  changeAll(queue, (entry) => {
    if (chatOf(entry) !== chat) return entry;
    if (!opening) return withoutOpening(entry);
    return { ...(entry.offeredMode ? withoutRefusal(entry) : entry), opening };
  });

/** What was refused is not wanted any more. */
const withoutRefusal = ({ offeredMode: _, lastError: __, ...entry }: OutboxEntry): OutboxEntry => entry;

/** The chat has the mode and tier of this opening; a later choice is still to be made known. */
export const markOpened = (queue: Queue, sessionId: string, opening: Opening): Queue =>
  changeAll(queue, (entry) =>
    entry.sessionId === sessionId && sameChoice(entry.opening, opening) ? withoutOpening(entry) : entry,
  );

/** A chat that doesn't exist yet is known by its opening. */
function withoutOpening(entry: OutboxEntry): OutboxEntry {
  if (!entry.opening || entry.sessionId === null) return entry;
  const { opening: _, ...opened } = entry;
  return opened;
}

/** Its writer wants it sent. */
export const retryNow = (queue: Queue, id: string, now: number): Queue =>
  change(queue, id, (entry) => {
    if (entry.state === 'sending') return entry;
    const { lastError: _, ...retried } = entry;
    const steer = entry.steer?.state === 'held' && { ...entry.steer, state: 'queued' as const };
    return { ...retried, state: 'queued', nextAt: now, retriedAt: now, ...(steer && { steer }) };
  });

/** Nothing waits for its next attempt any longer. */
export const wake = (queue: Queue, now: number): Queue =>
  changeAll(queue, (entry) =>
    entry.state === 'queued' && entry.nextAt > now ? { ...entry, nextAt: now } : entry,
  );

/** Takes messages from instances of the app that ended while sending them, and holds those that waited too long. */
export const recover = (queue: Queue, now: number, isAlive: (sender?: string) => boolean): Queue =>
  changeAll(queue, (entry) => {
    const { steer } = entry;
    if (steer && unheard(steer) !== steer && !isAlive(entry.sender))
      return { ...entry, steer: unheard(steer) };
    if (entry.state === 'sending' && !isAlive(entry.sender)) return freed(entry, now);
    const waited = now - (entry.retriedAt ?? entry.createdAt);
    if (entry.state === 'queued' && waited > MAX_AGE_MS) {
      return { ...entry, state: 'failed', lastError: WAITED_TOO_LONG };
    }
    return entry;
  });

/** Doubles with every attempt up to a minute, and up to a fifth more. */
export function backoffMs(attempts: number, jitter = 0): number {
  const base = Math.min(BACKOFF_MAX_MS, 2000 * 2 ** (Math.max(1, Math.floor(attempts)) - 1));
  return Math.round(base * (1 + 0.2 * Math.min(Math.max(jitter, 0), 0.999)));
}

/** Reads a stored queue and leaves out what can't be sent. */
export const parseQueue = (stored: unknown): Queue =>
  listOf(stored).flatMap((item) => {
    if (!isRecord(item)) return [];
    const { id, sessionId, text, createdAt, attempts, nextAt, state, sender, retriedAt } = item;
    if (typeof id !== 'string' || typeof text !== 'string' || typeof createdAt !== 'number') return [];
    if (sessionId !== null && typeof sessionId !== 'string') return [];
    return {
      id,
      sessionId,
      text,
      createdAt,
      attempts: typeof attempts === 'number' ? attempts : 0,
      ...(typeof item.triedAt === 'number' && { triedAt: item.triedAt }),
      nextAt: typeof nextAt === 'number' ? nextAt : createdAt,
      state: state === 'failed' || state === 'sending' ? state : 'queued',
      ...(isOpening(item.opening) && { opening: item.opening }),
      ...(Array.isArray(item.files) && { files: item.files }),
      ...(isRecord(item.metadata) && { metadata: item.metadata }),
      ...(typeof sender === 'string' && { sender }),
      ...(isSteering(item.steer) && { steer: item.steer }),
      ...(isReplaced(item.replaces) && { replaces: item.replaces }),
      ...(isRecord(item.unsure) && { unsure: item.unsure }),
      ...(typeof item.refusedAfter === 'string' && { refusedAfter: item.refusedAfter }),
      ...(typeof retriedAt === 'number' && { retriedAt }),
      ...(typeof item.lastError === 'string' && { lastError: item.lastError }),
      ...(typeof item.offeredMode === 'string' && { offeredMode: item.offeredMode as ReviewMode }),
    };
  });

const isReplaced = (value: unknown): value is Replaced => isRecord(value) && typeof value.behind === 'number';
const isOpening = (value: unknown): value is Opening => isRecord(value) && typeof value.id === 'string';

function changeAll(queue: Queue, update: (entry: OutboxEntry) => OutboxEntry): Queue {
  const changed = queue.map(update);
  return changed.some((entry, index) => entry !== queue[index]) ? changed : queue;
}

export const change = (queue: Queue, id: string, update: (entry: OutboxEntry) => OutboxEntry): Queue =>
  changeAll(queue, (entry) => (entry.id === id ? update(entry) : entry));
