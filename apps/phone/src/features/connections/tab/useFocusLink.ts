import { useEffect, useEffectEvent, useRef } from 'react';
import { useKeptRef } from '#/design/kept-with-screen';
import type { FlatList } from '#/design/surfaces/scrolling';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import { useParams } from '#/features/shared/useParams';
import { clock } from '#/platform/clock';

const MARGIN = 16;
/** The list has drawn more of the cards around a new place by then. */
const DRAWN_MS = 100;
/** So often the place is corrected, as cards above it may still find their height. */
const LOOKS = 8;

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
  const scrollTo = (index: number, animated: boolean) =>
    list.current?.scrollToIndex({ index, viewOffset: MARGIN, animated });
  const stopLooking = useRef(() => {});
  function keepAt(index: number, looks = LOOKS) {
    stopLooking.current();
    stopLooking.current = clock.after(DRAWN_MS, () => {
      scrollTo(index, false);
      if (looks > 1) keepAt(index, looks - 1);
    });
  }

  const arrived = useKeptRef<string | undefined>('arrived', undefined);
  const arrive = useEffectEvent(() => {
    const index = cards.findIndex(({ id }) => id === focus);
    const card = cards[index];
    if (!card || arrived.current === focus) return;
    if (!isWhole) return showAll();
    arrived.current = focus;
    onArrive(card);
    scrollTo(index, true);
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
        keepAt(index);
      },
      onScrollBeginDrag: () => stopLooking.current(),
    },
  };
}
