// Messages typed while the assistant works: handed to the run that goes on, or sent when it is done.

import { recordOf } from '@ruvo/protocol/values/json-record';
import { oneLine } from '@ruvo/protocol/values/one-line';
import { injectedUserRows, isSteerRow } from './injected-rows';
import { isOutOfBand, stripProtocolMarkers } from './markers';
import { userTurn } from './new-turns';
import { isLater, joinedText, stampMs } from './tool-calls';
import type { MessageRow, Turn } from './turns';

/**
 * "queued" waits for the run to end, "sending" is on its way to the run, "delivered" has reached it, "interrupting"
 * also cuts the run's current step short, and "held" is kept back because the user stopped the run.
 */
export type SteerState = 'queued' | 'sending' | 'delivered' | 'interrupting' | 'held';

export interface SteerItem {
  id: string;
  sessionId: string;
  text: string;
  state: SteerState;
  sentAt?: number;
  /** To be sent before the others. */
  now?: true;
  /** The run has this text already. */
  taken?: true;
  /** The run that was to stop and didn't. Only if it ends by itself does the message go out. */
  unstopped?: string;
  /** The run may have this text without having said so: ask `steerArrived` before sending it as a message. */
  unsure?: true;
  /** The run that it was given to, and when that began by the server's clock, in epoch milliseconds. */
  runId?: string;
  runAt?: number;
  /** Others that runs have read, and that wait no longer. */
  beside?: Given[];
  /** What its writer has made of the text so far, while it is open for editing. */
  edit?: string;
}

/** What is known of such a message beside the message itself. */
export type Steering = Omit<SteerItem, 'id' | 'sessionId' | 'text' | 'sentAt'>;

/** The longest text that a run takes. */
export const STEER_TEXT_MAX = 4000;

/** A message that a run was given. Where exactly the run has read it, the history will tell. */
export const steeredTurn = (runId: string, text: string): Turn => ({
  ...userTurn(text),
  id: `sx:${runId}:${text}`,
  steered: true,
});

const changeSteer = (list: SteerItem[], id: string, change: (item: SteerItem) => SteerItem): SteerItem[] =>
  list.map((item) => (item.id === id ? change(item) : item));

export const setSteerState = (list: SteerItem[], id: string, state: SteerState): SteerItem[] =>
  changeSteer(list, id, (item) => ({ ...item, state }));

export const releaseHeld = (list: SteerItem[], id: string): SteerItem[] =>
  changeSteer(list, id, (item) => (item.state === 'held' ? { ...item, state: 'queued', now: true } : item));

/** Lets the message go out before the others once the chat is idle, even if a run was just asked to take it. */
export const sendNext = (list: SteerItem[], id: string): SteerItem[] =>
  changeSteer(list, id, ({ unstopped, ...item }) => ({
    ...item,
    state: 'queued',
    now: true,
    ...(item.state === 'sending' && { unsure: true }),
  }));

/**
 * The user stopped the run, so what waited for it is kept back. `texts` limits this to messages that contain one of
 * them.
 */
export function holdSteers(list: SteerItem[], sessionId: string, texts?: string[]): SteerItem[] {
  return list.flatMap((item) => {
    const isMeant =
      item.sessionId === sessionId && (!texts || texts.some((text) => item.text.includes(text)));
    const waits = item.state === 'queued' || item.state === 'interrupting';
    if (!isMeant || !waits) return [item];
    if (item.state === 'interrupting' && item.taken) return [];
    const { now, unstopped, ...rest } = item;
    return [{ ...rest, state: 'held' }];
  });
}

/** The run that was to stop is over. `endedItself`: the run that did; what waited for another one is in its writer's hands. */
export const settleUnstopped = (list: SteerItem[], endedItself: string | null): SteerItem[] =>
  list.map((item) => {
    const { unstopped, ...rest } = item;
    if (!unstopped) return item;
    return unstopped === endedItself ? rest : { ...unheard(rest), state: 'held' };
  });

/**
 * A run has ended: what it didn't read waits to be sent as a message. `pending` holds the texts that it had received
 * and not read, one below the other. With `runId`, another run keeps what it was given.
 */
export function steersAfterTurn(
  list: SteerItem[],
  sessionId: string,
  pending?: string | null,
  runId?: string,
): SteerItem[] {
  let unread = pending ?? '';
  const isUnread = ({ text }: SteerItem) => {
    const others = withoutLines(unread, text);
    unread = others ?? unread;
    return others !== null;
  };
  const isOwn = (item: SteerItem) => item.sessionId === sessionId && (!runId || item.runId === runId);
  const given = list.filter((item) => isOwn(item) && unheard(item) !== item);
  const hasReached = ({ state }: SteerItem) => state === 'delivered';
  // "ok" must not take the last line of a longer one. Another one of the same words may still be on its way: what has surely
  // reached the run is looked for first.
  const inOrder = [...given].sort(
    (a, b) => b.text.length - a.text.length || Number(hasReached(b)) - Number(hasReached(a)),
  );
  const back = new Set(inOrder.filter(isUnread));
  const isUnclear = (item: SteerItem) =>
    item.unsure || (given.includes(item) && !hasReached(item) && !back.has(item));
  const settled = list.flatMap((item): SteerItem[] => {
    if (!given.includes(item)) return [item];
    if (back.has(item)) return [{ ...item, state: 'queued' }];
    // What was read goes, unless it would then be taken for another of the same words, of which nobody knows.
    const isDoubted = list.some((other) => isUnclear(other) && holdsLines(item.text, other.text));
    return hasReached(item) && !isDoubted ? [] : [unheard(item)];
  });
  const goesFirst = (item: SteerItem) => item.sessionId === sessionId && item.now === true;
  return [...settled.filter(goesFirst), ...settled.filter((item) => !goesFirst(item))];
}

