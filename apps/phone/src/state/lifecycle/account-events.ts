// What the server's account events change in the account's state.

import { userSessions } from '@ruvo/client/account/needs-you';
import {
  applyActivity,
  applyPresenceToComputers,
  applyPresenceToSessions,
  isActivity,
  isDevicePresence,
} from '@ruvo/client/chats/session-activity';
import { isPayment } from '@ruvo/client/payments/payment-lists';
import { attempt } from '@ruvo/client/tell';
import { upsertPayment } from '@ruvo/protocol/payments/payment';
import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { getState, setState } from '#/state/account/account-store';
import { chatDeleted, findSession, isDeleted, upsertSession } from '#/state/chats/chat-list';
import { debounced } from '#/state/debounced';
import {
  refreshConnections,
  refreshEngine,
  refreshHandedPages,
  refreshInbox,
  refreshNeedsYou,
  refreshNodeApprovals,
  refreshPaymentMethods,
  refreshPayments,
  refreshSessions,
} from './account-loads';

/**
 * Reloads that answer events go through `debounced` with one of these waits: 150 ms for payments,
 * the inbox and what needs the user, 400 ms for the list of chats.
 */
const INBOX_WAIT_MS = 150;
const CHATS_WAIT_MS = 400;

const reloadPayments = debounced(INBOX_WAIT_MS, refreshPayments);
const reloadInbox = debounced(INBOX_WAIT_MS, refreshInbox);
const reloadNeedsYou = debounced(INBOX_WAIT_MS, refreshNeedsYou);
const reloadChats = debounced(CHATS_WAIT_MS, refreshSessions);

/**
 * A kind without an entry does nothing, because the lookup yields undefined and the optional call
 * is skipped. Bodies arrive unchecked, so a handler that reads one has to test it first. The
 * debounced reloads must be declared above this map, which reads them while it is built.
 */
const EVENTS = new Map<string, (body: unknown) => unknown>([
  ['payment', onPayment],
  ['mandate', onPayment],
  ['payment_method', () => refreshPaymentMethods()],
  ['credential_request', reloadInbox],
  ['approval', reloadInbox],
  ['node_approval', () => refreshNodeApprovals()],
  ['connection', onConnection],
  ['run_done', () => Promise.all([refreshSessions(), refreshHandedPages()])],
  ['swarm.ask.done', (body) => noLongerWaits(recordOf(body).sessionId)],
  ['edu', () => setState(({ learningNews }) => ({ learningNews: learningNews + 1 }))],
  ['reminder_done', reloadChats],
  ['session.deleted', onChatDeleted],
  ['session.activity', onChatActivity],
  ['session.steered', onSteered],
  ['session.approval_mode', onApprovalMode],
  ['device.presence', onDevicePresence],
]);

/** Features hear of the same events through the registries, after this. */
export const applyAccountEvent = (kind: string, body: unknown) => attempt(() => EVENTS.get(kind)?.(body));

/**
 * A body that is a whole payment is merged without a request; anything else only tells that
 * something changed, and the payments are fetched.
 */
function onPayment(body: unknown) {
  if (isPayment(body)) setState(({ payments }) => ({ payments: upsertPayment(payments, body) }));
  else reloadPayments();
}

async function onConnection(body: unknown) {
  const { id } = recordOf(body);
  if (typeof id === 'string') {
    setState(({ connectionChangedAt }) => ({
      connectionChangedAt: new Map(connectionChangedAt).set(id, clock.now()),
    }));
  }
  // A load catches its own failure, so the engine is asked for even if the connections couldn't be
  // loaded.
  await refreshConnections();
  await refreshEngine();
}

function onChatDeleted(body: unknown) {
  const { sessionId } = recordOf(body);
  if (typeof sessionId === 'string') chatDeleted(sessionId);
}

/** Something that waited in the chat does no longer, and perhaps nothing else does. */
function noLongerWaits(sessionId: unknown) {
  // With `needsYou` ['a', 'b'], the id 'a' leaves one of two, so the list is stored and reloaded;
  // 'c' leaves two of two, and nothing happens. Before the list has loaded both lengths are
  // undefined, which also ends here.
  const { needsYou } = getState();
  const others = needsYou?.filter((id) => id !== sessionId);
  if (others?.length === needsYou?.length) return;
  setState({ needsYou: others });
  // Something else may still wait in that chat; the server's answer then puts it back.
  reloadNeedsYou();
}

function onChatActivity(body: unknown) {
  if (!isActivity(body) || isDeleted(body.sessionId)) return;
  // Comes before the chat is looked up, so that one missing from the list stops waiting too.
  if (body.runState !== 'waiting_for_approval') noLongerWaits(body.sessionId);
  const { sessions, computers } = getState();
  const row = findSession(sessions, body.sessionId);
  const merged = applyActivity(row ? [row] : [], body, clock.now(), computers);
  const [changed] = merged.sessions;
  // Chats of the assistant's helpers never join the list, and bring news by the second.
  if (!changed || (merged.unknown && userSessions([changed]).length === 0)) return;
  // An unchanged row comes back as the same object and causes no write.
  if (changed !== row) upsertSession(changed);
  if (merged.unknown || merged.ended) reloadChats();
}

/** Numbers the notices for open chats, which tells two with the same content apart. */
let notices = 0;

function onSteered(body: unknown) {
  const { sessionId, runId, text } = recordOf(body);
  if (!isText(sessionId) || !isText(runId) || typeof text !== 'string') return;
  // Both kinds of notice draw on this counter, so numbers within one field can skip: steered 1,
  // approval mode 2, steered 3.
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
  // One update changes both lists, so no reader sees the presence in only one of them.
  setState(({ sessions, computers }) => ({
    sessions: applyPresenceToSessions(sessions, body),
    computers: applyPresenceToComputers(computers, body),
  }));
}
