import type { AgentTask } from '@ruvo/protocol/organization/work-records';
import { work } from '#/features/work/work-store';
import { answered } from '#/state/connection/answered';

export const MOST_TASKS = 100;
const LIMIT_MS = 5000;

/** How a task stands after an answer that may only have got lost. Nothing, while nobody can tell. */
export const findTask = (agentId: string, isIt: (task: AgentTask) => boolean) =>
  answered(() => work.tasks(agentId, { limit: MOST_TASKS }), LIMIT_MS).then(
    (tasks) => tasks.find(isIt),
    () => undefined,
  );
