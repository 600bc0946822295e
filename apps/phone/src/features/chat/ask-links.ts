// Links with which another app, a shortcut or a web page hands over a question. It waits in a composer: nothing is sent
// before the person sends it.

import { cutText } from '@ruvo/protocol/values/cut-text';

const MAX_ASK = 4000;

/** Nobody sees them in the composer, yet the assistant reads them. */
const UNSEEN = /(?:(?![\n\t])[\p{DI}\p{Cc}])+/gu;
/** Alone, these only shape the emoji or the letters beside them. */
const SHAPING = new Set(['\u200C', '\u200D', '\uFE0F', '\uFE0F\u200D']);

const onlySeen = (text: string) =>
  text
    .replace(/\r\n?|[\u2028\u2029]/g, '\n')
    .replace(UNSEEN, (run: string, at: number, whole: string) =>
      SHAPING.has(run) && whole.charCodeAt(at - 1) > 0x7f ? run : '',
    )
    // Many blank lines, or blanks that fill lines as letters do, would push what follows out of sight.
    .replace(/[^\S\n\t]|\u2800/g, ' ')
    .replace(/\n\s*\n/g, '\n\n');

/** The question in a link's parameter, or null when there is none. */
export function cleanAsk(value: unknown): string | null {
  if (typeof value !== 'string') return null;
  return cutText(onlySeen(value).trim(), MAX_ASK) || null;
}

/** Where the app takes a question. */
export const askPath = (question: string) => `/?ask=${encodeURIComponent(question)}`;

const ASK_LINK = /^(?:morvane|ostrel):\/\/\/?ask\/?(?:\?([^#]*))?(?:#.*)?$/is;

export function askPathFor(link: string): string | null {
  const query = new URLSearchParams(ASK_LINK.exec(link.trim())?.[1]);
  const question = cleanAsk(query.get('text') ?? query.get('q'));
  return question && askPath(question);
}
