// A turn as its text, with what can be done when something is wrong with it, until the thread takes this place.

import { stoppedLabel } from '@ruvo/client/transcript/markers';
import { statusLine } from '@ruvo/client/transcript/turn-views';
import type { Turn, TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { ApprovalCard } from '#/features/approvals/ApprovalCard';
import { Markdown } from '#/features/rich-text/Markdown';

/**
 * Handlers for the message queue take a message id and those for approvals a turn id. Retry and
 * resume take neither, so they can't say which turn they mean.
 */
interface PlainTurnProps {
  turn: Turn;
  isLast: boolean;
  onRetry: () => void;
  onResume: () => void;
  onContinueNew: (turnId: string) => void;
  onRetryQueued: (messageId: string) => void;
  onDiscardQueued: (messageId: string) => void;
  onAnswer: (turnId: string, approval: TurnApproval, choice: ApprovalChoice) => void;
}

/**
 * Whatever isn't from the user is drawn as an answer.
 */
export const PlainTurn = (props: PlainTurnProps) =>
  props.turn.role === 'user' ? <Message {...props} /> : <Answer {...props} />;

/**
 * Typed over every delivery state, so that a new one doesn't compile without its words. A turn
 * without a delivery shows no note at all.
 */
const DELIVERY: Record<NonNullable<Turn['delivery']>, string> = {
  failed: 'Not sent',
  sending: 'Sending…',
  queued: 'Waiting for signal · will send automatically',
  blocked: "Waiting on an earlier message that wasn't sent",
};

/**
 * The delivery decides on notes and buttons. A failed message says "Not sent" with its error
 * below, and offers Retry and Delete. A queued one with an error shows that error in place of the
 * usual words, with Retry and Cancel; without an error it has Cancel alone. While it is being
 * sent, there is nothing to press.
 */
function Message({ turn, onRetryQueued, onDiscardQueued }: PlainTurnProps) {
  // File names are joined to the text line by line. Empty text is filtered out first, so a message
  // of files alone doesn't begin with a blank line.
  const { id, text, delivery, error, attachments = [] } = turn;
  const isRefused = delivery === 'failed';
  return (
    <View style={styles.message}>
      <View style={styles.bubble}>
        <Text selectable style={styles.said}>
          {verbatim([text, ...attachments.map(({ name }) => name)].filter(Boolean).join('\n'))}
        </Text>
      </View>
      {delivery ? <Note danger={isRefused}>{(!isRefused && error) || DELIVERY[delivery]}</Note> : null}
      {isRefused && error ? <Note>{error}</Note> : null}
      {delivery && delivery !== 'sending' ? (
        <View style={[styles.actions, styles.messageActions]}>
          {isRefused || error ? (
            <Button size="sm" kind="secondary" title="Retry" onPress={() => onRetryQueued(id)} />
          ) : null}
          <Button
            size="sm"
            kind="ghost"
            title={isRefused ? 'Delete' : 'Cancel'}
            onPress={() => onDiscardQueued(id)}
          />
        </View>
      ) : null}
    </View>
  );
}

/**
 * Only approvals that are pending or on their way get a card; settled ones drop out. What remains
 * of the props after the named ones is handed on to WayOut, which is why turn has to be passed to
 * it again.
 */
function Answer({ turn, isLast, onAnswer, ...actions }: PlainTurnProps) {
  const { id, text, status, error, approvals = [] } = turn;
  // Empty when there is no progress to tell, and then no note is drawn.
  const working = statusLine(turn);
  return (
    <View style={styles.answer}>
      {text ? <Markdown text={text} streaming={status === 'streaming'} /> : null}
      {approvals
        .filter(({ state }) => state === 'pending' || state === 'sending')
        .map((approval) => (
          <ApprovalCard
            // A press that began on one question never answers the next.
            key={`${approval.requestId} ${approval.command}`}
            a={approval}
            onAnswer={(choice) => onAnswer(id, approval, choice)}
          />
        ))}
      {working ? <Note>{working}</Note> : null}
      {status === 'stopped' ? <Note>{stoppedLabel(turn.stopReason)}</Note> : null}
      {status === 'error' ? <Note danger>{error ?? 'Something went wrong.'}</Note> : null}
      {status === 'error' && isLast ? <WayOut turn={turn} {...actions} /> : null}
    </View>
  );
}

/**
 * Picked from the turn's own props, so that the handlers can be spread through without being
 * renamed.
 */
type WayOutProps = Pick<PlainTurnProps, 'turn' | 'onRetry' | 'onResume' | 'onContinueNew'>;

/** How to go on after an answer that failed. */
function WayOut({ turn, onRetry, onResume, onContinueNew }: WayOutProps) {
  const { id, errorCode, notice } = turn;
  // The order matters: a full context wins over an interruption, since going on in the same chat
  // would meet the same limit. An error with the code context_full and the notice interrupted
  // therefore leads to a new chat, the notice alone to Continue, and anything else to Retry.
  const [title, go] =
    errorCode === 'context_full'
      ? ['Continue in a new chat', () => onContinueNew(id)]
      : notice === 'interrupted'
        ? ['Continue', onResume]
        : ['Retry', onRetry];
  return (
    <View style={styles.actions}>
      <Button size="sm" kind="secondary" title={title} onPress={go} />
    </View>
  );
}

/**
 * Polite, so that a screen reader tells of a change, such as from "Sending…" to "Not sent", once
 * it has finished speaking.
 */
const Note = ({ danger = false, children }: { danger?: boolean; children: Words }): ReactNode => (
  <Text aria-live="polite" style={[type.small, danger && { color: colors.dangerText }]}>
    {children}
  </Text>
);

const styles = themed(() =>
  StyleSheet.create({
    message: { alignItems: 'flex-end', gap: space(1), paddingVertical: space(2) },
    bubble: {
      maxWidth: '85%',
      paddingVertical: space(2.5),
      paddingHorizontal: space(4),
      borderRadius: radius.bubble,
      backgroundColor: colors.bubble,
    },
    said: { ...type.reading, color: colors.bubbleFg },
    answer: { gap: space(2), paddingVertical: space(2) },
    actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2), marginTop: space(1) },
    /** A button without a background ends where the bubble does. */
    messageActions: { marginEnd: -space(3) },
  }),
);
