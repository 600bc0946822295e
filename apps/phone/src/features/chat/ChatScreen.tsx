// The open chat, with a plain composer until the real one takes its place.

import type { SessionRow } from '@ruvo/client/chats/session-rows';
import { useLocalSearchParams, useNavigation } from 'expo-router';
import { memo, useCallback, useEffect, useEffectEvent, useRef } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { IconButton } from '#/design/buttons/IconButton';
import { useLiftedByKeyboard } from '#/design/fields/above-keyboard';
import { TextInput, type TextInputHandle } from '#/design/fields/TextInput';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { announceAnswer } from '#/features/thread/answer/announce-answer';
import type { ThreadHandle } from '#/features/thread/list/Thread';
import { chatName } from '#/i18n/chat-name';
import { useStore } from '#/state/account/account-store';
import { findSession } from '#/state/chats/chat-list';
import { ChatThread } from './ChatThread';
import { takePendingContinue } from './continue-chat';
import { isNewChat } from './engine/chat-engine';
import { OfflineBar } from './OfflineBar';
import { SteerQueue } from './SteerQueue';
import { useChat } from './useChat';
import { useDraft } from './useDraft';
import { useLeaveDeleted } from './useLeaveDeleted';
import { useOpenSession } from './useOpenSession';

type Chat = ReturnType<typeof useChat>;

export function ChatScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const routeId = id === 'new' ? null : id;
  const isNew = !routeId || isNewChat(routeId);
  const inFront = useScreenFocused();
  const chat = useChat(routeId, { onDone: (turn) => inFront && announceAnswer(turn) });
  const { sessionId, address } = chat;
  const row = useStore(({ sessions }) => findSession(sessions, sessionId ?? ''));
  useOpenSession(sessionId);
  useLeaveDeleted(sessionId);
  const thread = useRef<ThreadHandle>(null);

  const navigation = useNavigation<{ setParams: (params: { id: string }) => void }>();
  // Built or opened anew, the screen shows the same chat again.
  useEffect(() => {
    if (address && address !== routeId) navigation.setParams({ id: address });
  }, [address, routeId, navigation]);

  const begin = useEffectEvent(() => {
    const continuation = routeId ? null : takePendingContinue();
    if (continuation) chat.sendContinued(continuation.text, continuation.title);
  });
  useEffect(() => begin(), []);

  const { turns, ...others } = chat;
  const toEnd = useCallback(() => thread.current?.toEnd(false), []);
  return (
    <View style={styles.screen}>
      <Header row={row} isNew={isNew} />
      <ChatThread ref={thread} chat={chat} title={row?.title} onSend={toEnd} />
      <Foot {...others} hasTurns={turns.length > 0} autoFocus={!routeId} onSend={toEnd} />
    </View>
  );
}

// While an answer grows, nothing but the thread is drawn again.

interface HeaderProps {
  row: SessionRow | undefined;
  isNew: boolean;
}

const Header = memo(({ row, isNew }: HeaderProps) => (
  <ScreenHeader title={row ? verbatim(chatName(row)) : isNew ? 'New chat' : 'Chat'} fallback="/" />
));

interface FootProps extends Omit<Chat, 'turns'> {
  hasTurns: boolean;
  autoFocus: boolean;
  onSend: () => void;
}

const Foot = memo((props: FootProps) => {
  const { error, online, queued, steers, streaming, editingSteer } = props;
  const { bottom } = useSafeAreaInsets();
  return (
    <Animated.View style={[styles.bottom, { paddingBottom: bottom + space(3) }, useLiftedByKeyboard()]}>
      <Live style={!error && { position: 'absolute' }}>
        {error ? <Text style={styles.error}>{error}</Text> : null}
      </Live>
      {/* Behind a message that failed, all others wait for its writer. */}
      <OfflineBar online={online} waiting={queued[0]?.state === 'failed' ? 0 : queued.length} />
      <SteerQueue
        items={steers.filter(({ state }) => state !== 'delivered')}
        streaming={streaming}
        editing={editingSteer}
        onEdit={props.editSteer}
        onSave={props.saveSteer}
        onCancelEdit={props.cancelEditSteer}
        onRemove={props.removeSteer}
        onSendNow={props.steerNow}
      />
      <Composer {...props} />
    </Animated.View>
  );
});

function Composer({ sessionId, loading, hasTurns, autoFocus, onSend, ...chat }: FootProps) {
  const { text, write, clear } = useDraft(sessionId);
  const field = useRef<TextInputHandle>(null);
  const send = () => {
    // The button is out of reach now, and would take along who moves by keyboard.
    if (Platform.OS === 'web') field.current?.focus();
    onSend();
    clear(() => chat.send(text));
  };
  return (
    <View style={styles.composer}>
      <TextInput
        ref={field}
        autoFocus={autoFocus}
        multiline
        aria-label="Message"
        placeholder={loading || hasTurns ? 'Reply to Ruvo' : 'Ask Ruvo anything'}
        placeholderTextColor={colors.placeholder}
        value={text}
        onChangeText={write}
        style={styles.field}
      />
      {chat.streaming ? (
        <IconButton
          label="Stop"
          icon="stop"
          iconSize={16}
          bg={colors.hover}
          color={colors.text}
          disabled={chat.stopping}
          onPress={chat.stop}
        />
      ) : null}
      <IconButton
        label="Send"
        glyph="up"
        bg={colors.fill}
        color={colors.fillFg}
        disabled={text.trim() === ''}
        onPress={send}
      />
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: colors.bg },
    bottom: { gap: space(2), paddingHorizontal: space(3), backgroundColor: colors.bg },
    error: { ...type.small, color: colors.dangerText },
    composer: {
      flexDirection: 'row',
      alignItems: 'flex-end',
      gap: space(2),
      padding: space(1),
      paddingStart: space(4),
      borderRadius: radius.composer,
      backgroundColor: colors.hover,
    },
    field: {
      flex: 1,
      minHeight: height.md,
      paddingVertical: 7,
      fontSize: size.input,
      lineHeight: 22,
      color: colors.text,
    },
  }),
);
