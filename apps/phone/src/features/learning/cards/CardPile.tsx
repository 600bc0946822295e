import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FlipCard } from './FlipCard';
import type { ReviewItem, ReviewSession } from './review-session';

interface CardPileProps {
  session: ReviewSession;
  flipped: boolean;
  onFlip: () => void;
  onSwipe: (rating: 1 | 3) => Promise<boolean>;
}

/** The card in hand. The next one lies ready under it, so that it shows at once. */
export function CardPile({ session, flipped, onFlip, onSwipe }: CardPileProps) {
  const [top] = session.queue;
  /** The card that is drawn aside. */
  const [lifted, setLifted] = useState<ReviewItem | null>(null);
  // The next one is drawn once the top one is on screen.
  const isDrawn = useDeferredValue(session, null) === session;
  return (
    <View style={styles.pile}>
      {session.queue
        .slice(0, isDrawn ? 2 : 1)
        .reverse()
        .map((item) => (
          <FlipCard
            key={showingOf(item, session)}
            card={item.card}
            isNext={item !== top}
            isCovered={item !== top && lifted !== top}
            onLift={(isAside) => setLifted(isAside ? item : null)}
            flipped={flipped && item === top}
            onFlip={onFlip}
            onSwipe={onSwipe}
          />
        ))}
    </View>
  );
}

/** A card that comes back is shown anew. */
const showingOf = ({ card }: ReviewItem, { done }: ReviewSession) =>
  `${card.id}:${done.filter(({ cardId }) => cardId === card.id).length}`;

const styles = StyleSheet.create({ pile: { flex: 1, minHeight: 280 } });
