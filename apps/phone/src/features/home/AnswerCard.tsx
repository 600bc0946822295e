/*
 * Shows one turn of a chat as a card on the home screen, with its payments and a link to the whole
 * chat. The turn goes to AssistantTurn, whose answers, retries and continuations go back to the
 * chat. While this turn is read aloud, its text is passed on as SpokenText, which reports words
 * through onWord.
 */
import type { Turn, TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { useStore } from 'zustand';
import { fade } from '#/design/motion/entrances';
import { Card } from '#/design/surfaces/Card';
import { AroundTurns } from '#/features/chat/AroundTurns';
import { chatSlots, type OpenChat } from '#/features/chat/chat-slots';
import type { useChat } from '#/features/chat/useChat';
import { useSteady } from '#/features/chat/useSteady';
import { AssistantTurn } from '#/features/thread/answer/AssistantTurn';
import { PlaceLink } from './PlaceLink';
import type { ReadAloud } from './read-aloud';
import { type FollowWord, SpokenText } from './SpokenText';

export interface AnswerCardProps {
  chat: ReturnType<typeof useChat>;
  openChat: OpenChat;
  turn: Turn;
  aloud: ReadAloud;
  onWord: FollowWord;
}

/** The last answer, and what Ruvo did for it. */
export function AnswerCard({ chat, openChat, turn, aloud, onWord }: AnswerCardProps) {
  const { turns, sessionId } = chat;
  const payments = chatSlots.usePayments(openChat, turns);
  // Gives the text only while this very turn is read, and an empty string otherwise. Progress on
  // another turn therefore selects the same value again and doesn't render the card.
  const read = useStore(aloud.view, (reading) => (reading?.turnId === turn.id ? reading.text : ''));
  const answer = useSteady(({ id }: Turn, approval: TurnApproval, choice: ApprovalChoice) => {
    void chat.answer(id, approval, choice);
  });
  // The turn's id as key mounts a fresh AssistantTurn for the next answer, so no state of the last
  // one carries over. Without a session id there is no chat to open, and the corner stays empty.
  return (
    <Animated.View entering={fade()}>
      <Card style={styles.card}>
        <AroundTurns chat={chat} openChat={openChat}>
          <AssistantTurn
            key={turn.id}
            t={turn}
            onAnswer={answer}
            payments={payments.byTurn.get(turn.id)}
            onRetry={chat.retry}
            onContinue={() => void chat.resume()}
            corner={
              sessionId ? (
                <PlaceLink title="Open chat" onPress={() => router.navigate(`/session/${sessionId}`)} />
              ) : null
            }
            words={read ? <SpokenText aloud={aloud} text={read} onWord={onWord} /> : undefined}
          />
        </AroundTurns>
        {payments.others}
      </Card>
    </Animated.View>
  );
}

const styles = StyleSheet.create({ card: { width: '100%' } });
