import { listTime, type SessionRow } from '@ruvo/client/chats/session-rows';
import { router } from 'expo-router';
import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Press } from '#/design/buttons/Press';
import { PageTitle } from '#/design/headers/PageTitle';
import { TabHeader } from '#/design/headers/TabHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { Refresh } from '#/design/status/Refresh';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Empty } from '#/design/surfaces/Empty';
import { RowTexts } from '#/design/surfaces/RowTexts';
import { FlatList } from '#/design/surfaces/scrolling';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { height, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { agoSpoken, relTime } from '#/i18n/ages';
import { chatName, chatPreview } from '#/i18n/chat-name';
import { useStore } from '#/state/account/account-store';
import { useUnsentChats } from '#/state/chats/unsent-chats';
import { useOnline } from '#/state/connection/online';
import { refreshAll, refreshSessions } from '#/state/lifecycle/account-loads';

export function Sessions() {
  const unsaved = useUnsentChats();
  const saved = useStore((state) => state.sessions);
  const chats = useMemo(() => [...unsaved, ...saved], [unsaved, saved]);
  const online = useOnline();
  const { scrolled, scrollProps } = useScrolled();
  const lead =
    online || chats.length === 0
      ? undefined
      : "You're offline. New messages show up when you're connected again.";
  return (
    <View style={{ flex: 1 }}>
      <TabHeader title="Chats" scrolled={scrolled} />
      <FlatList
        {...scrollProps}
        data={chats}
        keyExtractor={({ id }) => id}
        renderItem={({ item, index }) => <Chat row={item} unsaved={index < unsaved.length} />}
        refreshControl={<Refresh onRefresh={refreshAll} />}
        contentContainerStyle={styles.list}
        ListHeaderComponent={<PageTitle title="Chats" lead={lead} />}
        ListEmptyComponent={<NoChats online={online} />}
      />
    </View>
  );
}

function Chat({ row, unsaved }: { row: SessionRow; unsaved: boolean }) {
  const name = verbatim(chatName(row));
  const preview = unsaved ? 'Not sent yet' : verbatim(row.title ? chatPreview(row) : '');
  const time = listTime(row);
  return (
    <Press
      role="link"
      scale={0.99}
      accessibilityLabel={speak(name, preview, verbatim(agoSpoken(time)))}
      onPress={() => router.push(`/session/${row.id}`)}
      style={styles.chat}
    >
      <RowTexts title={name} subtitle={preview} lines={1} />
      <Text style={type.caption}>{verbatim(relTime(time))}</Text>
    </Press>
  );
}

function NoChats({ online }: { online: boolean }) {
  const failure = useStore((state) => state.failures.sessions);
  const [asked, setAsked] = useState(false);
  useEffect(() => {
    void refreshSessions().then(() => setAsked(true));
  }, []);

  if (!online) {
    return (
      <Empty
        icon="cloud-offline-outline"
        title="You're offline"
        body="Your chats show up here as soon as you're connected again."
      />
    );
  }
  if (!asked) return <SkeletonRows n={5} />;
  if (failure) {
    return (
      <Empty
        icon="alert-circle-outline"
        title="Your chats couldn't be loaded"
        body={failure}
        action={<Button kind="secondary" title="Try again" onPress={() => void refreshSessions()} />}
      />
    );
  }
  return (
    <Empty
      icon="chatbubbles-outline"
      title="No chats yet"
      body="Ask Ruvo anything, or hand over something that needs doing."
      action={<Button title="Start a chat" onPress={() => router.push('/session/new')} />}
    />
  );
}

const styles = themed(() =>
  StyleSheet.create({
    list: { paddingHorizontal: space(4), paddingBottom: space(16) },
    chat: {
      flexDirection: 'row',
      alignItems: 'baseline',
      gap: space(3),
      minHeight: height.row,
      paddingVertical: space(3),
      // Its text is in line with the title; what frames it needs room.
      paddingHorizontal: space(3),
      marginHorizontal: -space(3),
      borderRadius: radius.md,
    },
  }),
);
