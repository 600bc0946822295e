/*
 * Builds the workflow part of the client from three calls that it is handed: `api` for a single
 * answer, `rows` for a list under a named key, and `download` for a file. It keeps no state, and
 * its answers stay `unknown`, so whoever calls must check them before use.
 */
import { query } from '../calls/query-string';
import { patch, path, post } from '../calls/request-options';
import type { OrgCalls } from './org-calls';

export const workflowsApi = ({ api, rows, download }: OrgCalls) => ({
  workflows(): Promise<unknown[]> {
    return rows('/v1/workflows', 'workflows');
  },

  workflow(id: string, version?: number): Promise<unknown> {
    return api(path`/v1/workflows/${id}` + query({ version }));
  },

  createWorkflow(body: object): Promise<unknown> {
    return api('/v1/workflows', post(body));
  },

  updateWorkflow(id: string, body: object): Promise<unknown> {
    return api(path`/v1/workflows/${id}`, patch(body));
  },

  workflowVersions(id: string): Promise<unknown[]> {
    return rows(path`/v1/workflows/${id}/versions`, 'versions');
  },

  rollbackWorkflow(id: string, version: number): Promise<unknown> {
    return api(path`/v1/workflows/${id}/rollback`, post({ version }));
  },

  rotateHookSecret(id: string): Promise<unknown> {
    return api(path`/v1/workflows/${id}/hook-secret`, post());
  },

  compileWorkflow(description: string, agentId?: string): Promise<unknown> {
    // An empty `agentId` is left out of the body just like a missing one.
    return api('/v1/workflows/compile', post({ description, ...(agentId && { agentId }) }));
  },

  startRun(id: string, body: object = {}): Promise<unknown> {
    // The order matters: a `payload` in `body` replaces the empty one, which is there for callers
    // who give none.
    return api(path`/v1/workflows/${id}/runs`, post({ payload: {}, ...body }));
  },

  runs(id: string, limit?: number): Promise<unknown[]> {
    return rows(path`/v1/workflows/${id}/runs` + query({ limit }), 'runs');
  },

  run(id: string): Promise<unknown> {
    return api(path`/v1/runs/${id}`);
  },

  replayRun(id: string, mode?: string): Promise<unknown> {
    // Without a mode the body is an empty object, not one with an empty `mode`.
    return api(path`/v1/runs/${id}/replay`, post(mode ? { mode } : {}));
  },

  estimate(id: string): Promise<unknown> {
    return api(path`/v1/workflows/${id}/estimate`);
  },

  uploadWorkflowFile(body: object): Promise<unknown> {
    return api('/v1/workflows/files', post(body));
  },

  async workflowFile(fileId: string): Promise<Blob> {
    // Resolves only once the whole body has been read.
    return (await download(`/v1/workflows/files${query({ fileId })}`)).blob();
  },
});
