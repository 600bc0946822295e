/*
 * Lists the first sessions of the store as rows that open their chat, with a link to the full list
 * beside the title. It sorts nothing itself, so the store's order decides which ones are shown.
 * Without sessions it renders null, title and link included.
 */
import { clipText } from '@ruvo/protocol/values/clip-text';
import { router } from 'expo-router';
import { memo } from 'react';
import { View } from 'react-native';
import { goToPlace } from '#/design/headers/go-to-place';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { chatPreview } from '#/i18n/chat-name';
import { useStore } from '#/state/account/account-store';
import { PlaceLink } from './PlaceLink';

/**
 * An upper bound: two chats give two rows, ten give three.
 */
const SHOWN = 3;
/**
 * Bounds the preview text before it reaches the row, however long the last message was.
 */
const PREVIEW_MAX = 80;

/** The way back into what was talked about last. */
export const RecentChats = memo(() => {
  // Without props, memo leaves this as the one thing that makes the list render again.
  const sessions = useStore((state) => state.sessions);
  if (sessions.length === 0) return null;
  return (
    // The title brings its own distance.
    <View style={{ marginTop: -space(4) }}>
      <SectionTitle right={<PlaceLink title="All chats" onPress={() => goToPlace('/sessions')} />}>
        Recent chats
      </SectionTitle>
      <Card>
        {sessions.slice(0, SHOWN).map((row) => (
          <Row
            key={row.id}
            role="link"
            lines={1}
            glyph={row.source === 'voice' ? 'mic' : 'bubble'}
            title={row.title ? verbatim(row.title) : 'Untitled chat'}
            subtitle={verbatim(clipText(chatPreview(row), PREVIEW_MAX))}
            onPress={() => router.navigate(`/session/${row.id}`)}
          />
        ))}
      </Card>
    </View>
  );
});
