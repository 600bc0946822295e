/*
 * Draws a chat's turns through Thread and ties each turn's buttons to what the chat can do. The
 * turns come in with the chat, page looks are selected from the open chat's view, and payments and
 * message origins are worked out beside them and looked up by turn id in one render callback.
 * Handlers whose answer comes at the end call onSend before they start the work. Branching and
 * continuing elsewhere share one guard, so that one such trip runs at a time. With nothing to
 * list, Thread gets a skeleton, a load error or the empty chat.
 */
import { looksBefore } from '@ruvo/client/transcript/page-looks';
import type { Turn, TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { router, useNavigation } from 'expo-router';
import { type Ref, useCallback, useRef } from 'react';
import { Button } from '#/design/buttons/Button';
import { Empty } from '#/design/surfaces/Empty';
import { Thread, type ThreadHandle } from '#/features/thread/list/Thread';
import { waitingQuestions } from '#/features/thread/list/waiting-cards';
import { TurnView } from '#/features/thread/TurnView';
import { setFirstMessage } from '#/state/chats/first-message';
import { useSelected } from '#/state/useSelected';
import { AroundTurns } from './AroundTurns';
import { ChatSkeleton } from './ChatSkeleton';
import { chatSlots, type OpenChat } from './chat-slots';
import { buildContinue } from './continue-chat';
import { useMessageOrigins } from './controls/computers/useMessageOrigins';
import { EmptyChat } from './empty/EmptyChat';
import type { ChatState } from './engine/chat-state';
import { requestOf } from './engine/send';
import type { useChat } from './useChat';
import { useSteady } from './useSteady';

type Chat = ReturnType<typeof useChat>;

/**
 * The title is used only for the text that carries this chat over into a new one, and the ref goes
 * straight on to Thread, so that the owner can scroll it.
 */
interface ChatThreadProps {
  chat: Chat;
  openChat: OpenChat;
  title: string | null | undefined;
  /** Something is sent whose answer will come at the end. */
  onSend: () => void;
  onEdit: (turn: Turn) => void;
  /** Puts a text into the field that nobody has written. */
  onPropose: (text: string, wantsFiles: boolean) => void;
  ref: Ref<ThreadHandle>;
}

/**
 * Kept outside the component, so that useSelected gets the same function with every render.
 */
const pagesIn = ({ turns }: ChatState) => looksBefore(turns);

/** The chat's turns, and what can be done with them. */
export function ChatThread({ chat, openChat, title, onSend, onEdit, onPropose, ref }: ChatThreadProps) {
  const { turns, sessionId, streaming, loading, loadError } = chat;
  const origins = useMessageOrigins(turns);
  const looks = useSelected(openChat.view, pagesIn);
  const payments = chatSlots.usePayments(openChat, turns);
  const { retryQueued, discardQueued, editQueued } = chat;
  // Undefined while there are no turns, and then no turn counts as the last.
  const lastId = turns.at(-1)?.id;
  // Without a request among the turns there is nothing to send again, so no turn is given a retry.
  const hasRequest = requestOf(turns) !== undefined;
  // The questions are counted before the choice goes out. With two waiting, a press on the first
  // leaves the list where it is; with one left, the list goes to its end.
  const answer = useSteady(({ id }: Turn, approval: TurnApproval, choice: ApprovalChoice) => {
    // Another one would move away from under their finger.
    if (waitingQuestions(turns).length === 1) onSend();
    void chat.answer(id, approval, choice);
  });
  const retry = useSteady(() => {
    onSend();
    chat.retry();
  });
  const resume = useSteady(() => {
    onSend();
    void chat.resume();
  });
  const navigation = useNavigation();
  // A ref, not state: a second press can come before the next render and must already find it set.
  const isGoing = useRef(false);
  /** Opens the chat that is made from this one, unless its user has gone on meanwhile. */
  const goTo = async <T,>(made: () => Promise<T | null>, open: (chat: T) => void) => {
    // Whoever presses twice wants one.
    if (isGoing.current) return;
    isGoing.current = true;
    const next = await made();
    isGoing.current = false;
    // The wait can be long enough to leave the screen. Without the check for focus, the new chat
    // would open over whatever the user has gone to.
    if (next && navigation.isFocused()) open(next);
  };
  // The first message is stored before navigating, because the new chat's screen takes it as soon
  // as it is mounted. When nothing can be built to carry over, a plain new chat opens instead.
  const continueNew = useSteady((turnId: string) => {
    const first = buildContinue(turns, turnId, title);
    if (!first) return router.navigate('/session/new');
    void goTo(
      () => chat.continueWith(first),
      (message) => {
        setFirstMessage(message);
        router.navigate('/session/new');
      },
    );
  });
  const branch = useSteady(({ id }: Turn) => {
    const made = () => chat.branchFrom(id);
    return goTo(made, (session) => router.navigate(`/session/${session.id}`));
  });
  // A chat without a session has nothing to branch from yet, so its turns get no such action.
  const onBranch = sessionId ? branch : undefined;
  const edit = useSteady(onEdit);
  // Editing replaces later messages, so it is withheld while an answer is still streaming. The
  // change to undefined and back is also what makes the render callback a new one.
  const onEditMessage = sessionId && !streaming ? edit : undefined;
  const openBrowser = useSteady((stepId: string) => chatSlots.openBrowser?.(openChat, stepId));
  // Undefined where the slot isn't filled, so that a turn can tell that there is no browser to
  // open. The wrapper alone would be there either way.
  const onOpenBrowser = chatSlots.openBrowser && openBrowser;
  // Made anew only when something in the list changes. A value used in here but left out of it
  // would stay as it was in turns already drawn.
  const render = useCallback(
    (turn: Turn) => (
      <TurnView
        t={turn}
        last={turn.id === lastId}
        onAnswer={answer}
        onRetry={hasRequest ? retry : undefined}
        onContinue={resume}
        onContinueNew={continueNew}
        onRetryQueued={retryQueued}
        onDiscardQueued={discardQueued}
        onEditQueued={editQueued}
        onEditMessage={onEditMessage}
        onBranch={onBranch}
        from={origins.get(turn.id)}
        payments={payments.byTurn.get(turn.id)}
        look={looks.get(turn.id)}
        onOpenBrowser={onOpenBrowser}
      />
    ),
    [
      lastId,
      hasRequest,
      answer,
      retry,
      resume,
      continueNew,
      retryQueued,
      discardQueued,
      editQueued,
      onEditMessage,
      onBranch,
      origins,
      payments.byTurn,
      looks,
      onOpenBrowser,
    ],
  );
  // Loading comes first, so an error from before isn't shown beside a load that is under way.
  const empty = loading ? (
    <ChatSkeleton />
  ) : loadError ? (
    <LoadError chat={chat} />
  ) : (
    <EmptyChat isNew={!sessionId} onSend={openChat.send} onDraft={onPropose} />
  );
  return (
    <AroundTurns chat={chat} openChat={openChat} onStudySet={chat.aboutSet}>
      <Thread ref={ref} turns={turns} render={render} footer={payments.others} empty={empty} />
    </AroundTurns>
  );
}

/**
 * Offline, the signal is named as the cause and the stored error is left out. Retry can be pressed
 * either way.
 */
const LoadError = ({ chat: { online, loadError, reload } }: { chat: Chat }) => (
  <Empty
    icon={online ? 'alert-circle-outline' : 'cloud-offline-outline'}
    title="Couldn't load this chat"
    body={online ? (loadError ?? '') : "You're offline. Reconnect and try again."}
    action={<Button kind="secondary" title="Retry" hint="Loads this chat again" onPress={reload} />}
  />
);
