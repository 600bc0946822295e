/*
 * Joins a workspace's log with the chat rows that belong to it, latest first, so that each logged
 * chat keeps the log's summary and next steps.
 */
import type { WorkspaceDetail } from '@ruvo/client/account/workspace-types';
import { listTime, type SessionRow } from '@ruvo/client/chats/session-rows';
import { toMs } from '@ruvo/client/time-values';
import { chatPreview } from '#/i18n/chat-name';

export interface WorkspaceChat {
  id: string;
  title: string | null;
  summary: string;
  /** Its next steps. */
  next: string[];
  /**
   * In milliseconds. A row without a time of its own gets `now`, which puts it near the top.
   */
  time: number;
}

/** The workspace's chats, latest first: what its log tells of them, and those of which that tells nothing yet. */
export function workspaceChats(
  { id, log }: WorkspaceDetail,
  rows: SessionRow[],
  now: number,
): WorkspaceChat[] {
  // A row's title goes before the logged one; null or empty falls back to the log.
  const titles = new Map(rows.map((row) => [row.id, row.title]));
  const logged = log.map(({ sessionId, title, summary, next, updatedAt }) => ({
    id: sessionId,
    title: titles.get(sessionId) || title,
    summary,
    next,
    time: toMs(updatedAt),
  }));
  const known = new Set(log.map(({ sessionId }) => sessionId));
  const others = rows
    .filter((row) => row.workspace?.id === id && !known.has(row.id))
    .map((row) => ({
      id: row.id,
      title: row.title,
      summary: chatPreview(row),
      next: [],
      time: listTime(row) || now,
    }));
  return [...logged, ...others].sort((a, b) => b.time - a.time);
}
