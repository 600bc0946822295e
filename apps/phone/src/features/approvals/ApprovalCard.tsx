import { isOpen, questionKey } from '@ruvo/client/transcript/approval-answers';
import type { TurnApproval } from '@ruvo/client/transcript/turns';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { useState } from 'react';
import { ApprovalQuestion } from './ApprovalQuestion';
import { SettledApproval } from './SettledApproval';

interface ApprovalCardProps {
  a: TurnApproval;
  /** Left out where the question can't be answered. */
  onAnswer?: (choice: ApprovalChoice) => void;
  /** For places outside a chat's thread. */
  sessionId?: string | null;
}

/** What the assistant may do only with its user's consent: a question, and later one line that says how it ended. */
export function ApprovalCard({ a, onAnswer, sessionId }: ApprovalCardProps) {
  const asks = onAnswer && isOpen(a);
  const [wasAsked] = useState(asks);
  if (!asks) return <SettledApproval approval={a} isNews={Boolean(wasAsked)} />;
  return <ApprovalQuestion key={questionKey(a)} approval={a} sessionId={sessionId} onAnswer={onAnswer} />;
}
