/*
 * Lists a run's questions first and its requests for permission after them. A question whose meta
 * parses as a team choice gets its own card, any other the general one.
 */
import type { SwarmRun } from '@ruvo/client/helper-teams/records';
import { questions } from '@ruvo/client/helper-teams/run-views';
import { parseTeamChoiceMeta } from '@ruvo/client/helper-teams/team-choice';
import { memo } from 'react';
import { approvalKey, useGivenAnswers } from '#/features/helper-teams/state/given-answers';
import { useLiveApprovals } from '#/features/helper-teams/state/live-approvals';
import { HelperApproval } from './HelperApproval';
import { Question } from './Question';
import { TeamChoice } from './TeamChoice';

/** What the helpers of a run have asked, and what they need permission for. */
export const RunQuestions = memo(({ run }: { run: SwarmRun }) => {
  // Requests in this set are skipped below, so that they don't appear twice.
  const shownByTurns = useLiveApprovals();
  const given = useGivenAnswers();
  const approvals = new Map(run.approvals.map((ask) => [approvalKey(run, ask), ask]));
  // Brings back requests that have ended, so their outcome can still be seen after they leave the
  // run. Given answers aren't limited to this run, hence the key check. Setting a key that is
  // already there keeps its place in the Map.
  for (const [key, { ended }] of given) {
    if (ended && key === approvalKey(run, ended.approval)) approvals.set(key, ended.approval);
  }
  return (
    <>
      {questions(run).map(({ q, answer }) => {
        const choice = parseTeamChoiceMeta(q.meta);
        const asked = { run, question: q, answer };
        return choice ? (
          <TeamChoice key={q.id} {...asked} choice={choice} />
        ) : (
          <Question key={q.id} {...asked} />
        );
      })}
      {Array.from(approvals, ([key, approval]) =>
        shownByTurns.has(approval.request_id) ? null : (
          <HelperApproval key={key} run={run} approval={approval} />
        ),
      )}
    </>
  );
});
