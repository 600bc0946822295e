import type { ApiRequest } from '../client-options';

/** The organization's calls. */
export class WorkApi {
  constructor(
    protected readonly api: ApiRequest,
    /** For downloads: the answer of a GET, its body unread. */
    protected readonly download: (path: string) => Promise<Response>,
  ) {}
}
