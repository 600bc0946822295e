// What needs the user, and which chats the user sees.

import { isInternalSessionTitle } from '@ruvo/protocol/chats/session-titles';
import type { Connection } from '@ruvo/protocol/connections/connection';
import type { Payment } from '@ruvo/protocol/payments/payment';
import type { SessionRow } from '../chats/session-rows';
import type { CredentialRequest, NodeApproval } from './account-types';

type NeedsYouKind =
  'chat' | 'run' | 'payment' | 'node_approval' | 'phone_approval' | 'credential' | 'connection';

interface NeedsYouItem {
  kind: NeedsYouKind;
  id: string;
}

interface NeedsYouInput {
  sessions?: Pick<SessionRow, 'id' | 'run_state'>[];
  /** The open asks by chat, or the ids of the chats that have some. */
  asks?: ReadonlyMap<string, ReadonlySet<string>> | Iterable<string>;
  /**
   * A run may lack all three ids; needsYou takes the first one present, in the order runId, id,
   * sessionId.
   */
  needsYouRuns?: { runId?: string; id?: string; sessionId?: string }[];
  payments?: Pick<Payment, 'id'>[];
  nodeApprovals?: Pick<NodeApproval, 'id'>[];
  phoneApprovals?: { callId: string }[];
  credentialRequests?: Pick<CredentialRequest, 'id' | 'status'>[];
  connections?: (Partial<Pick<Connection, 'id'>> & Pick<Connection, 'state'>)[];
}

interface NeedsYou {
  chats: Set<string>;
  items: NeedsYouItem[];
  count: number;
}

/**
 * Chats go first because the runs are checked against them: a run whose chat is already listed
 * would otherwise count twice. The lists then follow in a fixed order, which also decides the ids
 * of items that have none.
 */
export function needsYou({
  sessions = [],
  asks = [],
  needsYouRuns = [],
  payments = [],
  nodeApprovals = [],
  phoneApprovals = [],
  credentialRequests = [],
  connections = [],
}: NeedsYouInput): NeedsYou {
  const waiting = sessions.filter((row) => row.run_state === 'waiting_for_approval').map(({ id }) => id);
  // The Set merges both sources: a chat that waits for approval and has an open ask stays one
  // entry. Waiting chats come first, then the others in the order of asks.
  const chats = new Set([...waiting, ...askingChats(asks)]);
  const items: NeedsYouItem[] = [];
  // What has no id of its own is known by its place in the list.
  const add = (kind: NeedsYouKind, id?: string) => items.push({ kind, id: String(id ?? items.length) });

  for (const id of chats) add('chat', id);
  for (const { runId, id, sessionId } of needsYouRuns) {
    // A run without a session can't be covered by a chat, so it is kept.
    if (sessionId === undefined || !chats.has(sessionId)) add('run', runId ?? id ?? sessionId);
  }
  for (const { id } of payments) add('payment', id);
  for (const { id } of nodeApprovals) add('node_approval', id);
  for (const { callId } of phoneApprovals) add('phone_approval', callId);
  // A request without a status counts as pending; with "fulfilled" or another status it is
  // dropped.
  const pending = credentialRequests.filter(({ status = 'pending' }) => status === 'pending');
  for (const { id } of pending) add('credential', id);
  const broken = connections.filter(({ state }) => state === 'needs_attention');
  for (const { id } of broken) add('connection', id);
  return { chats, items, count: items.length };
}

/**
 * A Map can still hold a chat whose set of asks is empty, and such a chat is dropped. Anything
 * else is taken as plain chat ids, each counted as asking: ['e'] gives one item.
 */
const askingChats = (asks: NonNullable<NeedsYouInput['asks']>): Iterable<string> =>
  asks instanceof Map
    ? [...asks].filter(([, requests]) => requests.size > 0).map(([id]) => id)
    : (asks as Iterable<string>);

/** The chats that the user started: helpers' chats and background work stay out of sight. */
export function userSessions(rows: SessionRow[]): SessionRow[] {
  const seen = rows.filter(({ title, background }) => !isInternalSessionTitle(title) && !background);
  // The same array is returned when nothing was hidden, so a caller that compares by identity sees
  // no change.
  return seen.length === rows.length ? rows : seen;
}
