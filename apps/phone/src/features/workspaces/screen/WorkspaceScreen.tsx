/*
 * Shows the workspace whose id is in the route, with a header, an options menu and a list of its
 * chats below the head, goal prompt, brief and next steps. useWorkspace gives the row, its chat
 * rows, a failure and a way to reload. The content needs a whole row; without one the screen shows
 * the failure with a retry, or a loading state. The content then joins the loaded chat rows with
 * the sessions in the account store, so the list follows changes in either.
 */
import type { WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { Refresh } from '#/design/status/Refresh';
import { Card } from '#/design/surfaces/Card';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { FlatList } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { useParams } from '#/features/shared/useParams';
import { isWhole } from '#/features/workspaces/state/read-workspace';
import { wsTitle } from '#/features/workspaces/state/workspace-lists';
import { goalKey } from '#/features/workspaces/state/workspaces';
import { trn } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { useStore } from '#/state/account/account-store';
import { findSession } from '#/state/chats/chat-list';
import { useIsDeleted } from '#/state/chats/useIsDeleted';
import { useWrittenKeys } from '#/state/records/useWritten';
import { Brief } from './Brief';
import { ChatEntry } from './ChatEntry';
import { GoalPrompt } from './GoalPrompt';
import { LoadingWorkspace } from './LoadingWorkspace';
import { NextSteps } from './NextSteps';
import { useWorkspace } from './useWorkspace';
import { WorkspaceHead } from './WorkspaceHead';
import { WorkspaceMenu } from './WorkspaceMenu';
import { workspaceChats } from './workspace-chats';

/** Where a task stands, what comes next, and the chats about it. */
export function WorkspaceScreen() {
  const { id } = useParams<{ id: string }>();
  // The key makes another id mount a new Shown, so an open menu, the scroll state or rows loaded
  // for one workspace don't carry over to the next.
  return <Shown key={id} id={id} />;
}

function Shown({ id }: { id: string }) {
  const { workspace, rows, failure, load } = useWorkspace(id);
  // A row that isn't whole can still give the header its title, while the content and the menu
  // wait for the rest. As detail is tested before failure below, a failed reload leaves a whole
  // workspace on the screen.
  const detail = workspace && isWhole(workspace) ? workspace : null;
  const [menuOpen, setMenuOpen] = useState(false);
  const { scrolled, scrollProps } = useScrolled();
  return (
    <View style={{ flex: 1 }}>
      <ScreenHeader
        title={workspace ? verbatim(wsTitle(workspace)) : 'Workspace'}
        largeTitle={detail !== null}
        scrolled={scrolled}
        fallback="/sessions"
        right={
          detail ? (
            <IconButton
              icon="ellipsis-horizontal"
              label="Workspace options"
              color={colors.text}
              active={menuOpen}
              onPress={() => setMenuOpen(true)}
            />
          ) : null
        }
      />
      {detail ? (
        <>
          <Content detail={detail} rows={rows} scrollProps={scrollProps} load={load} />
          <WorkspaceMenu workspace={detail} open={menuOpen} onClose={() => setMenuOpen(false)} />
        </>
      ) : failure ? (
        <NotLoaded title="Couldn't load this workspace" body={failure} onRetry={() => void load()} />
      ) : (
        <LoadingWorkspace />
      )}
    </View>
  );
}

interface ContentProps {
  detail: WorkspaceDetail;
  rows: SessionRow[];
  /**
   * Derived from the hook, so Content takes just what useScrolled gives.
   */
  scrollProps: ReturnType<typeof useScrolled>['scrollProps'];
  load: () => Promise<void>;
}

function Content({ detail, rows, scrollProps, load }: ContentProps) {
  const sessions = useStore((state) => state.sessions);
  const isDeleted = useIsDeleted();
  const chats = useMemo(() => {
    // The store's row wins where both have a chat, and a loaded row is added only if the store
    // lacks its id. With a and b in the store and b and c loaded, the result is a, b, c. A chat
    // let in twice would give the list two items with the same key.
    const older = rows.filter(({ id }) => !findSession(sessions, id));
    // Deleted chats are taken out after the merge, because the workspace's log can name one as
    // well as the rows can. Filtering only the rows would leave the logged one in the list.
    return workspaceChats(detail, [...sessions, ...older], clock.now()).filter(({ id }) => !isDeleted(id));
  }, [detail, sessions, rows, isDeleted]);
  // Both must be empty: a workspace with one counted chat and no log entry yet is no longer new,
  // and gets the goal prompt only while goal text is still kept for it.
  const isNew = detail.log.length === 0 && detail.sessionCount === 0;
  // It stays with whoever is still writing.
  const hasGoalText = useWrittenKeys(goalKey(detail.id)).length > 0;
  // Either number can be ahead. A chat just started may be listed before it is counted, and the
  // list may not reach all that are counted: a count of 3 with 4 listed shows 4, a count of 250
  // with 200 listed shows 250.
  const count = Math.max(detail.sessionCount, chats.length);
  return (
    <FlatList
      {...scrollProps}
      data={chats}
      keyExtractor={(chat) => chat.id}
      renderItem={({ item, index }) => <ChatEntry chat={item} index={index} />}
      keyboardDismissMode="on-drag"
      refreshControl={<Refresh onRefresh={load} />}
      contentContainerStyle={styles.page}
      ListHeaderComponent={
        <>
          <WorkspaceHead workspace={detail} />
          {isNew || hasGoalText ? <GoalPrompt workspace={detail} /> : null}
          <Brief workspace={detail} />
          <NextSteps workspace={detail} />
          <SectionTitle>{verbatim(trn(count, 'one:{n} chat|other:{n} chats'))}</SectionTitle>
        </>
      }
      ListEmptyComponent={
        <Card>
          <Text style={[type.body, { color: colors.textDim }]}>
            No chats yet. Tap Continue to start the first one.
          </Text>
        </Card>
      }
    />
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: space(4), paddingBottom: space(16) },
});
