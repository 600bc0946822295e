// Small readers of what tools are called with and what they give back.

import { cutText } from '@ruvo/protocol/values/cut-text';
import { fill } from '@ruvo/protocol/values/fill';
import type { JsonRecord } from '@ruvo/protocol/values/json-record';

/** A text or number; nothing when it is blank or something else. */
export function argText(value: unknown): string | undefined {
  if (typeof value === 'number') return String(value);
  return (typeof value === 'string' && value.trim()) || undefined;
}

/** The first of the named members that holds a text. */
export function firstText(record: JsonRecord, ...names: string[]): string | undefined {
  for (const name of names) {
    const text = argText(record[name]);
    if (text !== undefined) return text;
  }
  return undefined;
}

/** The server's one line about a call, unless it only repeats the tool's name, as in "read_file(…)". */
export function previewText(preview: string | null | undefined): string | undefined {
  const text = argText(preview);
  return text && !/^[\w.]+\((?:…|\.{3})?\)$/.test(text) ? text : undefined;
}

/** At most so many characters, the last one an ellipsis where something is missing. */
export const clip = (text: string, max: number): string =>
  text.length > max ? `${cutText(text, max - 1).trimEnd()}…` : text;

/** Languages have marks of their own. */
export const quoted = (text: string, say = fill): string => say('“{text}”', { text });
