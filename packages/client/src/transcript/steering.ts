// Messages typed while the assistant works: handed to the run that goes on, or sent when it is done.

import { isRecord, listOf } from '@ruvo/protocol/json-record';
import { oneLine } from '@ruvo/protocol/one-line';
import { isSteerRow } from './injected-rows';
import { isInterruptStandIn, isOutOfBand } from './markers';
import { CLOCK_SLACK_MS, joinedText, stampMs } from './tool-calls';
import type { MessageRow } from './turns';

/**
 * "queued" waits for the run to end, "sending" is on its way to the run, "delivered" has reached it,
 * "interrupting" cuts into its current step, "held" was kept back because the user stopped it.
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
  /** A run may have taken it without saying so: look with `steerArrived` before it is sent as a message. */
  unsure?: true;
}

let made = 0;

export function steerItem(sessionId: string, text: string, state: SteerState = 'sending'): SteerItem {
  const sentAt = Date.now();
  return {
    id: `st${sentAt.toString(36)}${(made++).toString(36)}`,
    sessionId,
    text: text.trim(),
    state,
    sentAt,
  };
}

const changeSteer = (list: SteerItem[], id: string, change: (item: SteerItem) => SteerItem): SteerItem[] =>
  list.map((item) => (item.id === id ? change(item) : item));

export const setSteerState = (list: SteerItem[], id: string, state: SteerState): SteerItem[] =>
  changeSteer(list, id, (item) => ({ ...item, state }));

export const removeSteer = (list: SteerItem[], id: string): SteerItem[] =>
  list.filter((item) => item.id !== id);

export const releaseHeld = (list: SteerItem[], id: string): SteerItem[] =>
  changeSteer(list, id, (item) => (item.state === 'held' ? { ...item, state: 'queued', now: true } : item));

/** Sends the message first once the chat is idle, also when a run was asked to take it and didn't say yes. */
export const sendNext = (list: SteerItem[], id: string): SteerItem[] =>
  changeSteer(list, id, (item) => ({
    ...item,
    state: 'queued',
    now: true,
    ...(item.state === 'sending' && { unsure: true }),
  }));

/**
 * The user stopped the run: what waited for it stays back. With `texts` only messages that hold one of them.
 */
export function holdSteers(list: SteerItem[], sessionId: string, texts?: string[]): SteerItem[] {
  return list.flatMap((item) => {
    const concerned =
      item.sessionId === sessionId && (!texts || texts.some((text) => item.text.includes(text)));
    if (!concerned || (item.state !== 'queued' && item.state !== 'interrupting')) return [item];
    if (item.state === 'interrupting' && item.taken) return [];
    const { now, ...rest } = item;
    return [{ ...rest, state: 'held' }];
  });
}

export const markSendNow = (list: SteerItem[], id: string): SteerItem[] =>
  changeSteer(list, id, (item) => {
    if (item.state === 'sending') return item;
    return {
      ...item,
      state: 'interrupting',
      now: true,
      ...(item.state === 'delivered' && { taken: true }),
    };
  });

export const canSendNow = ({ state }: SteerItem): boolean =>
  state === 'delivered' || state === 'queued' || state === 'held';

/** A run has ended. `pending` holds the texts that it received and did not read, one below the other. */
export function steersAfterTurn(list: SteerItem[], sessionId: string, pending?: string | null): SteerItem[] {
  let unread = pending ?? '';
  const settled = list.flatMap((item): SteerItem[] => {
    if (item.sessionId !== sessionId || item.state === 'queued' || item.state === 'held') return [item];
    const rest = withoutLines(unread, item.text);
    const queued: SteerItem = { ...item, state: 'queued' };
    if (rest !== null) {
      unread = rest;
      return [queued];
    }
    return item.state === 'delivered' ? [] : [{ ...queued, unsure: true }];
  });
  const first = (item: SteerItem) => item.sessionId === sessionId && item.now === true;
  return [...settled.filter(first), ...settled.filter((item) => !first(item))];
}

/** The text without these whole lines; null when it doesn't hold them. */
function withoutLines(text: string, lines: string): string | null {
  const at = lines === '' ? -1 : `\n${text}\n`.indexOf(`\n${lines}\n`);
  if (at === -1) return null;
  return [text.slice(0, Math.max(0, at - 1)), text.slice(at + lines.length + 1)].filter(Boolean).join('\n');
}

export const queuedSteers = (list: SteerItem[], sessionId?: string | null): SteerItem[] =>
  list.filter((item) => item.sessionId === sessionId && item.state !== 'delivered');

