/*
 * Fills the drawer: places, workspaces and chats in one scrolling list, between the search field
 * and the account row. The search text lives in DrawerContent; as soon as it holds more than
 * spaces, places and workspaces leave and Chats shows matches instead of recent ones. Each section
 * reads the stores and the current path by itself. Presses that lead elsewhere go through go(), so
 * the drawer is closed before the router moves.
 */
import { filterSessions } from '@ruvo/client/chats/session-rows';
import { type Href, router, usePathname } from 'expo-router';
import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MorvaneLogo } from '#/design/brand/MorvaneLogo';
import { IconButton } from '#/design/buttons/IconButton';
import { SearchField } from '#/design/fields/SearchField';
import { closeDrawer } from '#/design/headers/drawer-open';
import { goToPlace } from '#/design/headers/go-to-place';
import { MenuLabel, MenuNote } from '#/design/overlays/menu-texts';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Live } from '#/design/text/Live';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, space } from '#/design/theme';
import { pendingApprovalCount, useWork } from '#/features/work/work-store';
import { EmojiTile } from '#/features/workspaces/EmojiTile';
import { wsEmoji } from '#/features/workspaces/state/workspace-lists';
import { useWorkspaces, workspaces } from '#/features/workspaces/state/workspaces';
import { chatName } from '#/i18n/chat-name';
import { useStore } from '#/state/account/account-store';
import { inboxCount } from '#/state/account/selectors';
import { useOutboxCount } from '#/state/outbox/outbox';
import { AccountRow } from './AccountRow';
import { Dest } from './Dest';
import { DrawerRow } from './DrawerRow';

/**
 * The rows are all put straight into a ScrollView, so these limits bound how many are built at
 * once.
 */
const RECENT_MAX = 30;
const FOUND_MAX = 40;
const WORKSPACES_MAX = 8;

/** Every way out of the drawer closes it first. */
function go(open: () => void) {
  closeDrawer();
  open();
}

/**
 * For the top-level places. Single chats, workspaces and a new chat use router.navigate instead.
 */
const goTo = (place: Href) => go(() => goToPlace(place));

export function DrawerContent() {
  const { top, bottom } = useSafeAreaInsets();
  const [text, setText] = useState('');
  // Typing only spaces counts as no search, and the field still keeps them as typed.
  const query = text.trim();
  return (
    <View style={[styles.content, { paddingTop: top + space(2), paddingBottom: bottom + space(2) }]}>
      <View style={styles.head}>
        <MorvaneLogo size={15} />
        <IconButton
          icon="create-outline"
          label="New chat"
          color={colors.text}
          onPress={() => go(() => router.navigate('/session/new'))}
        />
      </View>
      <SearchField value={text} onChangeText={setText} placeholder="Search chats" style={styles.search} />
      <ScrollView contentContainerStyle={styles.list}>
        {query ? null : <Destinations />}
        {query ? null : <Workspaces />}
        <Chats query={query} />
      </ScrollView>
      <AccountRow onPress={() => goTo('/settings')} />
    </View>
  );
}

function Destinations() {
  const path = usePathname();
  const waiting = useOutboxCount();
  const needed = useStore(inboxCount);
  // Work appears only with an organization; the approvals are counted either way, as a hook can't
  // be called conditionally.
  const inOrganization = useWork(({ org }) => Boolean(org));
  const approvals = useWork(pendingApprovalCount);
  // Paths are compared whole, so a single chat at /session/a doesn't mark Chats. Work alone goes
  // by its beginning, and stays marked on /work/approvals/a-1 too.
  return (
    <View style={styles.places}>
      <Dest label="Home" icon="home-outline" current={path === '/'} onPress={() => goTo('/')} />
      <Dest
        label="Chats"
        icon="chatbubbles-outline"
        current={path === '/sessions'}
        count={waiting}
        onPress={() => goTo('/sessions')}
      />
      <Dest
        label="Calendar"
        icon="calendar-outline"
        current={path === '/calendar'}
        onPress={() => goTo('/calendar')}
      />
      <Dest
        label="Inbox"
        icon="file-tray-outline"
        current={path === '/inbox'}
        count={needed}
        onPress={() => goTo('/inbox')}
      />
      {inOrganization ? (
        <Dest
          label="Work"
          icon="briefcase-outline"
          current={path.startsWith('/work')}
          count={approvals}
          onPress={() => goTo('/work')}
        />
      ) : null}
      <Dest
        label="Connections"
        icon="link-outline"
        current={path === '/connections'}
        onPress={() => goTo('/connections')}
      />
    </View>
  );
}

