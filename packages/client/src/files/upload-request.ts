// Requests of an upload. A lost connection and a fault of the server are no reason to give up: each is tried again, more and
// more slowly.

import { recordOf } from '@ruvo/protocol/values/json-record';
import { abortError } from '../calls/abort-error';
import { OstrelApiError } from '../calls/errors';
import type { RequestOptions } from '../client-options';
import type { Clock } from '../clock';
import { abortableSleep } from '../streams/abortable-sleep';

/** What an upload needs of the client. */
export interface UploadClient {
  readonly clock: Clock;
  request<T>(base: 'edge', path: string, options: RequestOptions): Promise<T>;
}

export interface Patience {
  signal?: AbortSignal;
  /** How often a request is tried again. */
  retries?: number;
  /** The wait before the first of these. Each further one is twice as long. */
  retryDelayMs?: number;
}

interface UploadRequest {
  path: string;
  /** Made anew for each attempt. */
  options: () => RequestOptions | Promise<RequestOptions>;
  onRetry?: () => void;
}

/** When a silent request counts as lost. Each carries only a part of a large file, so an upload that goes on has all the time it needs. */
const SILENCE_MS = 30_000;

export const uploadRequest = <T>(
  client: UploadClient,
  { path, options, onRetry }: UploadRequest,
  patience: Patience,
): Promise<T> => {
  const send = async () => {
    const { signal } = patience;
    return client.request<T>('edge', path, { ...(await options()), signal, limitMs: SILENCE_MS });
  };
  return patiently(client.clock, send, patience, onRetry);
};

export async function patiently<T>(
  clock: Clock,
  send: () => Promise<T>,
  { signal, retries = 3, retryDelayMs = 500 }: Patience,
  onRetry?: () => void,
): Promise<T> {
  for (let tries = 0; ; tries++) {
    if (signal?.aborted) throw uploadCancelled();
    try {
      return await send();
    } catch (error) {
      if (signal?.aborted || recordOf(error).name === 'AbortError') throw uploadCancelled();
      if (tries >= retries || !isPassing(error)) throw error;
    }
    onRetry?.();
    await abortableSleep(retryDelayMs * 2 ** tries, signal, clock);
  }
}

export const uploadCancelled = () => abortError('The upload was cancelled.');

/** "Not implemented" and "no room left" stay as they are. */
const LASTING = [501, 507];

function isPassing(error: unknown): boolean {
  if (error instanceof OstrelApiError) return error.status >= 500 && !LASTING.includes(error.status);
  return error instanceof TypeError || /network|fetch|socket|ECONN/i.test(String(recordOf(error).message));
}
