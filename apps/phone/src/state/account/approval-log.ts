// The phone's own record of what its user allowed and denied here.

import type { ChatApproval } from '@ruvo/client/chats/chat-events';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { safeClip } from '@ruvo/protocol/safety/redact-secrets';
import { listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { clock } from '#/platform/clock';
import { trustDocuments } from '#/state/storage/trust-stores';

/** The oldest entries make room. */
const LOG_MAX = 200;

export interface ApprovalLogEntry {
  /** Made of the request and the choice, so that an answer is recorded only once. */
  id: string;
  /** Epoch milliseconds. */
  ts: number;
  sessionId: string | null;
  summary: string;
  command: string;
  choice: ApprovalChoice;
}

type ApprovalLog = readonly ApprovalLogEntry[];

type Asked = Pick<ChatApproval, 'runId' | 'requestId' | 'description' | 'command'>;

export const entryFor = (
  { runId, requestId, description, command }: Asked,
  choice: ApprovalChoice,
  sessionId: string | null,
  ts: number,
): ApprovalLogEntry => ({
  // A run may ask for several things without naming any of its questions.
  id: `${runId}:${requestId ?? ts}:${choice}`,
  ts,
  sessionId,
  summary: safeClip(description || command || 'An action', 120),
  command: safeClip(command, 100),
  choice,
});

export const append = (log: ApprovalLog, entry: ApprovalLogEntry): ApprovalLog =>
  log.some(({ id }) => id === entry.id) ? log : [...log, entry].slice(-LOG_MAX);

export const parseLog = (stored: unknown): ApprovalLog =>
  listOf(stored).filter((item): item is ApprovalLogEntry => {
    const { id, ts, summary, choice } = recordOf(item);
    return [id, summary, choice].every((text) => typeof text === 'string') && typeof ts === 'number';
  });

export const clearLog = (): ApprovalLog => [];

const log = trustDocuments.document<ApprovalLog>('ostrel.trustlog.v1', { parse: parseLog });

export function recordApproval(approval: Asked, choice: ApprovalChoice, sessionId: string | null) {
  const entry = entryFor(approval, choice, sessionId, clock.now());
  void log.change((entries) => append(entries, entry));
}

/** For what no run of a chat has asked. `id` names the question. */
export const recordAnswer = (id: string, description: string, isYes: boolean) =>
  recordApproval({ runId: id, requestId: '', description, command: '' }, isYes ? 'once' : 'deny', null);

/** Oldest first. Complete once `loadTrustStores` has settled. */
export const getApprovalLog = (): ApprovalLog => log.view.getState();

export const clearApprovalLog = async () => void (await log.change(clearLog));
