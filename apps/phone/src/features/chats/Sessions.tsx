/*
 * Draws the chats tab as one list, built from the chats on the phone, the server's hits and the
 * workspaces. The typed text reaches the field at once and, deferred, goes through
 * `useServerSearch` and `mergeSearch`. What comes out is `found`, which `foundItems`,
 * `recentItems` or `workspaceItems` turns into rows and headings. A query wins over the chosen
 * view. Rows act through `actions`, which open a sheet, ask to delete or set the one row that is
 * drawn aside.
 */
import { mergeSearch } from '@ruvo/client/chats/merge-search';
import { listTime } from '@ruvo/client/chats/session-rows';
import { router } from 'expo-router';
import { useCallback, useDeferredValue, useEffect, useMemo, useState } from 'react';
import { View } from 'react-native';
import { TabHeader } from '#/design/headers/TabHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { useKeptState } from '#/design/kept-with-screen';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { Refresh } from '#/design/status/Refresh';
import { FlatList } from '#/design/surfaces/scrolling';
import { space } from '#/design/theme';
import { useOlder } from '#/features/shared/useOlder';
import { NewWorkspaceSheet } from '#/features/workspaces/sheets/NewWorkspaceSheet';
import { learnOldLabels } from '#/features/workspaces/state/old-labels';
import { useWorkspaces, workspaces } from '#/features/workspaces/state/workspaces';
import { relTime } from '#/i18n/ages';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { useUnsentChats } from '#/state/chats/unsent-chats';
import { useIsDeleted } from '#/state/chats/useIsDeleted';
import { useOnline } from '#/state/connection/online';
import { loadOlderSessions, refreshAll } from '#/state/lifecycle/account-loads';
import { outbox } from '#/state/outbox/outbox';
import type { Queue } from '#/state/outbox/outbox-rules';
import { useSelected } from '#/state/useSelected';
import { ChatRow, type RowActions } from './ChatRow';
import { askToDelete, ChatSheets, type OpenSheet } from './ChatSheets';
import { ChatsHead } from './ChatsHead';
import { GroupTitle, NoteLine } from './group-texts';
import { type ChatView, foundItems, type ListItem, recentItems, workspaceItems } from './list-items';
import { NoChats } from './NoChats';
import { NoWorkspaces } from './NoWorkspaces';
import { OthersNotLoaded } from './OthersNotLoaded';
import { MoreToCome, NothingFound } from './search-states';
import { useServerSearch } from './useServerSearch';
import { WorkspaceHeader } from './WorkspaceHeader';

/** Rows that are there this soon after the screen come in one by one. */
const ENTRANCE_MS = 700;
const MINUTE_MS = 60_000;

/** How many screens of rows are kept: rows cost more than the blank that a very fast flick shows. */
const WINDOW = 7;

