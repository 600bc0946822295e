import { memo } from 'react';
import { AssistantTurn, type AssistantTurnProps } from './answer/AssistantTurn';
import { UserBubble, type UserBubbleProps } from './message/UserBubble';
import { ContextDivider } from './status/ContextDivider';

interface TurnViewProps extends AssistantTurnProps, UserBubbleProps {
  /** The chat ends with it. */
  last?: boolean;
}

/** One turn of a chat. It is drawn again only for a new turn object or new callbacks. */
export const TurnView = memo(({ last = false, ...props }: TurnViewProps) => {
  const { t, onEditMessage, onBranch, onRetry, onContinue, onContinueNew } = props;
  if (t.role === 'assistant') {
    return (
      <AssistantTurn
        t={t}
        onAnswer={props.onAnswer}
        payments={props.payments}
        look={props.look}
        onOpenBrowser={props.onOpenBrowser}
        onRetry={last ? onRetry : undefined}
        onContinue={last ? onContinue : undefined}
        onContinueNew={last ? onContinueNew : undefined}
      />
    );
  }
  const isKept = !t.compacted;
  return (
    <>
      {t.contextBefore ? <ContextDivider id={t.id} mark={t.contextBefore} /> : null}
      <UserBubble
        t={t}
        onRetryQueued={props.onRetryQueued}
        onDiscardQueued={props.onDiscardQueued}
        onEditQueued={props.onEditQueued}
        onEditMessage={isKept ? onEditMessage : undefined}
        onBranch={isKept ? onBranch : undefined}
        from={props.from}
      />
    </>
  );
});
