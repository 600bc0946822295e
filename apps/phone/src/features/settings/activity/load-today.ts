import { isRunning, type SessionRow } from '@ruvo/client/chats/session-rows';
import type { SessionHistory } from '@ruvo/client/chats/sessions-domain';
import { startOfDay } from '@ruvo/client/time/days';
import { toMs } from '@ruvo/client/time-values';
import { type DigestChat, summarizeToday, type TodayDigest } from '@ruvo/client/transcript/day-digest';
import { messagesToTurns } from '@ruvo/client/transcript/stored-turns';
import { clock } from '#/platform/clock';
import { getState } from '#/state/account/account-store';
import { getApprovalLog } from '#/state/account/approval-log';
import { ostrel } from '#/state/connection/ostrel';
import { refreshConnections, refreshMe, refreshSessions } from '#/state/lifecycle/account-loads';
import { loadTrustStores } from '#/state/storage/trust-stores';

const MOST_CHATS = 12;

export interface Today extends TodayDigest {
  /** Some of the day's chats couldn't be read: the rest may not be all. */
  lacksChats: boolean;
  lacksConnections: boolean;
}

/** What the assistant touched since midnight. Fails when nothing of it could be read. */
export async function loadToday(now = clock.now()): Promise<Today> {
  // Other devices have chats, too, and may have changed the approval mode.
  await Promise.all([loadTrustStores(), refreshSessions(), refreshMe()]);
  const since = startOfDay(now);
  const { sessions, failures } = getState();
  const active = sessions.filter((row) => toMs(row.last_active) >= since).slice(0, MOST_CHATS);
  const [chats] = await Promise.all([
    Promise.allSettled(active.map((row) => callsOf(row, since))),
    getState().connections ? undefined : refreshConnections(),
  ]);
  const read = chats.flatMap((chat) => (chat.status === 'fulfilled' ? chat.value : []));
  const lacksChats = failures.sessions !== undefined || read.length < active.length;
  const [failed] = chats.flatMap((chat) => (chat.status === 'rejected' ? [chat.reason] : []));
  if (lacksChats && read.length === 0) throw failed ?? new Error(failures.sessions);
  const { connections } = getState();
  const log = [...getApprovalLog()];
  return {
    ...summarizeToday({ chats: read, log, connections: connections ?? [], since }),
    lacksChats,
    lacksConnections: connections === null,
  };
}

const FEW = 200;

/** Of a long chat only as much as the day has. */
async function historySince(id: string, since: number, limit = FEW): Promise<SessionHistory> {
  const history = await ostrel.history(id, { limit });
  const oldest = history.messages.map(({ timestamp }) => toMs(timestamp)).find((time) => time > 0);
  const hasDay = oldest !== undefined && oldest < since;
  return hasDay || !history.more ? history : historySince(id, since, 4 * limit);
}

async function callsOf(row: SessionRow, since: number): Promise<DigestChat> {
  const { messages, runs } = await historySince(row.id, since);
  const timed = messages.filter(({ timestamp }) => toMs(timestamp) > 0);
  const todays = timed.length > 0 ? timed.filter(({ timestamp }) => toMs(timestamp) >= since) : messages;
  const turns = messagesToTurns(todays, runs, { running: isRunning(row) });
  return {
    sessionId: row.id,
    title: row.title || 'Chat',
    calls: turns.flatMap(({ steps }) => steps),
  };
}
