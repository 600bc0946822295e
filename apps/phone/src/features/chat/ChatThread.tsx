import type { Turn, TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { router } from 'expo-router';
import { type Ref, useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { Ruvo } from '#/design/brand/Ruvo';
import { Button } from '#/design/buttons/Button';
import { Empty } from '#/design/surfaces/Empty';
import { TITLE_MAX_SCALE } from '#/design/text/font-caps';
import { Text } from '#/design/text/Text';
import { space, type } from '#/design/theme';
import { LiveCardsProvider } from '#/features/live-cards/thread/LiveCardsProvider';
import { Thread, type ThreadHandle } from '#/features/thread/list/Thread';
import { TurnView } from '#/features/thread/TurnView';
import { ChatSkeleton } from './ChatSkeleton';
import { buildContinue, setPendingContinue } from './continue-chat';
import type { useChat } from './useChat';
import { useSteady } from './useSteady';

type Chat = ReturnType<typeof useChat>;

interface ChatThreadProps {
  chat: Chat;
  title: string | null | undefined;
  /** Something is sent whose answer will come at the end. */
  onSend: () => void;
  ref: Ref<ThreadHandle>;
}

/** The chat's turns, and what can be done with them. */
export function ChatThread({ chat, title, onSend, ref }: ChatThreadProps) {
  const { turns, sessionId, streaming, loading, loadError } = chat;
  const { retryQueued, discardQueued, editQueued } = chat;
  const lastId = turns.at(-1)?.id;
  const answer = useSteady(({ id }: Turn, approval: TurnApproval, choice: ApprovalChoice) => {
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
  const continueNew = useSteady((turnId: string) => {
    setPendingContinue(buildContinue(turns, turnId, title));
    router.push('/session/new');
  });
  const branch = useSteady(async ({ id }: Turn) => {
    const session = await chat.branchFrom(id);
    if (session) router.push(`/session/${session.id}`);
  });
  const send = useSteady((text: string) => void chat.send(text));
  const onBranch = sessionId ? branch : undefined;
  const render = useCallback(
    (turn: Turn) => (
      <TurnView
        t={turn}
        last={turn.id === lastId}
        onAnswer={answer}
        onRetry={retry}
        onContinue={resume}
        onContinueNew={continueNew}
        onRetryQueued={retryQueued}
        onDiscardQueued={discardQueued}
        onEditQueued={editQueued}
        onBranch={onBranch}
      />
    ),
    [lastId, answer, retry, resume, continueNew, retryQueued, discardQueued, editQueued, onBranch],
  );
  const empty = loading ? <ChatSkeleton /> : loadError ? <LoadError chat={chat} /> : <Beginning />;
  return (
    <LiveCardsProvider turns={turns} streaming={streaming} send={send}>
      <Thread ref={ref} turns={turns} render={render} empty={empty} sessionId={sessionId} />
    </LiveCardsProvider>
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
    body={online ? (loadError ?? '') : "You're offline. Reconnect and try again."}
    action={<Button kind="secondary" title="Retry" hint="Loads this chat again" onPress={reload} />}
  />
);

const styles = StyleSheet.create({
  beginning: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: space(4), gap: space(3) },
  invitation: { ...type.title3, textAlign: 'center' },
});
