// Loads each part of the account's state from the servers. A load never fails for its caller, and what hasn't changed
// stays the same object.

import { deviceTimeZone } from '@ruvo/client/account/device-time-zone';
import { userSessions } from '@ruvo/client/account/needs-you';
import { isWaking, transient } from '@ruvo/client/calls/errors';
import { readRows } from '@ruvo/client/calls/read-rows';
import { listTime, type SessionRow, sortSessions } from '@ruvo/client/chats/session-rows';
import { livePending } from '@ruvo/client/computers/node-approvals';
import { historyOrder } from '@ruvo/client/payments/payment-lists';
import type { Settings } from '@ruvo/protocol/account/settings';
import { upsertPayment } from '@ruvo/protocol/payments/payment';
import { isPlainRecord, isText } from '@ruvo/protocol/values/json-record';
import { pageWhole } from '#/platform/page-whole';
import {
  type CodingEngineState,
  getState,
  type StorePatch,
  type StoreState,
  setState,
} from '#/state/account/account-store';
import { newestWins, type RunSignal } from '#/state/account/newest-wins';
import { saveSettings, withChoices } from '#/state/account/save-settings';
import { checkUnlisted, findSession, isDeleted } from '#/state/chats/chat-list';
import { friendly } from '#/state/connection/friendly';
import { createRetry } from '#/state/connection/load-again';
import { ostrel } from '#/state/connection/ostrel';
import { keepSame } from '#/state/keep-same';
import { enrolled, runAll } from '#/state/registries';
import { accountAnswers, checkSignIn } from './account-end';

/**
 * A failure is kept as that of the field. Without a field, nobody misses what is loaded. `missed` takes one that has left
 * something to show: that shows, and is loaded again.
 */
function loader(
  field: keyof StoreState | null,
  load: (signal: RunSignal, missed: (failure: unknown) => void) => Promise<StorePatch>,
) {
  const retry = createRetry(() => run());
  const run = newestWins(async (signal) => {
    let again = () => retry.end();
    try {
      const patch = await load(signal, (failure) => {
        again = () => retry.failed(failure);
      });
      if (signal.aborted) return;
      setState((state) => keepSame(state, { ...patch, ...withFailure(field) }));
      again();
    } catch (error) {
      if (signal.aborted || !field) return false;
      checkSignIn(error);
      if (signal.aborted) return;
      setState(withFailure(field, friendly(error)));
      retry.failed(error);
      return false;
    }
  });
  return run;
}

function withFailure(field: keyof StoreState | null, failure?: string): StorePatch {
  if (!field) return {};
  const { [field]: _, ...others } = getState().failures;
  return { failures: failure === undefined ? others : { ...others, [field]: failure } };
}

export const refreshMe = loader('user', async () => {
  const before = getState();
  const { user, instance, settings } = await ostrel.me();
  accountAnswers();
  void syncTimeZone(settings);
  const fresh = unlessNewer(before, { user, instance, settings });
  if (fresh.settings) fresh.settings = withChoices(fresh.settings);
  return { ...fresh, fromCache: false };
});

/** Without what has changed since the answer was asked for: that is newer. */
function unlessNewer(before: StoreState, answer: StorePatch): StorePatch {
  const state = getState();
  const fields = Object.entries(answer) as [keyof StoreState, unknown][];
  return Object.fromEntries(fields.filter(([field]) => state[field] === before[field]));
}

/** What this device has told since somebody last came to it. */
let toldZone: string | null = null;

/** The server schedules things by the time zone of the device at which its owner is, not of one that was left open elsewhere. */
async function syncTimeZone(settings: Settings | undefined) {
  const timeZone = deviceTimeZone();
  if (!timeZone || !settings || timeZone === toldZone) return;
  try {
    if (timeZone !== settings.timeZone) await saveSettings({ timeZone });
    toldZone = timeZone;
  } catch {
    // Asked for again with the next load.
  }
}

const SESSIONS_MAX = 50;
/** `isFurther`: more are wanted than the list has. */
const loadSessions = (from: () => number, isFurther: boolean) =>
  loader('sessions', async (signal, missed) => {
    const before = getState().sessions;
    const listed = new Set(isFurther ? before.map(({ id }) => id) : []);
    const isNews = ({ id }: SessionRow) => !listed.has(id) && !isDeleted(id);
    // Servers also count the chats that people don't see.
    const ask = async (limit: number) => {
      let failure: unknown;
      const answer = await ostrel.sessions(limit, before, (why) => {
        failure = why;
      });
      const isCut = answer.length >= limit;
      const shows = userSessions(answer).some(isNews);
      if (isCut && !shows && !failure) return ask(2 * limit);
      // What one of them doesn't tell may be what is wanted.
      if (failure && !shows && isFurther) throw failure;
      return { answer, limit, isCut, failure };
    };
    const { answer, limit, isCut, failure } = await ask(from());
    if (failure) missed(failure);
    const rows = newestRows(before, getState().sessions, answer, isCut);
    const sessions = sortSessions(rows.map(withKnownLabel)).filter(({ id }) => !isDeleted(id));
    if (!signal.aborted) void checkUnlisted(before, sessions);
    return {
      sessions,
      // One that refuses has nothing to tell.
      ...(!transient(failure) && { sessionsLoaded: true }),
      ...(isCut && { sessionsReach: Math.max(limit, getState().sessionsReach) }),
    };
  });
