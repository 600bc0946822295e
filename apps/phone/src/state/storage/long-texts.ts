// Android stores an entry of any length, and can never read one of more than 2 MB again. So the long texts of a
// document, such as messages, stand in entries of their own, in pieces. Those never change, whatever else
// changes in the document.

import { b64url } from '@ruvo/client/sign-in/base64url';
import { isRecord, listOf } from '@ruvo/protocol/values/json-record';
import type { TextStore } from '#/platform/key-value-store';
import { randomBytes } from '#/platform/random';

/** In characters. Each takes up to three bytes, or six where JSON writes it as a number. */
const LONG = 10_000;
const PIECE = 200_000;

/** Stands in the document in place of a long text, with the keys of its pieces. */
const PIECES = 'ostrel.pieces';

/** The key of the document begins those of its pieces. */
export const documentOf = (key: string) => key.split('/', 1)[0] ?? '';

export function createLongTexts(texts: Omit<TextStore, 'remove'>, document: string) {
  /** Those that the stored document names, each with the keys of its pieces. */
  let stored = new Map<string, string[]>();

  /** Null when there is no room for the whole of it. */
  async function store(text: string): Promise<string[] | null> {
    const name = b64url(randomBytes(9));
    const keys: string[] = [];
    try {
      for (let at = 0; at < text.length; at += PIECE) {
        const key = `${document}/${name}.${keys.length}`;
        // As JSON, since some characters don't survive the storage as they are.
        await texts.set(key, JSON.stringify(text.slice(at, at + PIECE)));
        keys.push(key);
      }
      return keys;
    } catch {
      await texts.removeMany(keys).catch(() => {});
      return null;
    }
  }

  /** Null when a piece is missing. */
  async function load(keys: string[]): Promise<string | null> {
    const pieces = await Promise.all(keys.map((key) => texts.get(key)));
    if (pieces.includes(null)) return null;
    const text = pieces.map((piece) => JSON.parse(piece ?? '')).join('');
    stored.set(text, keys);
    return text;
  }

  async function fill(part: unknown): Promise<unknown> {
    if (!isRecord(part)) return part;
    if (Array.isArray(part)) return Promise.all(part.map(fill));
    if (PIECES in part) return load(listOf(part[PIECES]) as string[]);
    const members = Object.entries(part).map(async ([name, member]) => [name, await fill(member)]);
    return Object.fromEntries(await Promise.all(members));
  }

  /**
   * Removes the pieces that the document doesn't name: it has changed, or they were left by a write that was
   * cut short.
   */
  async function removeStrays() {
    const named = new Set([...stored.values()].flat());
    const isStray = (key: string) => key !== document && documentOf(key) === document && !named.has(key);
    const strays = (await texts.keys()).filter(isStray);
    if (strays.length > 0) await texts.removeMany(strays);
  }

  return {
    /**
     * Writes the document, and gives it as it is stored. Members whose texts find no room are left out, and
     * then it isn't `whole`. Fails when there is no room for the rest.
     */
    async write(value: unknown): Promise<{ text: string; whole: boolean }> {
      const named = new Map<string, string[]>();
      const long = new Set(longTextsIn(value));
      for (const text of long) {
        const keys = stored.get(text) ?? (await store(text));
        if (keys) named.set(text, keys);
      }
      const fits = (member: unknown) => [...longTextsIn(member)].every((text) => named.has(text));
      const whole = named.size === long.size;
      let text = JSON.stringify(membersOf(value, fits), (_name, part) =>
        isLong(part) ? { [PIECES]: named.get(part) } : part,
      );
      const hadLongTexts = stored.size > 0;
      try {
        if (text.length > PIECE) {
          const keys = await store(text);
          if (!keys) throw new Error('There is no room for the document.');
          named.set(text, keys);
          text = JSON.stringify({ [PIECES]: keys });
        }
        await texts.set(document, text);
        stored = named;
      } finally {
        if (hadLongTexts || named.size > 0) await removeStrays().catch(() => {});
      }
      return { text, whole };
    },
    /** Puts the long texts back into the document. */
    async unpack(value: unknown): Promise<unknown> {
      stored = new Map();
      const filled = await fill(value);
      // The document itself may be long.
      return isRecord(value) && typeof filled === 'string' ? fill(JSON.parse(filled)) : filled;
    },
    removeStrays,
  };
}

const isLong = (value: unknown): value is string => typeof value === 'string' && value.length > LONG;

/** The list or record with only those members. */
function membersOf(value: unknown, wanted: (member: unknown) => boolean): unknown {
  if (Array.isArray(value)) return value.filter(wanted);
  if (!isRecord(value)) return value;
  return Object.fromEntries(Object.entries(value).filter(([, member]) => wanted(member)));
}

function* longTextsIn(value: unknown): Generator<string> {
  if (isLong(value)) yield value;
  else if (isRecord(value)) for (const member of Object.values(value)) yield* longTextsIn(member);
}
