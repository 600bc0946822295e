// What people do about helpers. What comes of it, the run tells.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { answerKey } from '@ruvo/client/helper-teams/answer-key';
import { withoutHelperLabel } from '@ruvo/client/helper-teams/asks';
import type { SwarmAsk, SwarmMember, SwarmMessage, SwarmRun } from '@ruvo/client/helper-teams/records';
import type { TeamMode } from '@ruvo/client/helper-teams/team-choice';
import { tappedOutcome } from '@ruvo/client/transcript/approval-answers';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { answerHelper } from '#/features/approvals/answer-asked';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { draftText, writeDraft } from '#/state/outbox/drafts';
import { approvalKey, forgetAnswer, givenAnswer, noteAnswer } from './given-answers';
import { swarmRefresh } from './swarm-store';

const ANSWER_LIMIT_MS = 30_000;

/** Ends with the signal: what was given up must not arrive after the next answer. */
type Send = (limit: AbortSignal) => Promise<unknown>;

/** Whether the service has heard it. */
async function isHeard(send: Send): Promise<boolean> {
  const heard = await withTimeLimit(clock, ANSWER_LIMIT_MS, send).then(
    () => true,
    () => false,
  );
  swarmRefresh();
  return heard;
}

export const stopRun = ({ id }: SwarmRun) => isHeard(() => ostrel.swarm.stopRun(id));
export const stopMember = ({ runId, id }: SwarmMember) => isHeard(() => ostrel.swarm.stopMember(runId, id));

/** Answers once: a second answer is only sent when the first one failed. */
async function answer(key: string, text: string, send: Send): Promise<boolean> {
  if (givenAnswer(key)?.failed === false) return false;
  const given = { text, failed: false };
  noteAnswer(key, given);
  const heard = await isHeard(send);
  // The chat may have been closed meanwhile.
  if (!heard && givenAnswer(key) === given) noteAnswer(key, { text, failed: true });
  return heard;
}

export async function answerQuestion({ id }: SwarmRun, question: SwarmMessage, text: string) {
  const account = accountSignal();
  const key = answerKey(id, question.id);
  const written = draftText(key);
  const heard = await answer(key, text, (limit) => ostrel.swarm.answer(id, question.id, text, limit));
  // The chat may have been opened again meanwhile, and its writer gone on.
  if (heard && !account.aborted && draftText(key) === written) writeDraft(key, '');
}

/** Lets go of an answer for which it is too late. */
export function dismissAnswer(key: string) {
  writeDraft(key, '');
  forgetAnswer(key);
}

export const chooseTeam = ({ id }: SwarmRun, question: SwarmMessage, mode: TeamMode) =>
  answer(answerKey(id, question.id), mode, (limit) => ostrel.swarm.answer(id, question.id, mode, limit));

export async function answerApproval(run: SwarmRun, approval: SwarmAsk, choice: ApprovalChoice) {
  const key = approvalKey(run, approval);
  if (givenAnswer(key)) return;
  const given = { text: choice, failed: false };
  noteAnswer(key, given);
  const { request_id: requestId, command = '', description = '' } = approval;
  const asked = { requestId, command, description: withoutHelperLabel(description) };
  const result = await answerHelper(run.id, asked, choice);
  swarmRefresh();
  // The chat may have been closed meanwhile.
  if (givenAnswer(key) !== given) return;
  if (!result) forgetAnswer(key);
  else if (!result.ok) noteAnswer(key, { ...given, ended: { approval, ...tappedOutcome(choice, result) } });
}
