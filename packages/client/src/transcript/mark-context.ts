import { isRecord, recordOf } from '@ruvo/protocol/json-record';
import type { ContextMark, MessageRow, Turn } from './turns';

/**
 * Marks the turns that the server summarized away, and puts its summary before the first that it still reads.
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

function dividerPosition(
  turns: Turn[],
  rows: MessageRow[],
  summaryAt: number,
  compacted: Set<string>,
): number {
  if (summaryAt !== -1) {
    const after = new Set(rows.slice(summaryAt).map((row) => String(row.id)));
    const prompt = turns.findIndex(({ id, role }) => role === 'user' && after.has(id));
    const any = prompt === -1 ? turns.findIndex(({ id }) => after.has(id)) : prompt;
    if (any !== -1) return any;
  }
  const last = turns.findLastIndex(({ id }) => compacted.has(id));
  return last === -1 ? -1 : last + 1;
}
