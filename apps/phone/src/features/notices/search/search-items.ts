// The chats as the phone's own search shows them.

import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { tr } from '#/i18n/lookup';
import type { SearchItem } from '#/platform/spotlight';

export interface SearchPrefs {
  enabled: boolean;
  includePreviews: boolean;
}

export const DEFAULT_PREFS: SearchPrefs = { enabled: false, includePreviews: false };

export function parsePrefs(stored: unknown): SearchPrefs {
  const { enabled, includePreviews } = recordOf(stored);
  // Previews count only along with the search itself: stored as wanted without `enabled`, they are
  // read as false.
  return { enabled: enabled === true, includePreviews: enabled === true && includePreviews === true };
}

export const MAX_ITEMS = 50;
const MAX_DESCRIPTION = 140;

export const itemId = (sessionId: string) => `chat:${sessionId}`;
/**
 * Undoes itemId. An id without the prefix, or with nothing after it, gives null; the s flag lets
 * an id contain line breaks.
 */
export const sessionIdOf = (id: string): string | null => /^chat:(.+)$/s.exec(id)?.[1] ?? null;
export const routeFor = (sessionId: string) => `/session/${encodeURIComponent(sessionId)}`;

/**
 * Takes out Markdown signs and then joins runs of white space, so "> **A**  [b]" becomes "A b".
 * Anything but text becomes empty.
 */
const cleaned = (text: unknown) =>
  typeof text === 'string'
    ? text
        .replace(/[#*_`>~[\]]/g, '')
        .replace(/\s+/g, ' ')
        .trim()
    : '';

/**
 * Rows without a usable id go before the cut, so they take up none of the 50 places. The order is
 * that of the chats given.
 */
export const buildItems = (chats: readonly SessionRow[], prefs: SearchPrefs): SearchItem[] =>
  prefs.enabled
    ? chats
        .filter(({ id }) => isText(id))
        .slice(0, MAX_ITEMS)
        .map((chat) => itemOf(chat, prefs))
    : [];

function itemOf({ id, title, preview, last_active, started_at }: SessionRow, prefs: SearchPrefs): SearchItem {
  // Falls back to the start only if last_active is missing. An empty text stays and leaves the
  // item without a time.
  const modifiedMs = timeOf(last_active ?? started_at);
  const description = prefs.includePreviews ? clipText(cleaned(preview), MAX_DESCRIPTION) : '';
  return {
    id: itemId(id),
    title: cleaned(title) || tr('Untitled chat'),
    ...(modifiedMs !== null && { modifiedMs }),
    ...(description && { description }),
  };
}

/** Below, a number counts seconds. */
const MILLISECONDS = 100_000_000_000;

/**
 * Takes numbers, numbers as text and dates as text. 99,999,999,999 is multiplied by 1000, while
 * 100,000,000,000 is already in milliseconds. What can't be read as either gives null.
 */
function timeOf(value: string | number | undefined): number | null {
  if (value === undefined || value === '') return null;
  const number = Number(value);
  const time = Number.isNaN(number)
    ? Date.parse(String(value))
    : number < MILLISECONDS
      ? number * 1000
      : number;
  return Number.isFinite(time) ? Math.round(time) : null;
}

/** Changes whenever the items do. */
export const signature = (items: readonly SearchItem[]) =>
  items
    .map(({ id, title, modifiedMs = '', description = '' }) => [id, title, modifiedMs, description].join('|'))
    .join('\n');
