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
import { KnowledgeApi } from './knowledge-api';

export class TeammatesApi extends KnowledgeApi {
  agents(): Promise<WorkAgent[]> {
    return this.rows('/v1/agents', 'agents');
  }

  agent(id: string): Promise<WorkAgent> {
    return this.api(path`/v1/agents/${id}`);
  }

  createAgent(body: object): Promise<unknown> {
    return this.api('/v1/agents', post(body));
  }

  updateAgent(id: string, body: PatchAgentBody): Promise<WorkAgent> {
    return this.api(path`/v1/agents/${id}`, patch(body));
  }

  deleteAgent(id: string): Promise<unknown> {
    return this.api(path`/v1/agents/${id}`, del());
  }

  setStage(id: string, stage: AgentStage, extra: object = {}): Promise<WorkAgent> {
    return this.api(path`/v1/agents/${id}/stage`, post({ stage, ...extra }));
  }

  createTask(id: string, body: object): Promise<AgentTask> {
    return this.api(path`/v1/agents/${id}/tasks`, post({ input: {}, ...body }));
  }

  tasks(id: string, filter: object = {}): Promise<AgentTask[]> {
    return this.rows(path`/v1/agents/${id}/tasks` + query(filter), 'tasks');
  }

  acceptTask(id: string, taskId: string, note?: string): Promise<AgentTask | undefined> {
    return this.api(path`/v1/agents/${id}/tasks/${taskId}/accept`, post(note ? { note } : {}));
  }

  rejectTask(id: string, taskId: string, note?: string): Promise<AgentTask | undefined> {
    return this.api(path`/v1/agents/${id}/tasks/${taskId}/reject`, post(note ? { note } : {}));
  }

  scorecard(id: string): Promise<AgentScorecard> {
    return this.api(path`/v1/agents/${id}/scorecard`);
  }

  templates(): Promise<unknown[]> {
    return this.rows('/v1/agents/templates', 'templates');
  }

  fromKit(body: object): Promise<unknown> {
    return this.api('/v1/agents/from-kit', post(body));
  }

  delegations(agentId?: string): Promise<AgentDelegation[]> {
    return this.rows(`/v1/delegations${query({ agentId })}`, 'delegations');
  }

  delegate(body: object): Promise<unknown> {
    return this.api('/v1/delegations', post({ resources: {}, ...body }));
  }

  revokeDelegation(id: string): Promise<unknown> {
    return this.api(path`/v1/delegations/${id}`, del());
  }
}