/** Where people find their chats again: by day, by workspace, or by what was said in them. */
export function Sessions() {
  const online = useOnline();
  const unsent = useUnsentChats();
  const saved = useStore((state) => state.sessions);
  // Memoized so that `found` and `items` aren't worked out again on renders in which no chat has
  // changed.
  const chats = useMemo(() => [...unsent, ...saved], [unsent, saved]);
  const waiting = useSelected(outbox.view, chatsThatWait);
  const isLoaded = workspaces.use((state) => state.isLoaded);
  const groups = useWorkspaces();

  const [written, setWritten] = useKeptState('query', '');
  // The field doesn't wait for the list.
  const query = useDeferredValue(written);
  // Spaces alone are no search: "  " trims to nothing and leaves the chosen view in place.
  const isSearch = query.trim() !== '';
  const { hits, isSearching, hasFailed } = useServerSearch(query, online);
  const isDeleted = useIsDeleted();
  // Hits are filtered before they are merged, so an answer from the server can't bring back a chat
  // that `isDeleted` knows as deleted. While there is no answer, `hits` is null and the chats are
  // merged without any.
  const found = useMemo(
    () =>
      mergeSearch(
        chats,
        query,
        hits?.filter(({ sessionId }) => !isDeleted(sessionId)),
      ),
    [chats, query, hits, isDeleted],
  );
  const [view, setView] = useKeptState<ChatView>('view', 'recent');
  // A search sets the grouping aside but leaves `view` alone, so clearing the field brings the
  // workspaces back.
  const isGrouped = view === 'workspaces' && !isSearch;
  // Ages and days go on while nothing else changes.
  const minute = useEachSecond(true, (now) => Math.floor(now / MINUTE_MS));
  // Only `recentItems` reads `minute`, as a time rounded down: 125,000 ms is minute 2 and is
  // passed as 120,000. It is a dependency for all three views because new items also make the rows
  // work out their ages anew. Until the workspaces are loaded, the grouped list is empty, which
  // lets `NoWorkspaces` stand in for it.
  const items = useMemo(() => {
    if (isSearch) return foundItems(found);
    if (!isGrouped) return recentItems(found, minute * MINUTE_MS);
    return isLoaded ? workspaceItems(found, groups) : [];
  }, [found, isSearch, isGrouped, isLoaded, groups, minute]);

  const older = useOlder('sessions', loadOlderSessions);
  const [sheet, setSheet] = useState<OpenSheet | null>(null);
  const [isNaming, setNaming] = useState(false);
  // The id of the row that is drawn aside. One value for the whole list means that opening a
  // second row closes the first.
  const [aside, setAside] = useState<string | null>(null);
  // Made once, since state setters keep their identity. A new object on each render would remake
  // `renderItem` and with it every row in the window.
  const actions = useMemo<RowActions>(
    () => ({
      options: (row) => setSheet({ sheet: 'options', row }),
      rename: (row) => setSheet({ sheet: 'rename', row }),
      askToDelete: (row) => void askToDelete(row),
      drawAside: setAside,
    }),
    [],
  );

  // Depends on the number of chats rather than the array, so a changed title or time doesn't start
  // it again.
  useEffect(() => {
    if (isGrouped && chats.length > 0) void learnOldLabels();
  }, [isGrouped, chats.length]);

  const inFront = useScreenFocused();
  // Asks for the workspaces each time the screen comes to the front. The cleanup runs as it
  // leaves, so nobody comes back to a row that is still drawn aside.
  useEffect(() => {
    if (!inFront) return;
    void workspaces.reload();
    return () => setAside(null);
  }, [inFront]);

  // The function itself is passed, not its result: React calls it on the first render only, which
  // fixes the time from which the entrance is counted.
  const [since] = useState(clock.elapsed);
  const unsentIds = useMemo(() => new Set(unsent.map(({ id }) => id)), [unsent]);
  const { scrolled, scrollProps } = useScrolled();
  // Whatever a row shows beyond its item has to be among the dependencies: a new `renderItem` is
  // what tells the list to redraw rows when `items` is the same.
  const renderItem = useCallback(
    ({ item, index }: { item: ListItem; index: number }) => {
      if (item.kind === 'title') return <GroupTitle text={item.title} />;
      if (item.kind === 'workspace') return <WorkspaceHeader workspace={item.workspace} />;
      if (item.kind === 'note') return <NoteLine text={item.text} />;
      // A row first drawn 650 ms after `since` gets its index for the entrance, one at 900 ms gets
      // null. The index counts headings too, as it is the place in the whole list.
      const { row, follows } = item;
      return (
        <ChatRow
          row={row}
          follows={follows}
          isUnsent={unsentIds.has(row.id)}
          isWaiting={waiting.has(row.id)}
          isAside={row.id === aside}
          isGrouped={isGrouped}
          age={relTime(listTime(row))}
          entrance={clock.elapsed() - since < ENTRANCE_MS ? index : null}
          actions={actions}
        />
      );
    },
    [unsentIds, waiting, aside, isGrouped, since, actions],
  );

  // Older chats are loaded in the recent view alone; in a search or by workspace, reaching the end
  // does nothing. The footer stays out of an empty list, where `ListEmptyComponent` already tells
  // how things stand.
  return (
    <View style={{ flex: 1 }}>
      <TabHeader title="Chats" scrolled={scrolled} />
      <FlatList
        {...scrollProps}
        data={items}
        keyExtractor={({ key }) => key}
        renderItem={renderItem}
        windowSize={WINDOW}
        keyboardDismissMode="on-drag"
        refreshControl={<Refresh onRefresh={() => refreshAll().then(() => setAside(null))} />}
        contentContainerStyle={{ paddingHorizontal: space(4), paddingBottom: space(16) }}
        ListHeaderComponent={
          <ChatsHead
            query={written}
            onQuery={setWritten}
            isSearch={isSearch}
            view={view}
            onView={setView}
            onNewWorkspace={() => setNaming(true)}
          />
        }
        ListEmptyComponent={
          isSearch ? (
            <NothingFound isSearching={isSearching} everywhere={online && !hasFailed} />
          ) : isGrouped ? (
            <NoWorkspaces />
          ) : (
            <NoChats online={online} />
          )
        }
        ListFooterComponent={
          items.length === 0 ? null : isSearching ? (
            <MoreToCome text="Searching…" />
          ) : isSearch || isGrouped ? null : older.isLoading ? (
            <MoreToCome text="Loading…" />
          ) : older.failure && online ? (
            <OthersNotLoaded onRetry={older.retry} />
          ) : null
        }
        onEndReached={isSearch || isGrouped ? undefined : older.onEnd}
      />
      <ChatSheets open={sheet} onOpen={setSheet} />
      <NewWorkspaceSheet
        open={isNaming}
        onClose={() => setNaming(false)}
        onCreated={(id) => router.navigate(`/w/${id}`)}
      />
    </View>
  );
}

/**
 * Entries without a `sessionId` drop out, as `flatMap` flattens an empty array to nothing, and
 * repeats collapse: "a", none, "a" gives a set with just "a".
 */
const chatsThatWait = (queue: Queue): ReadonlySet<string> =>
  new Set(queue.flatMap(({ sessionId }) => sessionId ?? []));
