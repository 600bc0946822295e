// The list of messages for a run, for clients that keep it themselves.

import { listOf, recordOf } from '@ruvo/protocol/values/json-record';
import type { SteerItem, SteerState } from './steering';

let made = 0;

export function steerItem(sessionId: string, text: string, state: SteerState = 'sending'): SteerItem {
  const sentAt = Date.now();
  const id = `st${sentAt.toString(36)}${(made++).toString(36)}`;
  return { id, sessionId, text: text.trim(), state, sentAt };
}

export const removeSteer = (list: SteerItem[], id: string): SteerItem[] =>
  list.filter((item) => item.id !== id);

/** Those of the chat that no run has taken. */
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

const waits = (state: unknown): state is 'queued' | 'held' => state === 'queued' || state === 'held';

/** What to store on the device. */
export const steersToKeep = (list: SteerItem[]): SteerItem[] => list.filter(({ state }) => waits(state));

export const restoreSteers = (stored: unknown): SteerItem[] => listOf(stored).flatMap(restoredSteer);

function restoredSteer(value: unknown): SteerItem[] {
  const { id, sessionId, text, state, sentAt, now, taken, unsure, runAt } = recordOf(value);
  if (typeof id !== 'string' || typeof sessionId !== 'string' || typeof text !== 'string') return [];
  if (text.trim() === '' || !waits(state)) return [];
  return [
    {
      id,
      sessionId,
      text,
      state,
      ...(typeof sentAt === 'number' && { sentAt }),
      ...(now === true && { now }),
      ...(taken === true && { taken }),
      // Without these, `steerArrived` couldn't tell that a run has read it, and it would be sent twice.
      ...(unsure === true && { unsure }),
      ...(typeof runAt === 'number' && { runAt }),
    },
  ];
}
