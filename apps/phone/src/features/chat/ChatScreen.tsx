// The open chat in its plainest form, until the thread and the composer take their places.

import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';
import { FlatList, Platform, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Ruvo } from '#/design/brand/Ruvo';
import { Button } from '#/design/buttons/Button';
import { IconButton } from '#/design/buttons/IconButton';
import { useKeyboardInset } from '#/design/fields/keyboard';
import { TextInput, type TextInputHandle } from '#/design/fields/TextInput';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { Empty } from '#/design/surfaces/Empty';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { chatName } from '#/i18n/chat-name';
import { useStore } from '#/state/account/account-store';
import { findSession } from '#/state/chats/chat-list';
import { ChatSkeleton } from './ChatSkeleton';
import { buildContinue, setPendingContinue, takePendingContinue } from './continue-chat';
import { isNewChat } from './engine/chat-engine';
import { OfflineBar } from './OfflineBar';
import { PlainTurn } from './PlainTurn';
import { SteerQueue } from './SteerQueue';
import { useChat } from './useChat';
import { useDraft } from './useDraft';
import { useFollowEnd } from './useFollowEnd';
import { useLeaveDeleted } from './useLeaveDeleted';

type Chat = ReturnType<typeof useChat>;

export function ChatScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const routeId = id === 'new' ? null : id;
  const isNew = !routeId || isNewChat(routeId);
  const chat = useChat(routeId);
  const { sessionId, address, queued, streaming, error } = chat;
  const row = useStore(({ sessions }) => findSession(sessions, sessionId ?? ''));
  useLeaveDeleted(sessionId);
  const end = useFollowEnd();
  const { bottom } = useSafeAreaInsets();
  const covered = useKeyboardInset();
  const aboveKeyboard = useAnimatedStyle(() => ({ paddingBottom: Math.max(covered.value, bottom) }));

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

  const continueNew = (turnId: string) => {
    setPendingContinue(buildContinue(chat.turns, turnId, row?.title));
    router.push('/session/new');
  };

  return (
    <Animated.View style={[styles.screen, { backgroundColor: colors.bg }, aboveKeyboard]}>
      <ScreenHeader title={row ? verbatim(chatName(row)) : isNew ? 'New chat' : 'Chat'} fallback="/" />
      <Turns chat={chat} end={end} onContinueNew={continueNew} />
      <View style={styles.bottom}>
        {error ? (
          <Text aria-live="polite" style={styles.error}>
            {error}
          </Text>
        ) : null}
        {/* Behind a message that failed, all others wait for its writer. */}
        <OfflineBar online={chat.online} waiting={queued[0]?.state === 'failed' ? 0 : queued.length} />
        <SteerQueue
          items={chat.steers.filter(({ state }) => state !== 'delivered')}
          streaming={streaming}
          editing={chat.editingSteer}
          onEdit={chat.editSteer}
          onSave={chat.saveSteer}
          onCancelEdit={chat.cancelEditSteer}
          onRemove={chat.removeSteer}
          onSendNow={chat.steerNow}
        />
        <Composer chat={chat} autoFocus={!routeId} onSend={end.goToEnd} />
      </View>
    </Animated.View>
  );
}

interface TurnsProps {
  chat: Chat;
  end: ReturnType<typeof useFollowEnd>;
  onContinueNew: (turnId: string) => void;
}

function Turns({ chat, end, onContinueNew }: TurnsProps) {
  const { turns, loading, loadError } = chat;
  if (turns.length === 0) {
    return (
      <View style={styles.turns}>
        {loading ? <ChatSkeleton /> : loadError ? <LoadError chat={chat} /> : <Beginning />}
      </View>
    );
  }
  return (
    <FlatList
      {...end.scrollProps}
      ref={end.list}
      data={turns}
      keyExtractor={({ id }) => id}
      // In one go: its end is what people come for.
      initialNumToRender={turns.length}
      renderItem={({ item, index }) => (
        <PlainTurn
          turn={item}
          isLast={index === turns.length - 1}
          onRetry={chat.retry}
          onResume={chat.resume}
          onContinueNew={onContinueNew}
          onRetryQueued={chat.retryQueued}
          onDiscardQueued={chat.discardQueued}
          onAnswer={chat.answer}
        />
      )}
      keyboardDismissMode="interactive"
      contentContainerStyle={styles.turnsContent}
      style={styles.turns}
    />
  );
}

const Beginning = () => (
  <View style={styles.beginning}>
    <Ruvo pose="wave" size={96} float />
    <Text role="heading" aria-level={2} maxFontSizeMultiplier={TITLE_MAX_SCALE} style={styles.invitation}>
      What should Ruvo do?
    </Text>
  </View>
);

const LoadError = ({ chat: { online, loadError, reload } }: { chat: Chat }) => (
  <Empty
    icon={online ? 'alert-circle-outline' : 'cloud-offline-outline'}
    title="Couldn't load this chat"
    body={online ? verbatim(loadError ?? '') : "You're offline. Reconnect and try again."}
    action={<Button kind="secondary" title="Retry" hint="Loads this chat again" onPress={reload} />}
  />
);

interface ComposerProps {
  chat: Chat;
  autoFocus: boolean;
  onSend: () => void;
}

function Composer({ chat, autoFocus, onSend }: ComposerProps) {
  const { text, write, clear } = useDraft(chat.sessionId);
  const field = useRef<TextInputHandle>(null);
  const send = () => {
    // The button is out of reach now, and would take along who moves by keyboard.
    if (Platform.OS === 'web') field.current?.focus();
    onSend();
    clear(chat.send(text));
  };
  return (
    <View style={styles.composer}>
      <TextInput
        ref={field}
        autoFocus={autoFocus}
        multiline
        aria-label="Message"
        placeholder={chat.loading || chat.turns.length > 0 ? 'Reply to Ruvo' : 'Ask Ruvo anything'}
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
    screen: { flex: 1 },
    turns: { flex: 1 },
    turnsContent: { padding: space(4) },
    beginning: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space(4), gap: space(3) },
    invitation: { ...type.title3, textAlign: 'center' },
    bottom: { gap: space(2), paddingHorizontal: space(3), paddingBottom: space(3) },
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
