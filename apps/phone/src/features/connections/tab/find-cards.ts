/*
 * Filters the cards by what was typed and, if asked, by being connected. Cards keep their order,
 * and both the query and the words are folded the same way before they are compared.
 */
import { foldForSearch } from '@ruvo/protocol/values/fold-for-search';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import { tr } from '#/i18n/lookup';
import { serviceName } from '#/i18n/service-name';

/** The services that go by these words, or make them possible. */
export function findCards(cards: ConnectionCard[], text: string, connectedOnly: boolean): ConnectionCard[] {
  // An empty query is part of every string, so without a search all cards pass this half of the
  // test.
  const query = foldForSearch(text.trim());
  // Holds the words both as written in the card and as translated, so either finds the service.
  const wordsOf = (card: ConnectionCard) => [
    card.name,
    serviceName(card),
    ...card.unlocks.flatMap((words) => [words, tr(words)]),
  ];
  const isMeant = (card: ConnectionCard) => foldForSearch(wordsOf(card).join('\n')).includes(query);
  return cards.filter((card) => (!connectedOnly || card.state === 'connected') && isMeant(card));
}
