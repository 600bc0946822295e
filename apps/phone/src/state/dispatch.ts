// Turns what arrives on the realtime socket into changes of the account's state, and tells the server what the phone
// is doing.

import type { Instance } from '@ruvo/client/account-types';
import { every } from '@ruvo/client/clock';
import { userSessions } from '@ruvo/client/needs-you';
import type { RealtimeHandle } from '@ruvo/client/realtime';
import {
  applyActivity,
  applyPresenceToComputers,
  applyPresenceToSessions,
  isActivity,
  isDevicePresence,
} from '@ruvo/client/session-activity';
import { withoutSession } from '@ruvo/client/session-rows';
import { attempt } from '@ruvo/client/tell';
import { isRecord, isText, recordOf } from '@ruvo/protocol/json-record';
import { clock } from '#/platform/clock';
import { inForeground, onForegroundChange } from '#/platform/foreground';
import {
  refreshAll,
  refreshComputers,
  refreshConnections,
  refreshEngine,
  refreshInbox,
  refreshNodeApprovals,
  refreshPaymentMethods,
  refreshPayments,
  refreshSessions,
} from './account-loads';
import { accountSignal } from './account-signal';
import { getState, type LiveState, setState } from './account-store';
import { findSession, upsertSession, wasDeletedHere } from './chat-list';
import { followAsks, reseedAsks } from './open-asks';
import { ostrel } from './ostrel';
import { isPayment, upsertPayment } from './payment-list';
import { phoneTools } from './phone-approvals';
import { enrolled, runAll, tellAccountEvent } from './registries';
import { onViewingChange, presenceBody } from './viewing-session';

/**
 * While the app is in front, presence is repeated at this interval, besides being sent on each
 * change.
 */
const PRESENCE_MS = 60_000;
/** News comes in bursts: the reload waits for the last of them. */
const INBOX_WAIT_MS = 150;
const CHATS_WAIT_MS = 400;

/**
 * Doubles as the mark that realtime runs: null means stopped, and sends are then dropped. `ends`
 * holds what undoes each listener and timer of the same run.
 */
let connection: RealtimeHandle | null = null;
let ends: (() => void)[] = [];

/** Runs until it is stopped or the account ends. */
export function startRealtime() {
  // A second start changes nothing, or every listener and the presence timer would run twice.
  if (connection) return;
  setState({ live: 'connecting' });
  connection = ostrel.connect({ onState, onFrame, onReconnect: resync });
  accountSignal().addEventListener('abort', stopRealtime, { once: true });
  // Each of these returns the function that undoes it, which `stopRealtime` calls. One that is
  // left out of the list would outlive the account.
  ends = [
    followAsks(),
    onForegroundChange(onForeground),
    onViewingChange(sendPresence),
    every(clock, PRESENCE_MS, () => inForeground() && sendPresence()),
  ];
  void reseedAsks();
}

/**
 * Runs by hand or through the account's abort signal. A second call finds no connection and an
 * empty list, and only sets 'off' again.
 */
export function stopRealtime() {
  connection?.close();
  connection = null;
  for (const end of ends) end();
  ends = [];
  setState({ live: 'off' });
}

/** A message of this phone's tools. Lost while no socket is open. */
export const sendHands = (body: unknown) => void connection?.send({ ch: 'hands', kind: 'rpc', body });

/**
 * Reads the foreground and the viewed chat when it sends, not when the change was noticed, so a
 * late call still tells the current state.
 */
const sendPresence = () =>
  void connection?.send({ ch: 'presence', kind: 'foreground', body: presenceBody(inForeground()) });

/**
 * Runs for each change of the socket. What was sent while it was closed is lost, so each opening
 * tells presence and the phone's tools anew. Without a device id the tools are not registered.
 */
function onState(live: LiveState) {
  setState({ live });
  if (live !== 'open') return;
  sendPresence();
  const tools = phoneTools.get();
  if (tools && ostrel.deviceId) sendHands(tools.registration(ostrel.deviceId));
}

/**
 * Presence goes out in both directions, so that the server also hears when the app leaves the
 * screen. The reloads are only for the return.
 */
function onForeground(foreground: boolean) {
  sendPresence();
  if (!foreground) return;
  void refreshAll();
  void reseedAsks();
  void runAll([...enrolled.resyncs].filter((reload) => !enrolled.firstLoads.has(reload)));
}

/** Events may have been missed. Open chats hear of it at once, through the counter. */
function resync() {
  // Read before the reloads start, since they may change these very fields.
  const { user, fromCache, computers } = getState();
  // Without signal at the start, the first loads failed.
  const isLoaded = user !== null && !fromCache;
  // With a user from the server, three lists are enough; with none, or one from the cache,
  // everything is loaded. Computers are added only if they were loaded before.
  void runAll([
    ...(isLoaded ? [refreshSessions, refreshInbox, refreshNodeApprovals] : [refreshAll]),
    ...(computers ? [refreshComputers] : []),
    reseedAsks,
    ...enrolled.resyncs,
  ]);
  // Raised without waiting for the reloads above. It is a counter and not a flag, so that a second
  // reconnect is a change too.
  setState((state) => ({ resync: state.resync + 1 }));
}

/**
 * Sorts a frame by its channel. The body is unchecked JSON, so each handler tests what it reads,
 * and a frame that fits no branch is dropped.
 */
