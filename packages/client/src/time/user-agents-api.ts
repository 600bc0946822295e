/*
 * Turns each action on a person's helpers into one request under "/v1" and returns the answer
 * unchecked. Lists go through `rows`, which unwraps them, and the rest hand back what `api` gives.
 */
import type { UserAgentInput, UserAgentPatch } from '@ruvo/protocol/time/user-agents';
import { del, listIn, patch, path, post } from '../calls/request-options';
import type { ApiRequest } from '../client-options';

/** The calls of the helpers that a person keeps. Their records pass through as the service has them. */
export class UserAgentsApi {
  constructor(private readonly api: ApiRequest) {}

  /**
   * The service may answer with a bare list or with an object that holds it under `name`.
   */
  private async rows(url: string, name: string): Promise<unknown[]> {
    const answer = await this.api(url);
    return Array.isArray(answer) ? answer : listIn(answer, name);
  }

  /**
   * Arrow functions as fields keep `this` when they are passed on as callbacks.
   */
  list = () => this.rows('/v1/user-agents', 'agents');
  get = (id: string) => this.api(path`/v1/user-agents/${id}`);
  create = (agent: UserAgentInput) => this.api('/v1/user-agents', post(agent));
  update = (id: string, change: UserAgentPatch) => this.api(path`/v1/user-agents/${id}`, patch(change));
  remove = (id: string) => this.api(path`/v1/user-agents/${id}`, del());
  pause = (id: string) => this.api(path`/v1/user-agents/${id}/pause`, post());
  resume = (id: string) => this.api(path`/v1/user-agents/${id}/resume`, post());
  /**
   * An empty message is left out like a missing one, and the body is then an empty object.
   */
  wake = (id: string, message?: string) =>
    this.api(path`/v1/user-agents/${id}/run`, post(message ? { message } : {}));
  stop = (id: string) => this.api(path`/v1/user-agents/${id}/stop`, post());
  activity = (id: string, limit = 50) =>
    this.rows(path`/v1/user-agents/${id}/activity?limit=${limit}`, 'activity');
  needsYou = () => this.rows('/v1/needs-you', 'items');
}
