import { usedNodeOf } from '@ruvo/client/chats/session-rows';
import type { Turn } from '@ruvo/client/transcript/turns';
import { useNavigation } from 'expo-router';
import { useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { colors } from '#/design/theme';
import { themed } from '#/design/themed';
import { useParams } from '#/features/shared/useParams';
import { announceAnswer } from '#/features/thread/answer/announce-answer';
import type { ThreadHandle } from '#/features/thread/list/Thread';
import { takeFirstMessage } from '#/state/chats/first-message';
import { useChatRow } from '#/state/chats/useChatRow';
import type { StoredFile } from '#/state/outbox/outbox-rules';
import { setPrefill } from '#/state/outbox/prefill';
import { cleanAsk } from './ask-links';
import { ChatFoot } from './ChatFoot';
import { ChatHeader } from './ChatHeader';
import { ChatNews } from './ChatNews';
import { ChatThread } from './ChatThread';
import { chatSlots, type OpenChat, type StudyPlace } from './chat-slots';
import type { ComposerHandle } from './composer/Composer';
import { DeviceSheet } from './controls/computers/DeviceSheet';
import { useSessionDevices } from './controls/computers/useSessionDevices';
import { isNewChat } from './engine/chat-engine';
import { useChat } from './useChat';
import { useEditing } from './useEditing';
import { useLeaveDeleted } from './useLeaveDeleted';
import { useOpenSession } from './useOpenSession';
import { useSteady } from './useSteady';

type Address = { id: string; prompt?: string };

/** The router keeps the screen when only the place changes: a new chat about something else is another one. */
export function ChatScreen() {
  const { setId, classId, assignmentId, mode } = useParams<StudyPlace>();
  const place = { setId, classId, assignmentId, mode };
  return <Chat key={JSON.stringify(place)} place={place} />;
}

/** A chat: what was said, and the composer. */
function Chat({ place }: { place: StudyPlace }) {
  const { id, prompt } = useParams<Address>();
  const routeId = id === 'new' ? null : id;
  const isNew = !routeId || isNewChat(routeId);
  const inFront = useScreenFocused();
  const chat = useChat(routeId, {
    place,
    onDone: (turn) => inFront && announceAnswer(turn),
  });
  const { sessionId, address, streaming, view } = chat;
  const row = useChatRow(sessionId);
  useOpenSession(sessionId);
  useLeaveDeleted(sessionId);
  const devices = useSessionDevices(sessionId, row);
  const [choosingDevice, setChoosingDevice] = useState(false);
  const chooseDevice = useCallback(() => setChoosingDevice(true), []);

  const thread = useRef<ThreadHandle>(null);
  const composer = useRef<ComposerHandle>(null);
  // Only then has the composer shrunk, and the end come to rest.
  const toEnd = useCallback(() => void setTimeout(() => thread.current?.toEnd(false), 30), []);
  const editing = useEditing(address ?? chat.unsentIn);

  const send = useSteady((text: string, files?: StoredFile[]) => {
    toEnd();
    return chat.send(text, files, study.metadata);
  });
  const openChat: OpenChat = useMemo(() => ({ view, send: (text) => void send(text) }), [view, send]);
  const study = chatSlots.useStudy(openChat);
  /** The composer alone may replace the message that is being edited: a card's press would take back the chat. */
  const submit = useSteady((text: string, files: StoredFile[]) => {
    const turnId = editing.end(chat.turns);
    if (!turnId || streaming) return send(text, files);
    toEnd();
    return chat.editMessage(turnId, text, files);
  });

  const navigation = useNavigation<{ setParams: (params: Partial<Address>) => void }>();
  // Built or opened anew, the screen shows the same chat again.
  useEffect(() => {
    if (address && address !== routeId) navigation.setParams({ id: address });
  }, [address, routeId, navigation]);

  const begin = useEffectEvent(() => {
    if (routeId) return;
    const first = takeFirstMessage();
    if (first) chat.begin(first);
    // Anybody can make a link: what it asks waits for the person to send it.
    const question = cleanAsk(prompt);
    if (question) setPrefill(chat.unsentIn, { text: question, files: [] });
    // A screen that is built anew must not ask again. The address doesn't follow before the first picture.
    if (prompt) setTimeout(() => navigation.setParams({ prompt: undefined }));
  });
  useEffect(() => begin(), []);

  const { turns, ...others } = chat;
  return (
    <View style={styles.screen}>
      <ChatHeader
        chat={openChat}
        row={row}
        isNew={isNew}
        isEmpty={isNew && turns.length === 0}
        devices={devices}
        usedNode={useUsedNode(turns)}
        choosing={choosingDevice}
        onChooseDevice={chooseDevice}
      />
      <ChatNews chat={openChat} />
      <ChatThread
        ref={thread}
        chat={chat}
        openChat={openChat}
        title={row?.title}
        onSend={toEnd}
        onEdit={(turn) => void editing.begin(turn, chat.turns).then(() => composer.current?.focus())}
        onPropose={(text, wantsFiles) => composer.current?.propose(text, wantsFiles)}
      />
      {/* While an answer grows, nothing but the thread is drawn again. */}
      <ChatFoot
        {...others}
        ref={composer}
        openChat={openChat}
        hasTurns={turns.length > 0}
        autoFocus={!routeId}
        draftKey={editing.key}
        isEditing={editing.isEditing}
        onCancelEditing={useSteady(editing.giveUp)}
        onSend={submit}
        steerNow={useSteady((id) => chat.steerNow(id).then(toEnd))}
        removedDevice={devices.removed}
        onChooseDevice={chooseDevice}
        study={study.bar}
      />
      <DeviceSheet open={choosingDevice} onClose={() => setChoosingDevice(false)} api={devices} />
    </View>
  );
}

/** Only steps can tell, and those of the last turn alone still change. */
function useUsedNode(turns: Turn[]): string | null {
  const steps = turns.at(-1)?.steps;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the turns are new ones with every word of an answer.
  return useMemo(() => usedNodeOf(turns), [turns.length, steps]);
}

const styles = themed(() => StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.paper } }));
