/*
 * Joins the timer of one request to the line that shows it and to its spoken announcement.
 */
import type { TurnApproval } from '@ruvo/client/transcript/turns';
import { CountdownLine } from './CountdownLine';
import { timerLabel } from './timer-view';
import { useCountdownAnnounced } from './useAnnounced';
import { useApprovalTimer } from './useApprovalTimer';

interface ApprovalCountdownProps {
  approval: TurnApproval;
  sessionId: string;
}

/** Nothing where the question waits for as long as it takes. */
export function ApprovalCountdown({ approval, sessionId }: ApprovalCountdownProps) {
  const { view, waiting, turnOff } = useApprovalTimer(sessionId, approval.requestId ?? '');
  // Called without a timer too, since a hook can't be skipped. A view with `floor` announces null,
  // though its line is still drawn.
  useCountdownAnnounced(approval, view && !view.floor ? timerLabel(view) : null);
  return view ? <CountdownLine view={view} waiting={waiting} onWaitForMe={turnOff} /> : null;
}
