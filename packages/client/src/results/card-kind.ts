// Some tools bring something to look at: a `card` beside what the assistant itself reads.

import { isPlainRecord, type JsonRecord } from '@ruvo/protocol/values/json-record';
import { oneOf } from './card-fields';

/** The tools whose results may carry a card. */
export const INTEGRATION_TOOLS: ReadonlySet<string> = new Set(['weather', 'maps', 'marketplace_search']);

const CARD_KINDS = ['weather', 'map', 'listings', 'location_ask'] as const;
type CardKind = (typeof CARD_KINDS)[number];

/** What the user's position is wanted for. */
export type LocationPurpose = 'weather' | 'maps';

export const cardKind = (result: unknown): CardKind | null =>
  (isPlainRecord(result) && isPlainRecord(result.card) && oneOf(CARD_KINDS, result.card.kind)) || null;

/** The result's card, if it is of this kind. */
export const cardOf = (result: unknown, kind: CardKind): JsonRecord | null =>
  cardKind(result) === kind ? ((result as JsonRecord).card as JsonRecord) : null;

export function locationPurposeOf(result: unknown): LocationPurpose | null {
  const card = cardOf(result, 'location_ask');
  return card && (card.purpose === 'maps' ? 'maps' : 'weather');
}
