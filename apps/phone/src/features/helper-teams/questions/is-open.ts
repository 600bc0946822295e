import type { SwarmMessage, SwarmRun } from '@ruvo/client/helper-teams/records';
import { effectiveRunStatus } from '@ruvo/client/helper-teams/run-views';
import { isSwarmRunActive } from '@ruvo/client/helper-teams/statuses';

/** Whether a helper still waits for the answer. */
export const isOpen = (run: SwarmRun, question: SwarmMessage, answer: SwarmMessage | null) =>
  !answer && !question.read_at && isSwarmRunActive(effectiveRunStatus(run));
