import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import { num, str } from './read-values';

/** Any other `run_id` is that of a chat's run. */
export const SWARM_RUN_ID_PATTERN = /^run_[0-9a-f]{12}$/;

export const isSwarmRunId = (value: unknown): value is string =>
  typeof value === 'string' && SWARM_RUN_ID_PATTERN.test(value);

export const swarmRunIdOf = ({ swarm_run_id, run_id }: JsonRecord): string | null =>
  str(swarm_run_id) ?? (isSwarmRunId(run_id) ? run_id : null);

/** The run of a helper's event. Older servers don't name it. */
export function runIdOf(event: JsonRecord): string {
  const delegation = str(event.delegation_id);
  return swarmRunIdOf(event) ?? (delegation ? `d_${delegation}` : 'run_live');
}

export const memberIdOf = ({ member_id, subagent_id, task_index }: JsonRecord): string =>
  str(member_id) ?? str(subagent_id) ?? `task_${num(task_index) ?? 0}`;
