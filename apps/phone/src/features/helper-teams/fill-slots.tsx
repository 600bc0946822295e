import { turnSlots } from '#/features/thread/answer/turn-slots';
import { TurnTeams, useOwnSteps } from './TurnTeams';

/** Shows teams of helpers in chats. */
export function fillTeamSlots() {
  // Each is read when it is first drawn.
  turnSlots.useOwnSteps = (turn) => useOwnSteps(turn);
  turnSlots.HelperTeams = (props) => <TurnTeams {...props} />;
}
