import type { Turn } from '@ruvo/client/transcript/turns';
import { StyleSheet, View } from 'react-native';
import { space } from '#/design/theme';
import { UserBubble } from '#/features/thread/message/UserBubble';
import { AnswerCard, type AnswerCardProps } from './AnswerCard';
import { isBlank } from './is-blank';
import { sentAgain } from './sent-again';

interface ConversationProps extends Omit<AnswerCardProps, 'turn'> {
  /** The last answer, also when nothing can be seen of it yet. */
  answer?: Turn;
}

/** What was asked and hasn't gone out yet, and the last answer. */
export function Conversation({ answer, ...props }: ConversationProps) {
  const { turns, retryQueued, discardQueued, editQueued } = props.chat;
  const again = sentAgain(props.chat);
  const queued = turns
    .map((turn): Turn => (turn.id === again ? { ...turn, delivery: 'sending' } : turn))
    .filter(({ delivery }) => delivery !== undefined);
  if (queued.length === 0 && !answer) return null;
  return (
    <View style={styles.conversation}>
      {queued.map((turn) => (
        <UserBubble
          key={turn.id}
          t={turn}
          onRetryQueued={retryQueued}
          onDiscardQueued={discardQueued}
          onEditQueued={editQueued}
        />
      ))}
      {answer ? (
        <View style={styles.answer}>{isBlank(answer) ? null : <AnswerCard {...props} turn={answer} />}</View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  conversation: { gap: space(4) },
  // Its first line has its place before it comes.
  answer: { minHeight: 108 },
});
