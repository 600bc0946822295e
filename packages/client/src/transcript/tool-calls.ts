// Reads a chat's stored rows: their text, time and reasoning, and the tool calls that they hold.

import {
  isPlainRecord,
  isRecord,
  isText,
  type JsonRecord,
  listOf,
  parseJson,
  recordOf,
} from '@ruvo/protocol/values/json-record';
import type { MessageRow } from './turns';

export interface ToolCall {
  callId?: string;
  name: string;
  args: JsonRecord | null;
}

export function parseArgs(value: unknown): JsonRecord | null {
  if (typeof value !== 'string') return isPlainRecord(value) ? value : null;
  const args = parseJson(value);
  return isRecord(args) ? args : null;
}

const eitherText = (value: unknown, other: unknown) =>
  isText(value) ? value : isText(other) ? other : undefined;

export const BATCH = 'tool_call';

/** The calls inside a batch; any other call stands for itself. */
export function expandCall(name: string, args: JsonRecord | null): ToolCall[] {
  const calls = name === BATCH ? listOf(args?.calls) : [];
  return calls.length > 0 ? calls.map((call) => calledBy(recordOf(call))) : [{ name, args }];
}

function calledBy(call: JsonRecord): ToolCall {
  const inner = recordOf(call.function);
  return {
    name: eitherText(call.name, inner.name) ?? 'tool',
    args: parseArgs(call.arguments ?? inner.arguments),
  };
}

/** The calls that an assistant row made. */
export function callsOf(row: MessageRow): ToolCall[] {
  return listOf(row.tool_calls).flatMap((entry) => {
    const call = recordOf(entry);
    const inner = recordOf(call.function);
    const name = eitherText(inner.name, call.name) ?? 'tool';
    const callId = eitherText(call.id, call.call_id);
    const calls = expandCall(name, parseArgs(inner.arguments ?? call.arguments));
    return calls.map(({ name, args }) => ({ callId, name, args }));
  });
}

/** The plain text of a message: its parts line by line. */
export function contentText(content: unknown): string {
  if (!Array.isArray(content)) return partText(content);
  return content.flat(10).map(partText).filter(Boolean).join('\n');
}

function partText(part: unknown): string {
  if (typeof part === 'string') return part;
  const { text, content } = recordOf(part);
  return [text, content].find((value) => typeof value === 'string') ?? '';
}

/** The text of a message as the server's records of runs quote it: its parts with nothing between them. */
export function joinedText(content: unknown): string {
  if (typeof content === 'string') return content;
  return listOf(content)
    .map((part) => (typeof part === 'string' ? part : recordOf(part).text))
    .filter((text) => typeof text === 'string')
    .join('');
}

/** The server's clock and the phone's may differ by this much. */
export const CLOCK_SLACK_MS = 5000;

/** Epoch milliseconds of a stored time: seconds, milliseconds or an ISO date. */
export function stampMs(time: unknown): number | null {
  if (typeof time === 'number') return time < 1_000_000_000_000 ? time * 1000 : time;
  const date = isText(time) ? Date.parse(time) : Number.NaN;
  return Number.isNaN(date) ? null : date;
}

/** Servers tell of one moment with more digits here than there: what is less than a millisecond apart is the same. */
export const isLater = (time: number, other: number): boolean => time - other >= 1;
export const isSameTime = (time: number, other: number): boolean => Math.abs(time - other) < 1;

/** The rows of the run that goes on: those after the last user row. */
export const currentTurn = (rows: MessageRow[]): MessageRow[] =>
  rows.slice(rows.findLastIndex((row) => row.role === 'user') + 1);

export function reasoningOf({ reasoning, reasoning_content }: MessageRow): string {
  const text = reasoning ?? reasoning_content;
  return typeof text === 'string' ? text.trim() : '';
}

export const thinkingFrom = (rows: MessageRow[]): string =>
  rows.flatMap((row) => (row.role === 'assistant' && reasoningOf(row)) || []).join('\n\n');
