/*
 * Puts the hook and component for helper teams into the turn slots, then registers a refresh of
 * the swarm store with onResync.
 */
import { turnSlots } from '#/features/thread/answer/turn-slots';
import { onResync } from '#/state/registries';
import { swarmRefresh } from './state/swarm-store';
import { TurnTeams, useOwnSteps } from './TurnTeams';

export function enrolHelperTeams() {
  // Each is read when it is first drawn.
  turnSlots.useOwnSteps = (turn) => useOwnSteps(turn);
  turnSlots.HelperTeams = (props) => <TurnTeams {...props} />;
  onResync(() => swarmRefresh());
}
