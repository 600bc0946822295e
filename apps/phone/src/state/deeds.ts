// What people have done with the cards of results, such as to share where they are. A card goes when it is scrolled away, and
// the chat's history gives its step another id: neither may make it forget.

import { isText, recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { keptByKey, pathKey } from './storage/kept-by-key';

/** By the place of the card, as JSON. */
export const deeds = keptByKey('ostrel.deeds.v1', 200);

/** Which parts of what a card offered were accepted. */
export const marksIn = (deed: unknown): readonly unknown[] =>
  Array.isArray(deed) ? deed : isText(deed) ? [deed] : [];

/** The chat was deleted. */
export const forgetDeeds = (body: unknown) => deeds.forgetAll(pathKey(textOf(recordOf(body).sessionId)));
