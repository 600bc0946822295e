/*
 * Picks what to show when the recent view has no rows: an offline note, placeholder rows, a
 * failure with a retry, or an invitation to start a chat. The order of the checks decides, because
 * several can hold at once.
 */
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Empty } from '#/design/surfaces/Empty';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { useStore } from '#/state/account/account-store';
import { refreshSessions } from '#/state/lifecycle/account-loads';

/** In place of the list while there are no chats, or while nobody knows. */
export function NoChats({ online }: { online: boolean }) {
  const failure = useStore((state) => state.failures.sessions);
  const isLoaded = useStore((state) => state.sessionsLoaded);
  // Holds placeholder rows until the refresh asked for on mount has ended, so that neither an old
  // failure nor "No chats yet" flashes up before a fresh answer.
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
  if (!asked || !(isLoaded || failure)) return <SkeletonRows n={6} />;
  // A failure comes before the empty state even when `isLoaded` is true.
  if (failure) {
    return (
      <NotLoaded
        title="Your chats couldn't be loaded"
        body={failure}
        onRetry={() => void refreshSessions()}
      />
    );
  }
  return (
    <Empty
      icon="chatbubbles-outline"
      title="No chats yet"
      body="Start one from Home or tap the pencil."
      action={<Button title="New chat" onPress={() => router.navigate('/session/new')} />}
    />
  );
}
