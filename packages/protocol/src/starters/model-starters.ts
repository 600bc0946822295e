// Starters that a language model has thought of. Nothing in its reply can be relied on.

import { isRecord, listOf, recordOf, textOf } from '../values/json-record';
import { oneLine } from '../values/one-line';
import { STARTER_ICONS, type Starter } from './catalog';
import { nearDuplicate } from './near-duplicate';

const STARTERS_MAX = 3;
/** Characters that change a text without being seen. */
const INVISIBLE = /[\u0000-\u001F\u007F-\u009F\u061C\u200B-\u200F\u202A-\u202E\u2066-\u2069\uFEFF]/g;

/** The JSON in a reply that may say more around it. Fails when there is none. */
export function parseJsonValue(reply: string): unknown {
  const text = reply.replace(/```(?:json)?/gi, '');
  const start = text.search(/[[{]/);
  const end = start === -1 ? -1 : text.lastIndexOf(text[start] === '[' ? ']' : '}');
  if (end <= start) throw new Error('no JSON in reply');
  return JSON.parse(text.slice(start, end + 1));
}

/** `allowed`: the ids of the connections on which a starter may rely. */
export function parseModelStarters(
  reply: string,
  allowed: readonly string[],
  recent: readonly string[],
): Starter[] {
  const starters: Starter[] = [];
  for (const item of itemsOf(reply)) {
    const starter = readStarter(item, allowed);
    if (!starter) continue;
    const { text, label } = starter;
    const wasAsked = recent.some((asked) => nearDuplicate(asked, text) || nearDuplicate(asked, label));
    if (wasAsked || starters.some((other) => nearDuplicate(other.text, text))) continue;
    starters.push(starter);
    if (starters.length === STARTERS_MAX) break;
  }
  return starters;
}

function itemsOf(reply: string): unknown[] {
  try {
    const value = parseJsonValue(reply);
    return Array.isArray(value) ? value : listOf(recordOf(value).starters);
  } catch {
    return [];
  }
}

function readStarter(item: unknown, allowed: readonly string[]): Starter | null {
  if (!isRecord(item)) return null;
  const { title, prompt, icon, uses } = item;
  const label = cleaned(title);
  const text = cleaned(prompt);
  const isSound = hasLength(label, 2, 28) && hasLength(text, 30, 180) && !text.startsWith('[');
  const mayUse = uses == null || (typeof uses === 'string' && allowed.includes(uses));
  if (!isSound || !mayUse) return null;
  return {
    key: `m:${shortHash(text)}`,
    icon: STARTER_ICONS.find((known) => known === icon) ?? 'search',
    action: 'send',
    label,
    text,
    ...(typeof uses === 'string' && { uses }),
  };
}

const cleaned = (value: unknown) => oneLine(oneLine(textOf(value)).replace(INVISIBLE, ''));

/** Counts an emoji as one. */
const hasLength = (text: string, min: number, max: number) => {
  const { length } = [...text];
  return length >= min && length <= max;
};

/** Eight hex digits that tell texts apart (32-bit FNV-1a). */
export function shortHash(text: string): string {
  let hash = 2166136261;
  for (let at = 0; at < text.length; at++) hash = Math.imul(hash ^ text.charCodeAt(at), 16777619);
  return (hash >>> 0).toString(16).padStart(8, '0');
}
