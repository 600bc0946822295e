// Finds the message that began a run: the server's records of runs quote it, but don't name it.

import { oneLine } from '@ruvo/protocol/values/one-line';
import { parseAttachments } from '../files/attachments';
import { CLOCK_SLACK_MS, joinedText, stampMs } from './tool-calls';
import type { MessageRow, RunOutcome } from './turns';

/** A user message; `at` is epoch milliseconds. */
export interface Prompt {
  text: string;
  at: number | null;
}

interface RunRecord {
  startedAt: number;
  userText?: string | null;
}

/** A message belongs to a run only if it was written within this time of the run's start. */
const WINDOW_MS = 600_000;
/** How much of two messages must agree. */
const KEY_LENGTH = 500;

const promptKey = (text: string) => oneLine(parseAttachments(text).text).slice(0, KEY_LENGTH);

/**
 * Pairs each record with the message of the same text that lies nearest in time, in the order of the runs. No run began
 * before its message: the one that did answered what was written there before.
 * `entries` are a chat's rows, null where no user speaks; the result maps their positions to the records.
 */
export function pairByPrompt<R extends RunRecord>(
  entries: (Prompt | null)[],
  records: readonly R[],
): Map<number, R> {
  const pairs = new Map<number, R>();
  if (records.length === 0) return pairs;
  const positions = positionsByKey(entries);
  let from = 0;
  for (const record of [...records].sort((a, b) => a.startedAt - b.startedAt)) {
    let nearest = { position: -1, distance: WINDOW_MS };
    for (const position of positions.get(promptKey(record.userText ?? '')) ?? []) {
      const at = entries[position]?.at ?? null;
      // A message of unknown time is taken only when no other is near.
      const distance = at === null ? WINDOW_MS - 1 : Math.abs(at - record.startedAt);
      if (at !== null && record.startedAt < at - CLOCK_SLACK_MS) continue;
      if (position >= from && distance < nearest.distance) nearest = { position, distance };
    }
    if (nearest.position === -1) continue;
    pairs.set(nearest.position, record);
    from = nearest.position + 1;
  }
  return pairs;
}

function positionsByKey(entries: (Prompt | null)[]): Map<string, number[]> {
  const positions = new Map<string, number[]>();
  entries.forEach((entry, position) => {
    if (!entry) return;
    const key = promptKey(entry.text);
    const same = positions.get(key);
    if (same) same.push(position);
    else positions.set(key, [position]);
  });
  return positions;
}

export const promptsOf = (rows: MessageRow[]): (Prompt | null)[] =>
  rows.map((row) =>
    row.role === 'user' ? { text: joinedText(row.content), at: stampMs(row.timestamp) } : null,
  );

export const pairOutcomes = (rows: MessageRow[], outcomes: RunOutcome[]): Map<number, RunOutcome> =>
  outcomes.length === 0 ? new Map() : pairByPrompt(promptsOf(rows), outcomes);
