// What several screens ask of the account, for `useStore`.

import type { NodeApproval } from '@ruvo/client/account/account-types';
import { needsYou } from '@ruvo/client/account/needs-you';
import { pendingElsewhere } from '@ruvo/client/payments/payment-lists';
import { isDeleted } from '#/state/chats/chat-list';
import { ostrel } from '#/state/connection/ostrel';
import type { StoreState } from './account-store';

/** The purchases that wait for the user, of any chat. */
export const pendingPayments = ({ payments }: StoreState) =>
  pendingElsewhere(payments, null, ostrel.serverTime.now());

export const attentionConnections = ({ connections }: StoreState) =>
  (connections ?? []).filter(({ state }) => state === 'needs_attention');

/** The ids of the chats in which something waits for the user's answer. */
export const waitingChats = ({ sessions, asks, needsYou: told }: StoreState): string[] => [
  ...new Set([...needsYou({ sessions, asks }).chats, ...(told ?? []).filter((id) => !isDeleted(id))]),
];

/** How many things need the user. */
export const inboxCount = (state: StoreState): number =>
  state.handedPages.length +
  needsYou({
    asks: waitingChats(state),
    payments: pendingPayments(state),
    nodeApprovals: state.nodeApprovals,
    phoneApprovals: state.phoneApprovals,
    credentialRequests: state.credentialRequests,
    connections: attentionConnections(state),
  }).count;

/** Whether a tool on this phone, a computer or a payment waits for the user's approval. */
export const approvalPending = (state: StoreState): boolean =>
  state.phoneApprovals.length > 0 || state.nodeApprovals.length > 0 || pendingPayments(state).length > 0;

export const currentNodeApproval = ({ nodeApprovals, nodeApprovalsLater }: StoreState): NodeApproval | null =>
  nodeApprovals.find(({ id }) => !nodeApprovalsLater.includes(id)) ?? null;