function Workspaces() {
  const path = usePathname();
  // Runs on every mount, which includes the moment a search is cleared, since searching takes this
  // section away. The void keeps the result from React, which would take a returned value for a
  // cleanup.
  useEffect(() => void workspaces.reload(), []);
  // Archived ones go before the cut: with 3 archived among 11, all 8 places are still filled.
  const shown = useWorkspaces()
    .filter(({ archived }) => !archived)
    .slice(0, WORKSPACES_MAX);
  if (shown.length === 0) return null;
  return (
    <View style={styles.places}>
      <View style={styles.text}>
        <MenuLabel>Workspaces</MenuLabel>
      </View>
      {shown.map((workspace) => {
        const place: Href = `/w/${workspace.id}`;
        // A press on the workspace already in front only closes the drawer, with no navigation.
        const current = path === place;
        return (
          <DrawerRow
            key={workspace.id}
            label={verbatim(workspace.name)}
            current={current}
            leading={<EmojiTile emoji={wsEmoji(workspace)} size={24} />}
            onPress={() => (current ? closeDrawer() : go(() => router.navigate(place)))}
          />
        );
      })}
    </View>
  );
}

function Chats({ query }: { query: string }) {
  const path = usePathname();
  const sessions = useStore((state) => state.sessions);
  // Filtered anew only when the chats or the query change, not when the path does. The limit
  // depends on the query: 40 matches, or 30 recent chats.
  const rows = useMemo(
    () => filterSessions(sessions, query).slice(0, query ? FOUND_MAX : RECENT_MAX),
    [sessions, query],
  );
  // "All chats" shows only outside a search, and only if some were left out: with 31 chats and 30
  // rows it is there, with 30 and 30 it isn't.
  return (
    <>
      <View style={styles.text}>
        <MenuLabel>{query ? 'Chats' : 'Recent'}</MenuLabel>
      </View>
      {rows.map((row) => {
        // As with workspaces, the open chat's own row just closes the drawer.
        const current = path === `/session/${row.id}`;
        return (
          <DrawerRow
            key={row.id}
            label={verbatim(chatName(row))}
            current={current}
            onPress={() => (current ? closeDrawer() : go(() => router.navigate(`/session/${row.id}`)))}
          />
        );
      })}
      <Live>
        {rows.length === 0 ? (
          <View style={styles.text}>
            <MenuNote>{query ? 'No chats match.' : 'Your chats will show up here.'}</MenuNote>
          </View>
        ) : null}
      </Live>
      {!query && sessions.length > rows.length ? (
        <DrawerRow label="All chats" onPress={() => goTo('/sessions')} />
      ) : null}
    </>
  );
}

/**
 * Only measures stand here and no colors, so one sheet made at load is enough; the one themed
 * color above is read while rendering.
 */
const styles = StyleSheet.create({
  content: { flex: 1, paddingHorizontal: space(2) },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: height.lg,
    paddingStart: space(3),
    paddingEnd: space(1),
  },
  search: { marginVertical: space(2) },
  places: { marginBottom: space(2) },
  // In line with the rows' texts.
  text: { paddingHorizontal: space(3) },
  list: { paddingBottom: space(4) },
});