/** The text without these whole lines; null when it doesn't hold them. */
function withoutLines(text: string, lines: string): string | null {
  const at = lines === '' ? -1 : `\n${text}\n`.indexOf(`\n${lines}\n`);
  if (at === -1) return null;
  return [text.slice(0, Math.max(0, at - 1)), text.slice(at + lines.length + 1)].filter(Boolean).join('\n');
}

/** Whether the text holds these whole lines. */
export const holdsLines = (text: string, lines: string) => withoutLines(text, lines) !== null;

export function editSteer(list: SteerItem[], id: string, text: string): SteerItem[] {
  const edited = text.trim();
  if (edited === '') return list.filter((item) => item.id !== id);
  return changeSteer(list, id, (item) =>
    item.state === 'queued' || item.state === 'held' ? { ...item, text: edited } : item,
  );
}

const STATES = new Set<unknown>([
  'queued',
  'sending',
  'delivered',
  'interrupting',
  'held',
] satisfies SteerState[]);

const isState = (value: unknown): value is SteerState => STATES.has(value);
export const isSteering = (value: unknown): value is Steering => isState(recordOf(value).state);

/** Nobody hears any more what becomes of the message. One that a run was given may have been read. */
export const unheard = <Item extends Steering>(item: Item): Item =>
  item.state === 'queued' || item.state === 'held'
    ? item
    : { ...item, state: 'queued', unsure: true, ...(item.state === 'delivered' && { taken: true }) };

/** Its run is heard again, and has had the message since before its writer left. */
export function heardAgain<Item extends Steering>(item: Item): Item {
  if (!item.taken || !item.unsure || item.edit !== undefined) return item;
  const { taken, unsure, ...given } = item;
  return { ...(given as Item), state: 'delivered' };
}

/** Whether a run was given the message while it went on. */
export const wasGiven = (row: MessageRow) =>
  row.role === 'user' && (isSteerRow(row) || isOutOfBand(joinedText(row.content)));

export type Given = Pick<SteerItem, 'text' | 'runAt'>;

/** A message of the user in the history. */
interface Said {
  text: string;
  at?: number | null;
  /** It was for the run that went on, and didn't begin one. */
  steered: boolean;
}

/** The lines of a message as they can be compared: the server may have put marks around them. */
export const plainLines = (text: string) =>
  stripProtocolMarkers(text).split('\n').map(oneLine).filter(Boolean).join('\n');

function timesIn(text: string, lines: string): number {
  const rest = withoutLines(text, lines);
  return rest === null ? 0 : 1 + timesIn(rest, lines);
}

/** What the run that began then has read; of all runs when nobody knows. */
function readSince(said: Said[], runAt?: number): Said[] {
  if (runAt === undefined) return said.filter(({ steered }) => steered);
  const prompt = said.findLastIndex(({ steered, at }) => !steered && !isLater(at ?? runAt, runAt));
  const later = said.slice(prompt + 1);
  const next = later.findIndex(({ steered }) => !steered);
  return later.slice(0, next === -1 ? undefined : next).filter(({ at }) => !isLater(runAt, at ?? runAt));
}

/** Each time that the lines were read stands for one message: first for the others that runs were given. */
function isAmong(said: Said[], message: Given, others: Given[]): boolean {
  const lines = plainLines(message.text);
  const times = new Map(said.map((one) => [one, timesIn(plainLines(one.text), lines)]));
  const left = (one: Said) => times.get(one) ?? 0;
  const take = ({ text, runAt }: Given) => {
    const words = plainLines(text);
    const one = readSince(said, runAt).find(
      (read) => left(read) > 0 && holdsLines(plainLines(read.text), words),
    );
    if (one) times.set(one, left(one) - timesIn(words, lines));
    return one !== undefined;
  };
  // "ok" must not take the last line of a longer one.
  for (const other of [...others].sort((a, b) => b.text.length - a.text.length)) take(other);
  return take(message);
}

/**
 * Whether its run has read the message: then the history holds it, and it must not be sent again. `others`: what runs may
 * have read as well.
 */
export function steerArrived(rows: MessageRow[], message: Given, others: Given[] = []): boolean {
  const injected = injectedUserRows(rows);
  const said = rows.flatMap((row, place): Said[] => {
    const steered = wasGiven(row);
    if (row.role !== 'user' || (!steered && injected.has(place))) return [];
    return [{ text: joinedText(row.content), at: stampMs(row.timestamp), steered }];
  });
  return isAmong(said, message, others);
}

/** The same, by the turns of the conversation. */
export function isSteerShown(turns: Turn[], message: Given, others: Given[] = []): boolean {
  const told = turns.filter(({ role, storedId }) => role === 'user' && storedId);
  const said = told.map(({ text, sentAt, steered = false }): Said => ({ text, at: sentAt, steered }));
  return isAmong(said, message, others);
}
