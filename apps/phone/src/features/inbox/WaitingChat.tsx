/*
 * Shows a waiting chat as an inbox card with its title, a preview if there is one, and a button
 * that opens it.
 */
import { router } from 'expo-router';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { chatPreview, chatTitle } from '#/i18n/chat-name';
import { useStore } from '#/state/account/account-store';
import { InboxCard } from './InboxCard';

/** A chat that goes on once the user has answered. It may be older than the list of chats. */
export function WaitingChat({ id, index }: { id: string; index: number }) {
  // Undefined when the loaded sessions don't include this id. The card still works: the title is
  // made from a null one, the preview is left out, and the button needs only the id.
  const chat = useStore(({ sessions }) => sessions.find((row) => row.id === id));
  const preview = chat ? chatPreview(chat) : '';
  return (
    <InboxCard
      index={index}
      icon="chatbubble-ellipses-outline"
      title={verbatim(chatTitle(chat ?? { title: null }))}
      titleLines={2}
      actions={[{ title: 'Open chat', onPress: () => router.navigate(`/session/${encodeURIComponent(id)}`) }]}
    >
      {preview ? (
        <Text numberOfLines={2} style={type.body}>
          {verbatim(preview)}
        </Text>
      ) : null}
    </InboxCard>
  );
}