export const refreshSessions = loadSessions(() => SESSIONS_MAX, false);
/** As many again as it took last: who has come to the list's end soon has them all. */
export const loadOlderSessions = loadSessions(
  () => 2 * Math.max(SESSIONS_MAX, getState().sessionsReach),
  true,
);

/** The list names the workspaces of the newest chats alone. */
function withKnownLabel(row: SessionRow): SessionRow {
  if (row.workspace !== undefined) return row;
  const workspace = findSession(getState().sessions, row.id)?.workspace;
  return workspace === undefined ? row : { ...row, workspace };
}

/**
 * The answer, except for chats that have changed or gone since `before`, when it was asked for. One that was cut off says
 * nothing of the chats that are older than all of its own.
 */
function newestRows(
  before: SessionRow[],
  now: SessionRow[],
  answer: SessionRow[],
  isCut: boolean,
): SessionRow[] {
  const [rowsBefore, idsNow] = [new Set(before), new Set(now.map(({ id }) => id))];
  const oldest = isCut ? Math.min(...answer.map(listTime)) : Number.NEGATIVE_INFINITY;
  const kept = now.filter((row) => !rowsBefore.has(row) || listTime(row) < oldest);
  const gone = before.filter(({ id }) => !idsNow.has(id));
  const newer = new Set([...kept, ...gone].map(({ id }) => id));
  return [...kept, ...answer.filter(({ id }) => !newer.has(id))];
}

const refreshCredentialRequests = loader('credentialRequests', async () => ({
  credentialRequests: await ostrel.credentialRequests(),
}));

export const PAYMENTS_MAX = 100;
const loadPayments = (most: () => number) =>
  loader('payments', async () => {
    const fetched = await ostrel.payments({ limit: most() });
    // An event may have brought a later copy meanwhile, or a payment older than the fetched ones.
    return { payments: historyOrder(getState().payments.reduce(upsertPayment, fetched)) };
  });
export const refreshPayments = loadPayments(() => PAYMENTS_MAX);
export const loadOlderPayments = loadPayments(() => 2 * Math.max(PAYMENTS_MAX, getState().payments.length));

export const refreshInbox = async () => {
  await Promise.all([refreshCredentialRequests(), refreshPayments()]);
};

/** The list of chats lacks old ones, in which something may wait all the same. */
export const refreshNeedsYou = loader('needsYou', async () => {
  const answer = await ostrel.needsYou();
  const chats = isPlainRecord(answer) ? (answer.chats ?? []) : null;
  return { needsYou: readRows(chats, (id) => (isText(id) ? id : null)) };
});

export const refreshHandedPages = loader('handedPages', async () => {
  // What reads the answer comes late.
  await pageWhole();
  // While the assistant sleeps, its browser is closed. Some servers have none.
  const { tabs } = await ostrel.browserView().catch((error) => {
    if (transient(error) && !isWaking(error)) throw error;
    return { tabs: [] };
  });
  return { handedPages: tabs.filter(({ handoff }) => handoff) };
});

export const refreshPaymentMethods = loader('paymentMethods', async () => ({
  paymentMethods: await ostrel.paymentMethods(),
}));

export const refreshPaymentsConfig = loader(null, async () => ({
  paymentsConfig: (await ostrel.config()).payments ?? null,
}));

export const refreshConnections = loader('connections', async () => ({
  connections: await ostrel.connections(),
}));

export const refreshEngine = loader(null, async () => ({
  engine: (await ostrel.codingEngine()) as CodingEngineState,
}));

export const refreshComputers = loader('computers', async () => ({ computers: await ostrel.computers() }));

export const refreshDevices = loader('devices', async () => ({
  devices: await ostrel.devices({ includeRevoked: true }),
}));

export const refreshNodeApprovals = loader('nodeApprovals', async () => {
  const { nodeApprovals: before } = getState();
  const idsBefore = before.map(({ id }) => id);
  // While the assistant sleeps or wakes, nothing new can wait.
  const answer = await ostrel.nodeApprovals().catch((error) => {
    if (isWaking(error)) return before;
    throw error;
  });
  const listed = livePending(answer, ostrel.serverTime.now());
  const state = getState();
  // An answer that was asked for earlier still lists what the user has answered meanwhile.
  const isAnswered = (id: string) =>
    idsBefore.includes(id) && !state.nodeApprovals.some((one) => one.id === id);
  const nodeApprovals = listed.filter(({ id }) => !isAnswered(id));
  const isOpen = (later: string) => nodeApprovals.some(({ id }) => id === later);
  return { nodeApprovals, nodeApprovalsLater: state.nodeApprovalsLater.filter(isOpen) };
});

/** What waits for an answer. */
export const refreshWaiting = () => runAll([refreshInbox, refreshNeedsYou, refreshNodeApprovals]);

/** What changes by itself, or on other devices. */
export const refreshChanging = () => runAll([refreshMe, refreshSessions, refreshHandedPages, refreshWaiting]);

/** Everything of the account, the features' own first loads included, for somebody who has just come. */
export const refreshAll = () => {
  toldZone = null;
  return runAll([
    refreshChanging,
    refreshConnections,
    refreshEngine,
    refreshPaymentsConfig,
    refreshPaymentMethods,
    ...enrolled.firstLoads,
  ]);
};
