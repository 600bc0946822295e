// AI teammates: their tasks, and the access that members lend them.

import type { AgentStage, PatchAgentBody } from '@ruvo/protocol/organization/teammates';
import type {
  AgentDelegation,
  AgentScorecard,
  AgentTask,
  WorkAgent,
} from '@ruvo/protocol/organization/work-records';
import { query } from '../calls/query-string';
import { del, patch, path, post } from '../calls/request-options';
import type { OrgCalls } from './org-calls';
import { readAgent, readDelegation, readTask } from './read-rows';

/**
 * Lists of teammates, tasks and delegations pass through their row readers. A single one, as from
 * `agent` or `createTask`, is typed but comes as the service sent it, without what those readers
 * do.
 */
export const teammatesApi = ({ api, rows }: OrgCalls) => ({
  agents(): Promise<WorkAgent[]> {
    return rows('/v1/agents', 'agents', readAgent);
  },

  agent(id: string): Promise<WorkAgent> {
    return api(path`/v1/agents/${id}`);
  },

  createAgent(body: object): Promise<unknown> {
    return api('/v1/agents', post(body));
  },

  updateAgent(id: string, body: PatchAgentBody): Promise<WorkAgent> {
    return api(path`/v1/agents/${id}`, patch(body));
  },

  deleteAgent(id: string): Promise<unknown> {
    return api(path`/v1/agents/${id}`, del());
  },

  setStage(id: string, stage: AgentStage, extra: object = {}): Promise<WorkAgent> {
    // `extra` is spread last, so a `stage` in it would win over the argument.
    return api(path`/v1/agents/${id}/stage`, post({ stage, ...extra }));
  },

  createTask(id: string, body: object): Promise<AgentTask> {
    // `input` is sent even when the caller has none. One in `body` replaces the empty object as a
    // whole.
    return api(path`/v1/agents/${id}/tasks`, post({ input: {}, ...body }));
  },

  tasks(id: string, filter: object = {}): Promise<AgentTask[]> {
    // The query is appended after the tagged template, so it isn't one of the values that `path`
    // is given.
    return rows(path`/v1/agents/${id}/tasks` + query(filter), 'tasks', readTask);
  },

  acceptTask(id: string, taskId: string, note?: string): Promise<AgentTask | undefined> {
    // An empty note is left out, and the body is then `{}`. `rejectTask` does the same and differs
    // only in its path.
    return api(path`/v1/agents/${id}/tasks/${taskId}/accept`, post(note ? { note } : {}));
  },

  rejectTask(id: string, taskId: string, note?: string): Promise<AgentTask | undefined> {
    return api(path`/v1/agents/${id}/tasks/${taskId}/reject`, post(note ? { note } : {}));
  },

  scorecard(id: string): Promise<AgentScorecard> {
    return api(path`/v1/agents/${id}/scorecard`);
  },

  templates(): Promise<unknown[]> {
    return rows('/v1/agents/templates', 'templates');
  },

  fromKit(body: object): Promise<unknown> {
    return api('/v1/agents/from-kit', post(body));
  },

  delegations(agentId?: string): Promise<AgentDelegation[]> {
    return rows(`/v1/delegations${query({ agentId })}`, 'delegations', readDelegation);
  },

  delegate(body: object): Promise<unknown> {
    // `resources` is an empty object unless the body brings its own.
    return api('/v1/delegations', post({ resources: {}, ...body }));
  },

  revokeDelegation(id: string): Promise<unknown> {
    return api(path`/v1/delegations/${id}`, del());
  },
});
