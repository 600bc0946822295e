// The three events that end a run, each with what the server says of it.

import { isRecord, isText, type JsonRecord, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { endTurn, hasVisibleWork, RUN_FAILED_TEXT, stopCauseOf, stopFields } from './end-turn';
import { completeText } from './live-text';
import { CONTEXT_FULL, isContextFull, isInterruptStandIn } from './markers';
import { currentTurn, thinkingFrom } from './tool-calls';
import { attachResults } from './tool-outcomes';
import type { MessageRow, Turn } from './turns';

/** Marks a turn whose chat no longer fits the model. */
export const CONTEXT_FULL_CODE = CONTEXT_FULL;

export function completeRun(turn: Turn, body: JsonRecord, now: number): Turn {
  const { interrupted, restarted, final_response, messages } = body;
  const rows: MessageRow[] = currentTurn(listOf(messages).filter(isRecord));
  const answered = completeText(turn, final_response, body);
  const thinking = thinkingOf(turn, rows);
  const next = { ...answered, steps: attachResults(answered.steps, rows), ...(thinking && { thinking }) };
  const cut = interrupted === true || restarted === true || isInterruptStandIn(final_response);
  const visible = next.text.trim() !== '' || hasVisibleWork(next);
  if (next.notice || !visible) return endTurn(next, 'error', cut, now);
  return endTurn(next, cut ? 'stopped' : 'done', cut, now);
}

/**
 * The reasoning that arrived live stays. But when the stored rows hold the same words with other line breaks, theirs
 * are shown, since a reload would bring them anyway.
 */
function thinkingOf({ thinking = '', thinkingLive }: Turn, rows: MessageRow[]): string {
  const stored = thinkingFrom(rows);
  const words = (text: string) => text.replace(/\s+/g, '');
  return stored && (thinkingLive === undefined || words(stored) === words(thinking)) ? stored : thinking;
}

const FAILED_TEXTS = new Map<unknown, string>(Object.entries(RUN_FAILED_TEXT));

export function runError(raw: unknown): string {
  const { code, error, message, messages } = recordOf(raw);
  const said = [
    error,
    recordOf(error).message,
    message,
    recordOf(listOf(messages).findLast((row) => isText(recordOf(row).content))).content,
  ].find(isText);
  const known = FAILED_TEXTS.get(code);
  return (code === 'agent_error' ? (said ?? known) : (known ?? said)) ?? 'The run failed.';
}

export function failRun(turn: Turn, body: JsonRecord, now: number): Turn {
  const { code, resumable } = body;
  const error = runError(body);
  const stopCause = stopCauseOf(code);
  const interrupted =
    stopCause !== undefined || code === 'instance_restarted' || code === 'interrupted' || resumable === true;
  return {
    ...endTurn(turn, 'error', interrupted, now),
    error,
    ...(interrupted && { notice: 'interrupted' }),
    ...(stopCause && { stopCause }),
    ...(isContextFull(code, error) && { errorCode: CONTEXT_FULL_CODE }),
  };
}

/** The server restarted under the run. */
export const cutByRestart = (raw: unknown): boolean => recordOf(raw).restarted === true;

export function cancelRun(turn: Turn, body: JsonRecord, now: number): Turn {
  if (!cutByRestart(body)) return endTurn(turn, 'stopped', true, now);
  return { ...endTurn(turn, 'error', true, now), notice: 'interrupted', ...stopFields(body.stop_reason) };
}
