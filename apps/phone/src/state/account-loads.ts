// Loads each part of the account's state from the servers. None fails to its caller, and a part that says the same as
// before stays the same object.

import type { NodeApproval } from '@ruvo/client/account-types';
import { sortSessions } from '@ruvo/client/session-rows';
import type { Settings } from '@ruvo/protocol/settings';
import { clock } from '#/platform/clock';
import { handleErr } from './account-end';
import { accountSignal } from './account-signal';
import { type CodingEngineState, getState, type StorePatch, setState } from './account-store';
import { wasDeletedHere } from './chat-list';
import { keepSame } from './keep-same';
import { newestWins } from './newest-wins';
import { ostrel } from './ostrel';
import { historyOrder, upsertPayment } from './payment-list';
import { enrolled, runAll } from './registries';

/** "quiet" notices a lost sign-in and says nothing else; "ignored" doesn't even that. */
type Failures = 'reported' | 'quiet' | 'ignored';

const loading = (failures: Failures, load: () => Promise<StorePatch>) =>
  newestWins(async (signal) => {
    try {
      const patch = await load();
      if (!signal.aborted) setState((state) => keepSame(state, patch));
    } catch (error) {
      if (!signal.aborted && failures !== 'ignored') handleErr(error, failures === 'quiet');
    }
  });

export const refreshMe = loading('reported', async () => {
  const { user, instance, settings } = await ostrel.me();
  void syncTimeZone(settings);
  return { user, instance, settings, fromCache: false, lastError: null };
});

/** The server plans by the device's time zone. */
async function syncTimeZone(settings: Settings) {
  const account = accountSignal();
  const saved = await ostrel.syncTimeZone(settings).catch(() => null);
  if (saved && !account.aborted) setState({ settings: saved });
}

const SESSIONS_MAX = 50;
export const refreshSessions = loading('quiet', async () => ({
  sessions: sortSessions(await ostrel.sessions(SESSIONS_MAX)).filter(({ id }) => !wasDeletedHere(id)),
}));

const refreshCredentialRequests = loading('reported', async () => ({
  credentialRequests: await ostrel.credentialRequests(),
}));

const PAYMENTS_MAX = 100;
export const refreshPayments = loading('quiet', async () => {
  const fetched = await ostrel.payments({ limit: PAYMENTS_MAX });
  // An event may have brought a later copy meanwhile, or a payment older than the fetched ones.
  return { payments: historyOrder(getState().payments.reduce(upsertPayment, fetched)) };
});

export const refreshInbox = async () => {
  await Promise.all([refreshCredentialRequests(), refreshPayments()]);
};

export const refreshPaymentMethods = loading('quiet', async () => ({
  paymentMethods: await ostrel.paymentMethods(),
}));

export const refreshPaymentsConfig = loading('ignored', async () => ({
  paymentsConfig: (await ostrel.config()).payments ?? null,
}));

export const refreshConnections = loading('reported', async () => ({
  connections: await ostrel.connections(),
}));

export const refreshEngine = loading('ignored', async () => ({
  engine: (await ostrel.codingEngine()) as CodingEngineState,
}));

export const refreshComputers = loading('quiet', async () => ({ computers: await ostrel.computers() }));

export const refreshNodeApprovals = loading('ignored', async () => {
  const nodeApprovals = livePending(await ostrel.nodeApprovals(), clock.now());
  const isOpen = (later: string) => nodeApprovals.some(({ id }) => id === later);
  return { nodeApprovals, nodeApprovalsLater: getState().nodeApprovalsLater.filter(isOpen) };
});

/** Those that haven't expired, soonest expiry first. */
export const livePending = (approvals: NodeApproval[], now: number): NodeApproval[] =>
  approvals.filter(({ expiresAt }) => expiresAt > now).sort((a, b) => a.expiresAt - b.expiresAt);

/** Everything of the account, the features' own first loads included. */
export const refreshAll = () =>
  runAll([
    refreshMe,
    refreshSessions,
    refreshInbox,
    refreshNodeApprovals,
    refreshConnections,
    refreshEngine,
    refreshPaymentsConfig,
    refreshPaymentMethods,
    ...enrolled.firstLoads,
  ]);
