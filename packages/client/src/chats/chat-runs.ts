// What the user does about a chat's runs: stops and steers them, answers their approvals, undoes their file changes.

import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import type { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { isRefusal } from '../calls/errors';
import { qs } from '../calls/query-string';
import { path, post, put } from '../calls/request-options';
import type { ApiRequest } from '../client-options';
import { KNOW } from '../constants';
import {
  type ChangeActionResult,
  type ChangeRecord,
  changeActionResult,
  cleanChanges,
} from '../transcript/file-changes';
import type { AnswerTimerState } from './answer-timers';
import { type ApprovalResult, approvalRefusal, type StoredApproval, storedApprovals } from './chat-events';

const REASON_MAX = 2000;

/** How much the assistant asks before it acts. */
export interface ApprovalModeState {
  /** The account's. */
  mode: ReviewMode;
  /** The chat's own, null when it follows the account. */
  sessionMode: ReviewMode | null;
  effective: ReviewMode;
}

export const chatRuns = (edge: ApiRequest) => ({
  /** False when there was nothing to stop. */
  stopRun(runId: string): Promise<boolean> {
    return acceptedUnless(edge(path`/u/v1/runs/${runId}/stop`, post()), 409);
  },

  /** False when the run no longer takes steering. */
  steerRun(runId: string, text: string): Promise<boolean> {
    return acceptedUnless(edge(path`/u/v1/runs/${runId}/steer`, post({ text })), 404, 409);
  },

  /** False when there was nothing to interrupt, null when the server can't. */
  async interruptRun(runId: string): Promise<boolean | null> {
    try {
      return await acceptedUnless(edge(path`/u/v1/runs/${runId}/interrupt`, post()), 409);
    } catch (error) {
      const isMissing = isRefusal(error, 404) && error.code !== 'run_not_active';
      if (isMissing || isRefusal(error, 405)) return null;
      throw error;
    }
  },

  async answerApproval(
    runId: string,
    choice: ApprovalChoice,
    requestId?: string | null,
    generation?: number,
    reason?: string,
    signal?: AbortSignal,
  ): Promise<ApprovalResult> {
    const details = requestId
      ? {
          request_id: requestId,
          execution_generation: generation,
          reason: reason ? cutText(reason, REASON_MAX) : undefined,
        }
      : {};
    try {
      await edge(path`/u/v1/runs/${runId}/approval`, { ...post({ choice, ...details }), signal });
      return { ok: true };
    } catch (error) {
      if (isRefusal(error, 409)) return approvalRefusal(error);
      throw error;
    }
  },

  async respondApproval(
    runId: string,
    choice: ApprovalChoice,
    requestId?: string | null,
    generation?: number,
  ): Promise<boolean> {
    return (await this.answerApproval(runId, choice, requestId, generation)).ok;
  },

  approvalState(sessionId?: string | null): Promise<ApprovalModeState> {
    return edge(`${KNOW}/approvals${sessionId ? path`?session=${sessionId}` : ''}`);
  },

  /** Null returns the chat to the account's mode. */
  setSessionApprovalMode(sessionId: string, mode: ReviewMode | null): Promise<ApprovalModeState> {
    return edge(KNOW + path`/sessions/${sessionId}/approval-mode`, put({ mode }));
  },

  /** The approval cards of a chat's history; none when they can't be read. */
  async sessionApprovals(sessionId: string): Promise<StoredApproval[]> {
    const answer = await edge(KNOW + path`/sessions/${sessionId}/approvals`).catch(() => null);
    return storedApprovals(recordOf(answer).cards);
  },

  // The countdowns of approvals

  answerTimer(sessionId: string): Promise<AnswerTimerState> {
    return edge(timerPath(sessionId));
  },

  /** Pauses the countdowns while the user looks at the approvals. */
  holdAnswerTimer(
    sessionId: string,
    approvalIds: string[],
    { mode }: { mode?: string } = {},
  ): Promise<AnswerTimerState> {
    const ids = approvalIds.length > 0 ? approvalIds : undefined;
    return edge(timerPath(sessionId), post({ hold: true, ids, mode }));
  },

  /** For one chat or, with null, for the account. */
  setAnswerTimer(
    sessionId: string | null,
    settings: { enabled?: boolean } & Record<string, unknown>,
  ): Promise<AnswerTimerState> {
    return edge(timerPath(sessionId), put(settings));
  },

  // The files that runs changed

  /** None when they can't be read. */
  async sessionChanges(sessionId: string): Promise<ChangeRecord[]> {
    const answer = await edge(KNOW + path`/sessions/${sessionId}/changes`).catch(() => null);
    return cleanChanges(recordOf(answer).changes);
  },

  changeDiff(sessionId: string, changeId: string, file: string): Promise<unknown> {
    return edge(KNOW + path`/sessions/${sessionId}/changes/${changeId}/diff` + qs({ path: file }));
  },

  /** Never fails: a refusal is a result. `cascade` undoes later changes too, `force` overwrites newer edits. */
  undoChange(
    sessionId: string,
    changeId: string,
    options: { cascade?: boolean; force?: boolean } = {},
  ): Promise<ChangeActionResult> {
    const call = edge(KNOW + path`/sessions/${sessionId}/changes/${changeId}/undo`, post(options));
    return call.catch(asResult).then((outcome) => changeActionResult(outcome, 'undone'));
  },

  redoChange(
    sessionId: string,
    changeId: string,
    options: { force?: boolean } = {},
  ): Promise<ChangeActionResult> {
    const call = edge(KNOW + path`/sessions/${sessionId}/changes/${changeId}/redo`, post(options));
    return call.catch(asResult).then((outcome) => changeActionResult(outcome, 'redone'));
  },
});

const asResult = (error: unknown) => error;

const timerPath = (sessionId: string | null) =>
  KNOW + (sessionId === null ? '/answer-timer' : path`/sessions/${sessionId}/answer-timer`);

/** False when the server refuses with one of these statuses; any other failure is thrown. */
async function acceptedUnless(call: Promise<unknown>, ...refusals: number[]): Promise<boolean> {
  try {
    await call;
    return true;
  } catch (error) {
    if (isRefusal(error, ...refusals)) return false;
    throw error;
  }
}
