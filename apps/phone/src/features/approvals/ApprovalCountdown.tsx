import type { TurnApproval } from '@ruvo/client/transcript/turns';
import { use } from 'react';
import { ChatSessionContext } from '#/state/chats/chat-session';
import { CountdownLine } from './CountdownLine';
import { timerLabel } from './timer-view';
import { useCountdownAnnounced } from './useAnnounced';
import { useApprovalTimer } from './useApprovalTimer';

interface ApprovalCountdownProps {
  approval: TurnApproval;
  /** Left out within a chat's thread. */
  sessionId?: string | null;
}

/** Nothing where the question waits for as long as it takes. */
export function ApprovalCountdown({ approval, sessionId }: ApprovalCountdownProps) {
  const chat = use(ChatSessionContext);
  const { view, waiting, turnOff } = useApprovalTimer(
    sessionId ?? chat?.sessionId ?? '',
    approval.requestId ?? '',
  );
  useCountdownAnnounced(approval, view && !view.floor ? timerLabel(view) : null);
  return view ? <CountdownLine view={view} waiting={waiting} onWaitForMe={turnOff} /> : null;
}
