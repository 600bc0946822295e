/*
 * Chooses which steps deserve a card and draws each by its kind. The place of a step among all
 * calls identifies its card, and PlacedCard hands it on to what is inside.
 */
import { chooseCards, type StepCard } from '@ruvo/client/results/choose-cards';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { useMemo } from 'react';
import { ListingsCard } from './listings/ListingsCard';
import { LocationAskCard } from './location/LocationAskCard';
import { MapCard } from './map/MapCard';
import { PlacedCard, useCardPlaces } from './PlacedCard';
import { WeatherCard } from './weather/WeatherCard';

/** The weather, maps and listings that the steps brought back. */
export function IntegrationCards({ calls }: { calls: ToolStep[] }) {
  const cards = useMemo(() => chooseCards(calls), [calls]);
  // Takes all calls and not just the chosen ones, since the place counts a step's position within
  // its batch.
  const placeOf = useCardPlaces(calls);
  return cards.map(({ step, card }) => (
    <PlacedCard key={placeOf(step)} place={placeOf(step)} at={step.endedAt}>
      {viewOf(card)}
    </PlacedCard>
  ));
}

function viewOf(card: StepCard['card']) {
  // There is no default: a kind without a case would give undefined and leave an empty PlacedCard.
  switch (card.kind) {
    case 'weather':
      return <WeatherCard w={card.weather} />;
    case 'map':
      return <MapCard m={card.map} />;
    case 'listings':
      return <ListingsCard l={card.listings} />;
    case 'location_ask':
      return <LocationAskCard purpose={card.purpose} />;
  }
}
