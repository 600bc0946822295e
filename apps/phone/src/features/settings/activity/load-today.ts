import { isRunning, type SessionRow } from '@ruvo/client/chats/session-rows';
import type { SessionHistory } from '@ruvo/client/chats/sessions-domain';
import { startOfDay } from '@ruvo/client/time/days';
import { toMs } from '@ruvo/client/time-values';
import { withSettled } from '@ruvo/client/transcript/approval-answers';
import {
  allowedSteps,
  type DigestChat,
  summarizeToday,
  type TodayDigest,
} from '@ruvo/client/transcript/day-digest';
import { messagesToTurns } from '@ruvo/client/transcript/stored-turns';
import { clock } from '#/platform/clock';
import { getState } from '#/state/account/account-store';
import { getApprovalLog } from '#/state/account/approval-log';
import { ostrel } from '#/state/connection/ostrel';
import { refreshConnections, refreshMe, refreshSessions } from '#/state/lifecycle/account-loads';
import { loadTrustStores } from '#/state/storage/trust-stores';

const MOST_CHATS = 12;

export interface Today extends TodayDigest {
  /** Some of the day's chats, or parts of them, aren't counted. */
  lacksChats: boolean;
  lacksConnections: boolean;
}

/** What the assistant touched since midnight. Fails when nothing of it could be read. */
export async function loadToday(now = clock.now()): Promise<Today> {
  // Other devices have chats, too, and may have changed the approval mode.
  await Promise.all([loadTrustStores(), refreshSessions(), refreshMe()]);
  const since = startOfDay(now);
  const { sessions, failures } = getState();
  const todays = sessions.filter((row) => toMs(row.last_active) >= since);
  const active = todays.slice(0, MOST_CHATS);
  const [chats] = await Promise.all([
    Promise.allSettled(active.map((row) => callsOf(row, since))),
    getState().connections ? undefined : refreshConnections(),
  ]);
  const read = chats.flatMap((chat) => (chat.status === 'fulfilled' ? chat.value : []));
  const lacksChats =
    failures.sessions !== undefined || read.length < todays.length || read.some(({ isWhole }) => !isWhole);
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

interface DayHistory extends SessionHistory {
  /** When its first message was written, where the server tells. */
  from?: number;
  /** It reaches back to the day's beginning. */
  isWhole: boolean;
}

/** Of a long chat only as much as the day has. Some servers never give more than so many rows. */
async function historySince(id: string, since: number, limit = FEW, known = 0): Promise<DayHistory> {
  const history = await ostrel.history(id, { limit, approvals: true });
  const { messages, more } = history;
  const from = messages.map(({ timestamp }) => toMs(timestamp)).find((time) => time > 0);
  const isWhole = !more || (from !== undefined && from < since);
  if (isWhole || messages.length <= known) return { ...history, from, isWhole };
  return historySince(id, since, 4 * limit, messages.length);
}

async function callsOf(row: SessionRow, since: number): Promise<DigestChat & { isWhole: boolean }> {
  const { messages, runs, approvals = [], from, isWhole } = await historySince(row.id, since);
  const turns = messagesToTurns(messages, runs, { running: isRunning(row) });
  const chat = { sessionId: row.id, title: row.title || 'Chat', isWhole };
  if (from === undefined) return { ...chat, calls: turns.flatMap(({ steps }) => steps) };
  const answered = approvals.filter(({ at }) => at >= Math.max(since, from));
  const calls = withSettled(turns, answered).flatMap(allowedSteps);
  return { ...chat, calls: calls.filter(({ startedAt = 0 }) => startedAt >= since) };
}
