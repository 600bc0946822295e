// Helpers report in words or in JSON, sometimes cut off. This finds the words.

import { isPlainRecord, isRecord, parseJson, textOf } from '@ruvo/protocol/values/json-record';
import type { SwarmMember } from './records';

const FIELDS = ['summary', 'result', 'error'] as const;

const hasWords = (value: unknown): value is string => typeof value === 'string' && value.trim() !== '';

/**
 * The closing fence may be missing; the block then runs to the end of the text.
 */
const FENCE = /```(?:json|JSON)?\s*\n?([\s\S]*?)(?:\n?```|$)/;

export function reportText(raw: string): string {
  const text = raw.trim();
  const block = FENCE.exec(text);
  // A fenced block counts only if it begins with a brace. Otherwise the whole text is looked at,
  // so that a code sample in a written report isn't taken for the report.
  const content = (block?.[1] ?? '').trimStart().startsWith('{') ? (block?.[1] ?? '') : text;
  const candidate = content.trim();
  if (!candidate.startsWith('{')) return text;
  const before = block ? text.slice(0, block.index).trim() : '';
  const report = parseJson(candidate);
  if (isPlainRecord(report))
    return (
      FIELDS.map((field) => report[field])
        .find(hasWords)
        ?.trim() ?? before
    );
  // What can't be read as a record may be cut off, so the fields are searched for in the raw text,
  // in the same order of preference.
  const cutOff = FIELDS.map((field) => stringAfter(candidate, field)).find(hasWords);
  if (cutOff) return cutOff.trim();
  // A fragment that has a status but no words gives an empty text instead of raw JSON. Other text
  // that merely begins with a brace is kept whole.
  return before || (/"status"\s*:/.test(candidate) ? '' : text);
}

/** The text of a member of JSON that may end anywhere. */
function stringAfter(json: string, name: string): string {
  // Stops at the closing quote or where the text breaks off: `{"summary": "Found 3 ho` gives
  // `Found 3 ho`. A lone backslash at the very end is left out.
  const [, written = ''] = new RegExp(`"${name}"\\s*:\\s*"((?:[^"\\\\]|\\\\.)*)`, 's').exec(json) ?? [];
  return textOf(parseJson(`"${written}"`)) || unescaped(written);
}

const ESCAPES = new Map([
  ['n', '\n'],
  ['t', ' '],
]);

const unescaped = (text: string) =>
  text
    .replace(/\\$/, '')
    .replace(/\\(?:u([\da-f]{4})|([nt"\\/]))/gi, (written, code?: string, letter?: string) =>
      code
        ? String.fromCharCode(Number.parseInt(code, 16))
        : (ESCAPES.get(letter ?? '') ?? letter ?? written),
    );

const firstLine = (report: string) => reportText(report).split('\n', 1)[0]?.trim() ?? '';

/** What a helper brought back, in one line. */
export function memberReport({ summary, result }: SwarmMember, format = firstLine): string {
  // A summary without words once formatted doesn't count, and the result is tried next.
  const said = summary && format(summary);
  if (said) return said;
  if (typeof result === 'string') return format(result);
  if (!isRecord(result)) return '';
  const field = ['summary', 'preview', 'result', 'error'].map((name) => result[name]).find(hasWords);
  return field ? format(field) : '';
}
