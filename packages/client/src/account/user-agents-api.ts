import type { ApiRequest } from '../client-options';

/** The calls of the user's own agents. */
export class UserAgentsApi {
  constructor(protected readonly api: ApiRequest) {}
}
