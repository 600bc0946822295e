// The account's chats, plain and whole, until the home screen takes this place.

import { listTime, type SessionRow } from '@ruvo/client/session-rows';
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { Button } from '#/design/Button';
import { Empty } from '#/design/Empty';
import { PageTitle } from '#/design/PageTitle';
import { Press } from '#/design/Press';
import { Refresh } from '#/design/Refresh';
import { RowTexts } from '#/design/RowTexts';
import { SkeletonRows } from '#/design/SkeletonRows';
import { speak } from '#/design/speak';
import { TabHeader } from '#/design/TabHeader';
import { Text } from '#/design/Text';
import { height, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useScrolled } from '#/design/useScrolled';
import { verbatim } from '#/design/verbatim';
import { agoSpoken, relTime } from '#/i18n/ages';
import { chatName, chatPreview } from '#/i18n/chat-name';
import { refreshAll, refreshSessions } from '#/state/account-loads';
import { useStore } from '#/state/account-store';
import { useOnline } from '#/state/online';

export function Home() {
  const chats = useStore((state) => state.sessions);
  const online = useOnline();
  const { scrolled, scrollProps } = useScrolled();
  const lead = online || chats.length === 0 ? undefined : "You're offline. This is how your chats were last.";
  return (
    <View style={{ flex: 1 }}>
      <TabHeader title="Chats" scrolled={scrolled} />
      <FlatList
        {...scrollProps}
        data={chats}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <Chat row={item} />}
        refreshControl={<Refresh onRefresh={refreshAll} />}
        contentContainerStyle={styles.list}
        ListHeaderComponent={<PageTitle title="Chats" lead={lead} />}
        ListEmptyComponent={<NoChats online={online} />}
      />
    </View>
  );
}

function Chat({ row }: { row: SessionRow }) {
  const name = verbatim(chatName(row));
  const preview = verbatim(row.title ? chatPreview(row) : '');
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
  const failure = useStore((state) => state.lastError);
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
      <Empty icon="alert-circle-outline" title="Your chats couldn't be loaded" body={verbatim(failure)} />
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
    },
  }),
);
