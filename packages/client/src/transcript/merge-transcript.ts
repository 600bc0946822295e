import { isRecord } from '@ruvo/protocol/values/json-record';
import { currentTurn } from './tool-calls';
import { attachResults } from './tool-outcomes';
import type { MessageRow, ToolStep, Turn } from './turns';
import { userParts } from './user-message';

/**
 * Adds to a run in progress the results that its stored rows already hold. With `sentText` the rows must be
 * those of the run that this message began.
 */
export function mergeTranscript(turn: Turn, page: MessageRow[], sentText?: string): Turn {
  const rows = page.filter((row) => isRecord(row) && !(row.role === 'user' && row.display_kind === 'hidden'));
  const prompt = rows.findLast((row) => row.role === 'user');
  if (sentText !== undefined && (!prompt || userParts(prompt.content).text.trim() !== sentText.trim()))
    return turn;
  const own = currentTurn(rows);
  if (!own.some((row) => row.role === 'tool')) return turn;
  const joined = attachResults(turn.steps, own);
  const steps = turn.steps.map((step, index) => {
    const next = joined[index] ?? step;
    const endsWithoutResult = step.status === 'running' && next.status !== 'running' && !next.result;
    return endsWithoutResult ? step : next;
  });
  return results(steps) > results(turn.steps) ? { ...turn, steps } : turn;
}

const results = (steps: ToolStep[]) => steps.filter(({ result }) => result).length;
