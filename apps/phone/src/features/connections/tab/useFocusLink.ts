import { useEffect, useEffectEvent, useRef } from 'react';
import type { View } from 'react-native';
import { useKeptRef } from '#/design/kept-with-screen';
import type { FlatList } from '#/design/surfaces/scrolling';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import { useParams } from '#/features/shared/useParams';
import { clock } from '#/platform/clock';

const MARGIN = 16;
/** The list has drawn more of the cards around a new place by then. */
const DRAWN_MS = 100;
/** Cards above it may still find their height: they have once its place stays the same for so many looks. */
const STILL_LOOKS = 5;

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
  const head = useRef<View>(null);
  const target = useRef<View>(null);
  const stopLooking = useRef(() => {});
  /** The list itself only guesses where a card is that it hasn't drawn, and in a browser where it has moved to since. */
  function goTo(index: number, last?: number, stillLooks = 0) {
    const start = head.current?.getBoundingClientRect().top ?? 0;
    const place = target.current && Math.round(target.current.getBoundingClientRect().top - start);
    if (place === null) list.current?.scrollToIndex({ index, animated: false });
    else list.current?.scrollToOffset({ offset: place - MARGIN, animated: false });
    const looks = place !== null && place === last ? stillLooks + 1 : 0;
    if (looks < STILL_LOOKS)
      stopLooking.current = clock.after(DRAWN_MS, () => goTo(index, place ?? undefined, looks));
  }

  const arrived = useKeptRef<string | undefined>('arrived', undefined);
  const arrive = useEffectEvent(() => {
    const index = cards.findIndex(({ id }) => id === focus);
    const card = cards[index];
    if (!card || arrived.current === focus) return;
    if (!isWhole) return showAll();
    arrived.current = focus;
    onArrive(card);
    goTo(index);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another link leads elsewhere, and a search leads away.
  useEffect(() => {
    arrive();
    return () => stopLooking.current();
  }, [focus, isWhole]);

  return {
    focus,
    head,
    target,
    listProps: {
      ref: list,
      /** The list knows the places of those cards alone that it has drawn. */
      onScrollToIndexFailed({ index, averageItemLength }: { index: number; averageItemLength: number }) {
        list.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
      },
      onScrollBeginDrag: () => stopLooking.current(),
    },
  };
}
