import { useEffect, useEffectEvent, useRef } from 'react';
import { useKeptRef } from '#/design/kept-with-screen';
import type { FlatList } from '#/design/surfaces/scrolling';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import { useParams } from '#/features/shared/useParams';
import { clock } from '#/platform/clock';

const MARGIN = 16;
/** The list has drawn the cards around a new place by then. */
const DRAWN_MS = 100;

interface FocusLink {
  cards: ConnectionCard[];
  /** Whether the list shows all of them. */
  isWhole: boolean;
  showAll: () => void;
  onArrive: (card: ConnectionCard) => void;
}

/** A link may lead to one of the services. It does so once. */
export function useFocusLink({ cards, isWhole, showAll, onArrive }: FocusLink) {
  // In a browser a link that connects a service leads straight here.
  const { connect, focus = connect?.toLowerCase() } = useParams<Record<'focus' | 'connect', string>>();
  const list = useRef<FlatList<ConnectionCard>>(null);
  const scrollTo = (index: number) =>
    list.current?.scrollToIndex({ index, viewOffset: MARGIN, animated: true });

  const arrived = useKeptRef<string | undefined>('arrived', undefined);
  const arrive = useEffectEvent(() => {
    const index = cards.findIndex(({ id }) => id === focus);
    const card = cards[index];
    if (!card || arrived.current === focus) return;
    if (!isWhole) return showAll();
    arrived.current = focus;
    onArrive(card);
    scrollTo(index);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another link leads elsewhere.
  useEffect(() => arrive(), [focus, isWhole]);

  return {
    focus,
    listProps: {
      ref: list,
      /** The list knows the places of those cards alone that it has drawn. */
      onScrollToIndexFailed({ index, averageItemLength }: { index: number; averageItemLength: number }) {
        list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
        clock.after(DRAWN_MS, () => scrollTo(index));
      },
    },
  };
}
