/*
 * Draws helper teams from sample data, together with the questions they ask. Once the page has
 * mounted, an effect notes a failed answer for each entry of the table below. The notes are found
 * again by key, so the keys are built from the same sample teams that the specimens draw.
 */
import { answerKey } from '@ruvo/client/helper-teams/answer-key';
import { useEffect } from 'react';
import { RunCard } from '#/features/helper-teams/card/RunCard';
import { RunQuestions } from '#/features/helper-teams/questions/RunQuestions';
import { approvalKey, noteAnswer } from '#/features/helper-teams/state/given-answers';
import { Specimen } from '#/gallery/Specimen';
import { askingTeam, endedTeam, finishedTeam, longTeam, teamOfTwelve } from '#/gallery/sample-teams';

/**
 * Pairs of key and answer text. A question is keyed by team id and a number, an approval by the
 * team and the approval itself, with "once" as its answer.
 */
const UNHEARD = [
  [answerKey(askingTeam.id, 2), '40 €'],
  ...askingTeam.approvals.map((approval) => [approvalKey(askingTeam, approval), 'once'] as const),
  [answerKey(endedTeam.id, 1), 'In a garden, unless it rains'],
] as const;

/** Helpers at work, and what they ask. */
export function HelperTeams() {
  // The empty dependency list notes the answers once per mount, after the first drawing.
  useEffect(() => {
    for (const [key, text] of UNHEARD) noteAnswer(key, { text, failed: true });
  }, []);
  return (
    <>
      <Specimen title="A team of twelve" bare>
        <RunCard run={teamOfTwelve} />
      </Specimen>
      <Specimen title="At its end" bare>
        <RunCard run={finishedTeam} isTold />
      </Specimen>
      <Specimen title="With long goals" bare>
        <RunCard run={longTeam} />
      </Specimen>
      <Specimen title="What helpers ask" bare>
        <RunQuestions run={askingTeam} />
      </Specimen>
      <Specimen title="What was asked when the team was stopped" bare>
        <RunCard run={endedTeam} />
        <RunQuestions run={endedTeam} />
      </Specimen>
    </>
  );
}
