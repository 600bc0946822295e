/*
 * Turns each administrator's call into one request under `/v1/admin` and hands the server's answer
 * back unread, typed `unknown`, so a caller has to check its shape before using it. The class
 * holds nothing but the request function it was given, which `AccountDomain` passes in as its own
 * `api`; sign-in, time limits and errors are therefore whatever that function makes of them.
 */
import { qs } from '../calls/query-string';
import { del, path, post } from '../calls/request-options';
import type { ApiRequest } from '../client-options';

/** What the service's own administrators call. */
export class AdminApi {
  constructor(private readonly api: ApiRequest) {}

  users(filters: object = {}): Promise<unknown> {
    return this.api(`/v1/admin/users${qs(filters)}`);
  }

  instances(): Promise<unknown> {
    return this.api('/v1/admin/instances');
  }

  action(id: string, action: string): Promise<unknown> {
    return this.api(`${path`/v1/admin/instances/${id}`}/${action}`, post());
  }

  /**
   * The default is sent too, not left to the server: `logs('a')` asks for
   * `/v1/admin/instances/a/logs?tail=200`.
   */
  logs(id: string, tail = 200): Promise<unknown> {
    return this.api(path`/v1/admin/instances/${id}/logs?tail=${tail}`);
  }

  stats(): Promise<unknown> {
    return this.api('/v1/admin/stats');
  }

  instanceEnv(id: string): Promise<unknown> {
    return this.api(path`/v1/admin/instances/${id}/env`);
  }

  alerts(filters: object = {}): Promise<unknown> {
    return this.api(`/v1/admin/alerts${qs(filters)}`);
  }

  usage(days = 30): Promise<unknown> {
    return this.api(path`/v1/admin/usage?days=${days}`);
  }

  deleteTestAccount(id: string): Promise<unknown> {
    return this.api(path`/v1/admin/test-accounts/${id}`, del());
  }
}
