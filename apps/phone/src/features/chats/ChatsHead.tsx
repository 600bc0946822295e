/*
 * Draws what stands above the chats: the title, a line about waiting messages, the search field
 * and, outside a search, the choice of view. It keeps no state of its own; the text and the view
 * come in as props and changes go back through callbacks. `Waiting` reads the outbox and the
 * connection itself, so the screen passes nothing for it.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { SearchField } from '#/design/fields/SearchField';
import { Segmented } from '#/design/fields/Segmented';
import { PageTitle } from '#/design/headers/PageTitle';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { trn } from '#/i18n/lookup';
import { useOnline } from '#/state/connection/online';
import { useOnTheirWayCount } from '#/state/outbox/outbox';
import type { ChatView } from './list-items';

interface ChatsHeadProps {
  query: string;
  onQuery: (query: string) => void;
  /**
   * Comes from the deferred query in `Sessions`, so it can trail `query` by a moment while
   * somebody types.
   */
  isSearch: boolean;
  view: ChatView;
  onView: (view: ChatView) => void;
  onNewWorkspace: () => void;
}

const VIEWS = [
  { value: 'recent', label: 'Recent' },
  { value: 'workspaces', label: 'Workspaces' },
] as const;

/** The top of the chats tab's list. */
export const ChatsHead = ({ query, onQuery, isSearch, view, onView, onNewWorkspace }: ChatsHeadProps) => (
  <View style={styles.head}>
    <View>
      <PageTitle title="Chats" />
      <Waiting />
    </View>
    <SearchField value={query} onChangeText={onQuery} placeholder="Search chats" />
    {isSearch ? null : <Segmented label="Show" value={view} options={VIEWS} onChange={onView} />}
    {view === 'workspaces' && !isSearch ? (
      <Button
        kind="secondary"
        size="md"
        icon="add"
        title="New workspace"
        style={{ alignSelf: 'flex-start' }}
        onPress={onNewWorkspace}
      />
    ) : null}
  </View>
);

/** What has been written and will be sent by itself. */
function Waiting() {
  // Waiting messages come before the offline line. With 2 waiting and no connection it says "2
  // messages will send when you're back online"; with 0 it says "You're offline…", and online with
  // 0 it says nothing. `Live` stays mounted even then.
  const count = useOnTheirWayCount();
  const online = useOnline();
  const forms = online
    ? 'one:Sending {n} waiting message…|other:Sending {n} waiting messages…'
    : "one:{n} message will send when you're back online|other:{n} messages will send when you're back online";
  const offline = online ? null : "You're offline. New messages show up when you're connected again.";
  return (
    <Live>
      {count > 0 ? (
        <Text style={[type.small, { color: colors.warnText }]}>{verbatim(trn(count, forms))}</Text>
      ) : offline ? (
        <Text style={type.small}>{offline}</Text>
      ) : null}
    </Live>
  );
}

const styles = StyleSheet.create({ head: { gap: space(3) } });
