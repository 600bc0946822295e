import { isRecord, recordOf } from '@ruvo/protocol/values/json-record';
import type { ContextMark, MessageRow, Turn } from './turns';

/**
 * Marks the turns that the model reads only as a summary, and puts the summary above the first that it reads in full.
 */
export function markContext(turns: Turn[], rows: MessageRow[]): Turn[] {
  const summaryAt = rows.findLastIndex((row) => isRecord(row.ruvo_summary));
  const compacted = new Set(rows.filter((row) => row.ruvo_compacted === true).map((row) => String(row.id)));
  if (summaryAt === -1 && compacted.size === 0) return turns;
  const position = dividerPosition(turns, rows, summaryAt, compacted);
  const { text, fallback } = recordOf(rows[summaryAt]?.ruvo_summary);
  const contextBefore: ContextMark = {
    summary: (typeof text === 'string' && text.trim()) || null,
    fallback: fallback === true,
  };
  return turns.map((turn, index) => ({
    ...turn,
    ...(compacted.has(turn.id) && { compacted: true }),
    ...(index === position && !turn.contextBefore && { contextBefore }),
  }));
}

/** The turn above which the summary stands; -1 for none. */
function dividerPosition(
  turns: Turn[],
  rows: MessageRow[],
  summaryAt: number,
  compacted: Set<string>,
): number {
  if (summaryAt !== -1) {
    const after = new Set(rows.slice(summaryAt).map((row) => String(row.id)));
    const firstMessage = turns.findIndex(({ id, role }) => role === 'user' && after.has(id));
    if (firstMessage !== -1) return firstMessage;
    const firstTurn = turns.findIndex(({ id }) => after.has(id));
    if (firstTurn !== -1) return firstTurn;
  }
  const lastCompacted = turns.findLastIndex(({ id }) => compacted.has(id));
  return lastCompacted === -1 ? -1 : lastCompacted + 1;
}
