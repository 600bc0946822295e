import type { Base, RequestOptions } from '../client-options';

/** What the education service is called with. */
export interface EduClient {
  request<T>(base: Base, path: string, options?: RequestOptions): Promise<T>;
  raw(base: Base, path: string, options?: RequestOptions): Promise<Response>;
}

export class EduCalls {
  constructor(private readonly client: EduClient) {}

  protected readonly api = <T = unknown>(path: string, options?: RequestOptions): Promise<T> =>
    this.client.request<T>('api', `/v1${path}`, options);

  /** The answer, its body unread. */
  protected readonly raw = (path: string, options?: RequestOptions): Promise<Response> =>
    this.client.raw('api', `/v1${path}`, options);

  protected readonly text = async (path: string): Promise<string> => (await this.raw(path)).text();
}
