/*
 * Draws the connections tab: a header, then a list whose top holds the search and whose rows are
 * service cards. The cards come from useConnectionCards, findCards narrows them by query and
 * filter, and each card gets its own flags worked out from ids held here: open, busy, failed and
 * linked to. Presses come back through one actions object to useConnect, useDisconnect, useWishes
 * and the local toggle. Until the first answer, a failure or a short wait, placeholders stand in
 * for the cards. A link to a service goes through useFocusLink, which may first lift the search
 * and filter.
 */
import { router } from 'expo-router';
import { useCallback, useEffect, useMemo, useState } from 'react';
import { type CellRendererProps, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { TabHeader } from '#/design/headers/TabHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { useKeptState } from '#/design/kept-with-screen';
import { RESIZING } from '#/design/motion/resizing';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Refresh } from '#/design/status/Refresh';
import { Empty } from '#/design/surfaces/Empty';
import { FlatList } from '#/design/surfaces/scrolling';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import type { ConnectionCard } from '#/features/connections/connection-cards';
import { useConnect } from '#/features/connections/flows/useConnect';
import { useConnectionCards } from '#/features/connections/useConnectionCards';
import { trf } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { refreshConnections } from '#/state/lifecycle/account-loads';
import { CardEntrance, useFirstShow } from './CardEntrance';
import { ConnectionsHead } from './ConnectionsHead';
import { findCards } from './find-cards';
import { LoadingCards } from './LoadingCards';
import { ServiceCard } from './ServiceCard';
import { useDisconnect } from './useDisconnect';
import { useFocusLink } from './useFocusLink';
import { useWishes } from './useWishes';

/** Who waits longer than this may look through the services meanwhile. */
const SKELETON_MS = 4000;

/** The services that the assistant may use. */
export function Connections() {
  // Cards may exist before the server has answered, so isKnown is passed on separately and keeps a
  // card from showing a state or a control too early.
  const cards = useConnectionCards();
  const isKnown = useStore(({ connections }) => connections !== null);
  const failure = useStore(({ failures }) => failures.connections);
  const hasWaited = useLoading();

  const [query, setQuery] = useKeptState('query', '');
  const [connectedOnly, setConnectedOnly] = useKeptState('connected only', false);
  // Counted over all cards rather than the found ones, so a search doesn't change the number on
  // the chip.
  const connectedCount = cards.filter(({ state }) => state === 'connected').length;
  // The chips vanish when nothing is connected. Without this reset during render, cutting off the
  // last service would leave an empty list and no chip to widen it. The condition is false on the
  // next render, so it doesn't loop.
  if (connectedOnly && connectedCount === 0) setConnectedOnly(false);
  const found = useMemo(() => findCards(cards, query, connectedOnly), [cards, query, connectedOnly]);

  const [openId, setOpenId] = useKeptState<string | null>('open', null);
  // One id is held, so opening a card closes the one open before.
  const toggle = useCallback((id: string) => setOpenId((open) => (open === id ? null : id)), [setOpenId]);
  // Unlike toggle, this never opens anything: if another card was opened while a disconnect ran,
  // that one stays open.
  const close = useCallback((id: string) => setOpenId((open) => (open === id ? null : open)), [setOpenId]);
  const { connect, busy, panel, sheet } = useConnect({ onShopInstall: () => router.navigate('/shopify') });
  // The rows compare with busy ?? leaving, so one card at most looks busy, and a running connect
  // takes precedence over a disconnect.
  const { disconnect, busy: leaving, failed } = useDisconnect(close);
  const { wish, wishStateOf } = useWishes();
  // ServiceCard is memoized and compares its props by identity, so a fresh object here on each
  // render would redraw all the cards.
  const actions = useMemo(() => ({ connect, disconnect, wish, toggle }), [connect, disconnect, wish, toggle]);
  // Any one of three ends the placeholders: an answer, the end of the wait, or a failure. After
  // the latter two the cards show with isKnown still false.
  const isLoading = !isKnown && !hasWaited && !failure;
  const { focus, head, target, listProps } = useFocusLink({
    cards,
    isWhole: !isLoading && found.length === cards.length,
    // Both must be lifted, because isWhole holds only when found is as long as cards. With 90
    // cards and 3 found, the link waits until all 90 are back in the list.
    showAll() {
      setQuery('');
      setConnectedOnly(false);
    },
    // Permissions open only where there are some to show; for other services the link just leads
    // to the card.
    onArrive: ({ id, state, access }) => {
      if (state === 'connected' && access) setOpenId(id);
    },
  });

  const { scrolled, scrollProps } = useScrolled();
  const isFirst = useFirstShow(!isLoading);
  // While loading, the list gets no data even if cards has entries, so its empty component is
  // drawn: LoadingCards then, NothingFound otherwise.
  return (
    <View style={{ flex: 1 }}>
      <TabHeader title="Connections" scrolled={scrolled} right={null} />
      <FlatList
        {...scrollProps}
        {...listProps}
        data={isLoading ? [] : found}
        keyExtractor={({ id }) => id}
        CellRendererComponent={Cell}
        renderItem={({ item: card, index }) => (
          <CardEntrance i={index} isFirst={isFirst}>
            <ServiceCard
              ref={card.id === focus ? target : undefined}
              card={card}
              isKnown={isKnown}
              isMeant={card.id === focus}
              isBusy={card.id === (busy ?? leaving)}
              isOpen={card.id === openId}
              hasFailed={card.id === failed}
              wish={wishStateOf(card.name)}
              panel={panel(card)}
              actions={actions}
            />
          </CardEntrance>
        )}
        keyboardDismissMode="on-drag"
        refreshControl={<Refresh onRefresh={refreshConnections} />}
        contentContainerStyle={styles.list}
        ListHeaderComponent={
          <ConnectionsHead
            ref={head}
            query={query}
            onQuery={setQuery}
            connectedCount={connectedCount}
            connectedOnly={connectedOnly}
            onConnectedOnly={setConnectedOnly}
            failure={failure}
          />
        }
        ListEmptyComponent={
          isLoading ? <LoadingCards /> : <NothingFound query={query.trim()} onClear={() => setQuery('')} />
        }
      />
      {sheet}
    </View>
  );
}

/** Glides into place when a card above it grows. */
const Cell = (cell: CellRendererProps<ConnectionCard>) => <Animated.View {...cell} layout={RESIZING} />;

/** Loads the list whenever somebody comes to it. Answers whether they have waited long enough for the first one. */
function useLoading(): boolean {
  const isInFront = useScreenFocused();
  const [hasWaited, setWaited] = useState(false);
  // Leaving the screen cancels the timer, so somebody who goes after 3 seconds and returns waits
  // the full 4 again. Once hasWaited is true it stays so, and later visits only refresh.
  useEffect(() => {
    if (!isInFront) return;
    void refreshConnections();
    return clock.after(SKELETON_MS, () => setWaited(true));
  }, [isInFront]);
  return hasWaited;
}

const NothingFound = ({ query, onClear }: { query: string; onClear: () => void }) => (
  <Empty
    icon="search-outline"
    title={verbatim(trf('No connections match “{query}”.', { query }))}
    action={<Button kind="secondary" title="Clear search" onPress={onClear} />}
    isNews
  />
);

const styles = StyleSheet.create({
  list: { gap: space(2), paddingHorizontal: space(4), paddingBottom: space(16) },
});
