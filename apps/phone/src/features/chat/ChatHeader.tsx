import { originOf, type SessionRow } from '@ruvo/client/chats/session-rows';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { HeaderTitle } from '#/design/headers/HeaderBar';
import { NewChatButton } from '#/design/headers/NewChatButton';
import { TabHeader } from '#/design/headers/TabHeader';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { chatName } from '#/i18n/chat-name';
import { chatSlots, type OpenChat } from './chat-slots';
import { DeviceChip } from './controls/computers/DeviceChip';
import type { SessionDevicesApi } from './controls/computers/useSessionDevices';
import { OriginBadge } from './origin/OriginBadge';

interface ChatHeaderProps {
  chat: OpenChat;
  row: SessionRow | undefined;
  isNew: boolean;
  /** Nobody has written in it yet. */
  isEmpty: boolean;
  devices: SessionDevicesApi;
  /** The computer that the assistant used in the chat. */
  usedNode: string | null;
  choosing: boolean;
  onChooseDevice: () => void;
}

/** The chat's name, and where it runs. */
export const ChatHeader = memo(({ chat, row, isNew, isEmpty, devices, ...props }: ChatHeaderProps) => {
  const { usedNode, choosing, onChooseDevice } = props;
  const { rows, attached, removed } = devices;
  const hasWorkspace = chatSlots.useHasWorkspace(row);
  // Who has computers sees in the chip whether the chat may use one. It may run on another.
  const isElsewhere = usedNode !== null || removed !== null || originOf(row)?.kind === 'node';
  const isTold = attached !== null || (rows.length > 0 && !isElsewhere);
  return (
    <TabHeader
      scrolled
      largeTitle={false}
      surface={colors.paper}
      titleNode={
        <View style={styles.titles}>
          <HeaderTitle>{row ? verbatim(chatName(row)) : isNew ? 'New chat' : 'Chat'}</HeaderTitle>
          {row ? (
            <View style={styles.places}>
              <OriginBadge
                compact
                session={row}
                usedNode={usedNode}
                liveOnly={isTold}
                removed={removed !== null}
              />
              <DeviceChip api={devices} open={choosing} short={hasWorkspace} onPress={onChooseDevice} />
              <chatSlots.Workspace chat={chat} />
            </View>
          ) : null}
        </View>
      }
      right={
        <>
          <chatSlots.BrowserButton chat={chat} />
          {isEmpty ? null : <NewChatButton />}
        </>
      }
    />
  );
});

const styles = StyleSheet.create({
  // As high before the chat has a place.
  titles: {
    maxWidth: '100%',
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    // The ring around a chosen chip needs it.
    gap: space(1),
  },
  places: { flexDirection: 'row', alignItems: 'center', maxWidth: '100%' },
});
