import { chooseCards, type StepCard } from '@ruvo/client/results/choose-cards';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { type PropsWithChildren, use, useMemo, useState } from 'react';
import Animated from 'react-native-reanimated';
import { CARD_WIDTH } from '#/design/layout-widths';
import { cardIn } from '#/design/motion/entrances';
import { ChatSessionContext } from '#/state/chats/chat-session';
import { CardPlace, cardPlace } from './kept-deeds';
import { ListingsCard } from './listings/ListingsCard';
import { LocationAskCard } from './location/LocationAskCard';
import { MapCard } from './map/MapCard';
import { WeatherCard } from './weather/WeatherCard';

/** The weather, maps and listings that the steps brought back. */
export function IntegrationCards({ calls }: { calls: ToolStep[] }) {
  const sessionId = use(ChatSessionContext)?.sessionId;
  const cards = useMemo(() => chooseCards(calls), [calls]);
  return cards.map(({ step, card }) => {
    const place = cardPlace(sessionId, calls, step);
    return (
      <CardPlace key={place} value={place}>
        <Arriving at={step.endedAt}>{viewOf(card)}</Arriving>
      </CardPlace>
    );
  });
}

function viewOf(card: StepCard['card']) {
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

const NEW_FOR_MS = 1000;

/** A card comes in when its step has just ended. One that was loaded or scrolled into view is simply there. */
function Arriving({ at, children }: PropsWithChildren<{ at: number | null }>) {
  const [isNew] = useState(() => Date.now() - (at ?? 0) < NEW_FOR_MS);
  return (
    <Animated.View entering={isNew ? cardIn() : undefined} style={CARD_WIDTH}>
      {children}
    </Animated.View>
  );
}
