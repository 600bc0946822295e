import { THINKING_LIMIT_MS } from '../calls/time-limit';
import type { ApiRequest, Base, RequestOptions } from '../client-options';

/** What the education service is called with. */
export interface EduClient {
  request<T>(base: Base, path: string, options?: RequestOptions): Promise<T>;
  raw(base: Base, path: string, options?: RequestOptions): Promise<Response>;
}

export interface EduCalls {
  api: ApiRequest;
  text(path: string): Promise<string>;
  /** The answer, its body unread. */
  raw(path: string, options?: RequestOptions): Promise<Response>;
}

const limitMs = THINKING_LIMIT_MS;

export function eduCalls(client: EduClient): EduCalls {
  // Whatever is changed, the assistant may have to look at it first: an answer, a photo, a source.
  const api: ApiRequest = (path, options) =>
    client.request('api', `/v1${path}`, options?.method ? { limitMs, ...options } : options);
  return {
    api,
    text: (path) => api(path, { asText: true, limitMs }),
    raw: (path, options) => client.raw('api', `/v1${path}`, { limitMs, ...options }),
  };
}
