import type { ConnectionCard } from '#/features/connections/connection-cards';
import { tr } from '#/i18n/lookup';

/** The services that go by these words, or make them possible. */
export function findCards(cards: ConnectionCard[], text: string, connectedOnly: boolean): ConnectionCard[] {
  const query = text.trim().toLowerCase();
  const isMeant = ({ name, unlocks }: ConnectionCard) =>
    [name, ...unlocks].some((words) => `${words}\n${tr(words)}`.toLowerCase().includes(query));
  return cards.filter((card) => (!connectedOnly || card.state === 'connected') && isMeant(card));
}