export function onFrame(frame: unknown) {
  const { ch, kind, body } = recordOf(frame);
  if (ch === 'presence' && kind === 'instance' && isRecord(body)) {
    setState({ instance: body as unknown as Instance });
  } else if (ch === 'hands') {
    phoneTools.get()?.handle(body);
  } else if (ch === 'events' && typeof kind === 'string') {
    // The handler here is called before the features hear of the event. Kinds that the table lacks
    // still reach the registry.
    attempt(() => EVENTS.get(kind)?.(body));
    tellAccountEvent(kind, body);
  }
}

/**
 * Each function it returns has a timer of its own. With 150 ms, calls at 0, 100 and 200 lead to
 * one run at 350.
 */
function afterTheLast(ms: number, run: () => unknown): () => void {
  let cancel = () => {};
  return () => {
    cancel();
    cancel = clock.after(ms, run);
  };
}

/**
 * Payments and inbox wait separately: with one shared timer, news of the one would cancel the
 * reload of the other.
 */
const reloadPayments = afterTheLast(INBOX_WAIT_MS, refreshPayments);
const reloadInbox = afterTheLast(INBOX_WAIT_MS, refreshInbox);
const reloadChats = afterTheLast(CHATS_WAIT_MS, refreshSessions);

/** Numbers the news that open chats act on, so that two of the same can be told apart. */
let notices = 0;

/** What each account event changes here. Features react to theirs through the registry. */
const EVENTS = new Map<string, (body: unknown) => unknown>([
  ['payment', onPayment],
  ['mandate', onPayment],
  ['payment_method', () => refreshPaymentMethods()],
  ['credential_request', reloadInbox],
  ['approval', reloadInbox],
  ['node_approval', () => refreshNodeApprovals()],
  ['connection', onConnection],
  ['run_done', () => refreshSessions()],
  ['reminder_done', reloadChats],
  ['session.deleted', onChatDeleted],
  ['session.activity', onChatActivity],
  ['session.steered', onSteered],
  ['session.approval_mode', onApprovalMode],
  ['device.presence', onDevicePresence],
]);

/**
 * A body that is a whole payment goes straight into the list. Anything else only says that
 * something changed, so the list is loaded again.
 */
function onPayment(body: unknown) {
  if (isPayment(body)) setState(({ payments }) => ({ payments: upsertPayment(payments, body) }));
  else reloadPayments();
}

async function onConnection(body: unknown) {
  const { id } = recordOf(body);
  if (typeof id === 'string') {
    // A new Map rather than a change in place, because a store's readers notice a change by the
    // new object.
    setState(({ connectionChangedAt }) => ({
      connectionChangedAt: new Map(connectionChangedAt).set(id, clock.now()),
    }));
  }
  // One after the other: the engine is asked only once the connections have been loaded, and not
  // at all if that fails.
  await refreshConnections();
  await refreshEngine();
}

function onChatDeleted(body: unknown) {
  const { sessionId } = recordOf(body);
  if (typeof sessionId !== 'string') return;
  // The row goes in either case. `deletedElsewhere` is set only if the deletion didn't start on
  // this phone, whose user knows of it already.
  setState(({ sessions }) => ({
    sessions: withoutSession(sessions, sessionId),
    ...(!wasDeletedHere(sessionId) && { deletedElsewhere: sessionId }),
  }));
}

/**
 * News that is still under way for a chat deleted here is dropped, or it would bring the row back.
 */
function onChatActivity(body: unknown) {
  if (!isActivity(body) || wasDeletedHere(body.sessionId)) return;
  const { sessions, computers } = getState();
  const row = findSession(sessions, body.sessionId);
  // Only the chat's own row is passed, or an empty list if it has none, so `changed` is that row
  // after the news or one made from it.
  const merged = applyActivity(row ? [row] : [], body, clock.now(), computers);
  const [changed] = merged.sessions;
  // Helpers' chats, of which there is news by the second, never join the list.
  if (!changed || (merged.unknown && userSessions([changed]).length === 0)) return;
  // The same object means that nothing changed, and the list is left alone. A chat that was
  // unknown or has ended also needs the full list from the server, once the burst is over.
  if (changed !== row) upsertSession(changed);
  if (merged.unknown || merged.ended) reloadChats();
}

function onSteered(body: unknown) {
  const { sessionId, runId, text } = recordOf(body);
  if (!isText(sessionId) || !isText(runId) || typeof text !== 'string') return;
  // Steering twice with the same text gives two numbers, such as 1 and 2. The approval mode counts
  // on the same counter, so either may see gaps.
  notices += 1;
  setState({ steered: { sessionId, runId, text, n: notices } });
}

function onApprovalMode(body: unknown) {
  const { sessionId } = recordOf(body);
  if (!isText(sessionId)) return;
  notices += 1;
  setState({ approvalModeChanged: { sessionId, n: notices } });
}

function onDevicePresence(body: unknown) {
  if (!isDevicePresence(body)) return;
  // Both lists change in one step, so no reader sees a computer online while its chats still say
  // otherwise.
  setState(({ sessions, computers }) => ({
    sessions: applyPresenceToSessions(sessions, body),
    computers: applyPresenceToComputers(computers, body),
  }));
}
