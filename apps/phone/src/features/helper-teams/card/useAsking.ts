import { answerKey } from '@ruvo/client/helper-teams/answer-key';
import type { SwarmRun } from '@ruvo/client/helper-teams/records';
import { effectiveRunStatus, openQuestions } from '@ruvo/client/helper-teams/run-views';
import { isMemberActive, isSwarmRunActive } from '@ruvo/client/helper-teams/statuses';
import { approvalKey, useGivenAnswers } from '#/features/helper-teams/state/given-answers';

/** The helpers that wait for their user: not for an answer that is on its way, nor when it is too late for one. */
export function useAsking(run: SwarmRun): ReadonlySet<string | undefined> {
  const given = useGivenAnswers();
  if (!isSwarmRunActive(effectiveRunStatus(run))) return new Set();
  const asks = [
    ...openQuestions(run).map(({ id, from_id }) => ({ key: answerKey(run.id, id), member: from_id })),
    ...run.approvals.map((ask) => ({ key: approvalKey(run, ask), member: ask.member_id })),
  ];
  const waits = ({ key, member = '' }: (typeof asks)[number]) => {
    const status = run.members.get(member)?.status;
    return given.get(key)?.failed !== false && status !== undefined && isMemberActive(status);
  };
  return new Set(asks.filter(waits).map(({ member }) => member));
}
