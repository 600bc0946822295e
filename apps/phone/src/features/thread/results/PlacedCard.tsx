import type { ToolStep } from '@ruvo/client/transcript/turns';
import { type PropsWithChildren, use, useState } from 'react';
import Animated from 'react-native-reanimated';
import { CARD_WIDTH } from '#/design/layout-widths';
import { cardIn } from '#/design/motion/entrances';
import { ChatSessionContext } from '#/state/chats/chat-session';
import { CardPlace, cardPlace } from './card-place';

/** Tells where the card of each step stands. */
export function useCardPlaces(calls: readonly ToolStep[]): (step: ToolStep) => string {
  const sessionId = use(ChatSessionContext)?.sessionId;
  return (step) => cardPlace(sessionId, calls, step);
}

const NEW_FOR_MS = 1000;

interface PlacedCardProps extends PropsWithChildren {
  place: string;
  /** When its step ended. */
  at: number | null;
}

/** Holds the card that a step brought. It comes in when the step has just ended; later on it is simply there. */
export function PlacedCard({ place, at, children }: PlacedCardProps) {
  const [isNew] = useState(() => Date.now() - (at ?? 0) < NEW_FOR_MS);
  return (
    <CardPlace value={place}>
      <Animated.View entering={isNew ? cardIn() : undefined} style={CARD_WIDTH}>
        {children}
      </Animated.View>
    </CardPlace>
  );
}
