import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import { recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { keptByKey, pathKey } from '#/state/storage/kept-by-key';

/**
 * What people have begun in cards and not sent, or sent last, by chat, card and place in the card. It outlives the app, as the
 * drafts of messages do.
 */
export const unsent = keptByKey('ostrel.cards.v1', 100);

/** Names a card, or a place in it. A later card of the chat may have its id, so the call that showed it counts too. */
export const cardKey = (
  sessionId: string | null | undefined,
  { cardId, storedCall }: Pick<FoldedCard, 'cardId' | 'storedCall'>,
  ...place: string[]
) => pathKey(sessionId, cardId, storedCall, ...place);

/** The chat was deleted. */
export const forgetChat = (body: unknown) => unsent.forgetAll(pathKey(textOf(recordOf(body).sessionId)));
