// The buttons of the notifications that servers send. Each names its set of buttons.

import type { ChatApproval } from '@ruvo/client/chats/chat-events';
import { isPlainRecord, isText, printed, recordOf } from '@ruvo/protocol/values/json-record';
import { tr } from '#/i18n/lookup';
import type { NoticeButton } from '#/platform/notice';

export const PUSH_CATEGORIES = { approval: 'approval', question: 'question', payment: 'payment' } as const;
type PushCategory = keyof typeof PUSH_CATEGORIES;

export const PUSH_ACTIONS = { approve: 'approve', deny: 'deny', reply: 'reply', review: 'review' } as const;

export const isPushAction = (button: string): boolean => Object.hasOwn(PUSH_ACTIONS, button);

/** In the language of the moment: the phone keeps them as they are given. */
export const categoryButtons = (): Record<PushCategory, NoticeButton[]> => ({
  approval: [
    { id: PUSH_ACTIONS.approve, title: tr('Approve') },
    { id: PUSH_ACTIONS.deny, title: tr('Deny'), destructive: true },
  ],
  question: [
    {
      id: PUSH_ACTIONS.reply,
      title: tr('Reply'),
      field: { send: tr('Send'), placeholder: tr('Your answer') },
    },
  ],
  payment: [{ id: PUSH_ACTIONS.review, title: tr('Review') }],
});

export function isPaymentNotice(data: unknown): boolean {
  const { paymentId, kind } = recordOf(data);
  return isText(paymentId) || (isText(kind) && (kind.startsWith('payment') || kind === 'purchase'));
}

/** The number of a helper's question, which its request id carries. */
export const questionNumber = (requestId: unknown): number | null => {
  const [, number] = /^q:(\d+)$/.exec(printed(requestId)) ?? [];
  return number === undefined ? null : Number(number);
};

export function categoryForPush(data: unknown): PushCategory | null {
  if (!isPlainRecord(data)) return null;
  if (isPaymentNotice(data)) return 'payment';
  const { kind, sessionId, runId, swarmRunId, requestId, askKind } = data;
  if (kind === 'session_input') return isText(sessionId) && isText(runId) ? 'approval' : null;
  if (kind === 'automation_needs_input') return isText(sessionId) ? 'question' : null;
  if (kind !== 'helper_input' || !isText(swarmRunId)) return null;
  if (askKind === 'question') return questionNumber(requestId) === null ? null : 'question';
  return isText(requestId) ? 'approval' : null;
}

/** Whoever sees only the notification doesn't see enough for the others. */
export const approvableFromNotice = ({
  sensitive,
  hold,
  overLimit,
  cost,
  kind = '',
}: ChatApproval): boolean =>
  !(sensitive || hold || overLimit || cost || /payment|money|purchase/i.test(kind));
