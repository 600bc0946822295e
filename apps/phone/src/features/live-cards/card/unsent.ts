import { recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { keptByKey, pathKey } from '#/state/storage/kept-by-key';

/**
 * What people have begun in cards and not sent, by chat, card and place in the card. It outlives the app, as the drafts of
 * messages do.
 */
export const unsent = keptByKey('ostrel.cards.v1', 50);

/** The chat was deleted. */
export const forgetChat = (body: unknown) => unsent.forgetAll(pathKey(textOf(recordOf(body).sessionId)));
