import type { ApiRequest, Fetch } from '../client-options';

/** The calls of coding projects. */
export class FactoryApi {
  constructor(
    protected readonly api: ApiRequest,
    protected readonly edge: ApiRequest,
    protected readonly http: () => Fetch,
  ) {}
}
