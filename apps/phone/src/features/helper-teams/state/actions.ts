// What people do about helpers. What comes of it, the run tells.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import type { SwarmAsk, SwarmMember, SwarmMessage, SwarmRun } from '@ruvo/client/helper-teams/records';
import type { TeamMode } from '@ruvo/client/helper-teams/team-choice';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { writeDraft } from '#/state/outbox/drafts';
import { answerKey, givenAnswer, noteAnswer } from './given-answers';
import { swarmRefresh } from './swarm-store';

const ANSWER_LIMIT_MS = 30_000;

/** Whether the service has heard it. */
async function isHeard(send: () => Promise<unknown>): Promise<boolean> {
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
async function answer(key: string, text: string, send: () => Promise<unknown>): Promise<boolean> {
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
  const heard = await answer(key, text, () => ostrel.swarm.answer(id, question.id, text));
  if (heard && !account.aborted) writeDraft(key, '');
}

export const chooseTeam = ({ id }: SwarmRun, question: SwarmMessage, mode: TeamMode) =>
  answer(answerKey(id, question.id), mode, () => ostrel.swarm.answer(id, question.id, mode));

export type HelperChoice = 'once' | 'session' | 'deny';

export const answerApproval = ({ id }: SwarmRun, { request_id }: SwarmAsk, choice: HelperChoice) =>
  answer(answerKey(id, request_id), choice, () => ostrel.swarm.approve(id, request_id, choice));
