/*
 * Shows a card and the questions for each run of helpers that a turn's steps began, and takes the
 * steps that such cards replace out of the turn's own list. Both look up the step's id in the map
 * from RunsByStepContext, so they have to agree on the same provider above them. While mounted,
 * the turn also reports the ids of its approvals to the live-approvals state.
 */
import { isDelegation } from '@ruvo/client/helper-teams/assign-runs';
import type { ToolStep, Turn } from '@ruvo/client/transcript/turns';
import { use, useLayoutEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { CARD_WIDTH } from '#/design/layout-widths';
import { space } from '#/design/theme';
import { ChatSessionContext } from '#/state/chats/chat-session';
import { RunCard } from './card/RunCard';
import { RunQuestions } from './questions/RunQuestions';
import { noteLiveApprovals } from './state/live-approvals';
import { useSwarmRun } from './state/swarm-store';
import { RunsByStepContext } from './turn-runs';

/** Without the steps for which a card of their helpers stands. */
export function useOwnSteps({ steps }: Turn): ToolStep[] {
  const runs = use(RunsByStepContext);
  return useMemo(() => {
    // Until one of its steps has a run, a turn keeps its delegation steps, so that they don't
    // vanish with no card in their place. From the first run on, all of its delegation steps go.
    const hasTeam = runs.size > 0 && steps.some(({ id }) => runs.has(id));
    return hasTeam ? steps.filter((step) => !isDelegation(step)) : steps;
  }, [runs, steps]);
}

/** The helpers that a turn has sent out, and what they ask. */
export function TurnTeams({ turn: { id, text, steps, approvals } }: { turn: Turn }) {
  const runs = use(RunsByStepContext);
  useLayoutEffect(() => {
    // Approvals without a requestId are left out.
    noteLiveApprovals(id, approvals?.flatMap(({ requestId }) => requestId ?? []) ?? []);
  }, [id, approvals]);
  // Kept apart from the effect above and bound to the id alone: the list is emptied when the turn
  // goes or its id changes, not each time its approvals do.
  useLayoutEffect(() => () => noteLiveApprovals(id, []), [id]);
  return steps.map(({ id: step, textOffset }) => {
    const runId = runs.get(step);
    // Told means that text follows the step: with the step at offset 40, a text of 55 characters
    // counts, but one that adds only blanks after 40 doesn't.
    return runId && <TeamRun key={runId} runId={runId} isTold={text.trimEnd().length > textOffset} />;
  });
}

function TeamRun({ runId, isTold }: { runId: string; isTold: boolean }) {
  const run = useSwarmRun(use(ChatSessionContext)?.sessionId, runId);
  if (!run) return null;
  return (
    <View style={styles.run}>
      <RunCard run={run} isTold={isTold} />
      <RunQuestions run={run} />
    </View>
  );
}

const styles = StyleSheet.create({ run: { ...CARD_WIDTH, gap: space(3) } });