/** What to send now that the chat is idle. Nothing goes out while a waiting message is open for editing. */
export function nextQueued(
  list: SteerItem[],
  sessionId?: string | null,
  editing?: string | null,
): SteerItem | undefined {
  const queued = list.filter((item) => item.sessionId === sessionId && item.state === 'queued');
  if (queued.some(({ id }) => id === editing)) return undefined;
  return queued.find(({ now }) => now) ?? queued[0];
}

export function editSteer(list: SteerItem[], id: string, text: string): SteerItem[] {
  const edited = text.trim();
  if (edited === '') return removeSteer(list, id);
  return changeSteer(list, id, (item) =>
    item.state === 'queued' || item.state === 'held' ? { ...item, text: edited } : item,
  );
}

/** All of them: one that is with a run can still be lost along with its answer. */
export const steersToKeep = (list: SteerItem[]): SteerItem[] => list;

const STATES = new Set<unknown>([
  'queued',
  'sending',
  'delivered',
  'interrupting',
  'held',
] satisfies SteerState[]);

export const restoreSteers = (stored: unknown): SteerItem[] => listOf(stored).flatMap(restoredSteer);

function restoredSteer(value: unknown): SteerItem[] {
  if (!isRecord(value)) return [];
  const { id, sessionId, text, state, sentAt, now, taken, unsure } = value;
  const valid = typeof id === 'string' && typeof sessionId === 'string' && typeof text === 'string';
  if (!valid || text.trim() === '' || !STATES.has(state)) return [];
  const waits = state === 'queued' || state === 'held';
  return [
    {
      id,
      sessionId,
      text,
      state: state === 'held' ? state : 'queued',
      ...(typeof sentAt === 'number' && { sentAt }),
      ...(now === true && { now }),
      ...(taken === true && { taken }),
      // The app closed before it heard what became of it.
      ...((unsure === true || !waits) && { unsure: true }),
    },
  ];
}

const isSteering = (row: MessageRow) =>
  row.role === 'user' && (isSteerRow(row) || isOutOfBand(joinedText(row.content)));

/** Whether a run took the message: then the history holds it, and it must not be sent again. */
export function steerArrived(rows: MessageRow[], { text, sentAt = 0 }: SteerItem): boolean {
  const said = oneLine(text);
  return rows.some((row) => {
    const at = stampMs(row.timestamp) ?? sentAt;
    return (
      at >= sentAt - CLOCK_SLACK_MS && isSteering(row) && oneLine(joinedText(row.content)).includes(said)
    );
  });
}

/** Whether the assistant answered after it read a steering text. */
export function steerAnswered(rows: MessageRow[], text: string): boolean {
  const said = oneLine(text);
  const at = rows.findLastIndex(
    (row) => row.role === 'user' && oneLine(joinedText(row.content)).includes(said),
  );
  if (at === -1) return false;
  for (const row of rows.slice(at + 1)) {
    if (row.role === 'user' && !isSteering(row)) return false;
    const reply = row.role === 'assistant' ? joinedText(row.content) : '';
    if (reply.trim() !== '' && !isInterruptStandIn(reply)) return true;
  }
  return false;
}

export function messagesBefore<Item extends { id: string }>(list: Item[], id: string): Item[] {
  const at = list.findIndex((item) => item.id === id);
  return at === -1 ? list : list.slice(0, at);
}

export interface ListedMessage {
  id: string;
  role: string;
  content: string;
}

/**
 * The server's id of a user's message: the turn's own, or that of the message in the same place from the end.
 */
export function storedUserId(local: ListedMessage[], stored: ListedMessage[], turnId: string): number | null {
  if (/^\d+$/.test(turnId)) return Number(turnId);
  const said = local.filter(({ role }) => role === 'user');
  const at = said.findIndex(({ id }) => id === turnId);
  const match = at === -1 ? undefined : stored.filter(({ role }) => role === 'user').at(at - said.length);
  return match && match.content === said[at]?.content && /^\d+$/.test(match.id) ? Number(match.id) : null;
}

export type EditRefusal = 'busy' | 'helpersBusy' | 'cantEdit';

const REFUSALS = new Map<string, EditRefusal>([
  ['run_active', 'busy'],
  ['helpers_running', 'helpersBusy'],
  ['not_rewindable', 'cantEdit'],
]);

/** The key of the sentence for a refused edit. */
export const editRefusal = (code: string): EditRefusal | undefined => REFUSALS.get(code);
