import type { TurnApproval } from '@ruvo/client/transcript/turns';
import { use } from 'react';
import { ChatSessionContext } from '#/state/chats/chat-session';
import { CountdownLine } from './CountdownLine';
import { useApprovalTimer } from './useApprovalTimer';

interface ApprovalCountdownProps {
  approval: TurnApproval;
  /** Left out within a chat's thread. */
  sessionId?: string | null;
}

/** Nothing where the question waits for as long as it takes. */
export function ApprovalCountdown({ approval: { requestId }, sessionId }: ApprovalCountdownProps) {
  const chat = use(ChatSessionContext);
  const { view, waiting, turnOff } = useApprovalTimer(sessionId ?? chat?.sessionId ?? '', requestId ?? '');
  return view ? <CountdownLine view={view} waiting={waiting} onWaitForMe={turnOff} /> : null;
}
