// Links with which another app, a shortcut or a web page hands over a question. It waits in a composer: nothing is sent
// before the person sends it.

import { cutText } from '@ruvo/protocol/values/cut-text';

const MAX_ASK = 4000;
/** A zero, and the tag characters: nobody sees them in the composer, yet the assistant reads them as letters. */
const UNSEEN = /[\0\u{E0000}-\u{E007F}]/gu;

/** The question in a link's parameter, or null when there is none. */
export function cleanAsk(value: unknown): string | null {
  if (typeof value !== 'string') return null;
  return cutText(value.replace(UNSEEN, '').trim(), MAX_ASK) || null;
}

/** Where the app takes a question. */
export const askPath = (question: string) => `/?ask=${encodeURIComponent(question)}`;

const ASK_LINK = /^(?:morvane|ostrel):\/\/\/?ask\/?(?:\?([^#]*))?(?:#.*)?$/is;

export function askPathFor(link: string): string | null {
  const query = new URLSearchParams(ASK_LINK.exec(link.trim())?.[1]);
  const question = cleanAsk(query.get('text') ?? query.get('q'));
  return question && askPath(question);
}
