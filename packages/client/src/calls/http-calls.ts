// Every HTTP call of the client: on the account service ("api") or on the user's own instance ("edge"), with the
// access token, one renewal after a refusal, and a pause while the instance is overloaded.

import type { AuthTokens, Base, ClientOptions, Fetch, RequestOptions } from '../client-options';
import type { Clock } from '../clock';
import { readText } from '../streams/read-body';
import { abortError } from './abort-error';
import {
  HOLD_DEFAULT_MS,
  HOLD_MAX_MS,
  INSTANCE_UNAVAILABLE,
  isInstanceUnavailable,
  OstrelApiError,
  toError,
} from './errors';
import { readJson } from './read-json';
import type { ServerTime } from './server-time';
import { CALL_LIMIT_MS, sendingMs, withTimeLimit } from './time-limit';

/** Whose calls they are. */
interface Caller {
  readonly opts: ClientOptions;
  readonly f: Fetch;
  readonly clock: Clock;
  readonly serverTime: ServerTime;
  readonly tokens: AuthTokens | null;
  accessToken(): Promise<string | null>;
  refresh(): Promise<void>;
  markSignIn(): () => boolean;
}

export class HttpCalls {
  /** Until then, reads of the instance are refused without being sent. Epoch milliseconds. */
  instanceHoldUntil = 0;
  instanceHoldMessage = 'Ruvo AI is busy right now.';
  /** The hold ends with the sign-in: the next account has an instance of its own. */
  private isHoldCurrent = () => false;

  constructor(private readonly client: Caller) {}

  /** The parsed answer of a call; undefined when it has none. */
  async request<T = unknown>(
    base: Base,
    path: string,
    options: RequestOptions = {},
    retried = false,
  ): Promise<T> {
    const sameSignIn = this.client.markSignIn();
    const sendingFetch = options.isLong ? this.client.opts.sendingFetch : undefined;
    const ask = async (signal: AbortSignal, goOn: () => void) => {
      const http: Fetch = sendingFetch ? (url, init = {}) => sendingFetch(url, init, goOn) : this.client.f;
      const response = await this.ask(base, path, { ...options, signal }, retried, http);
      const hear = () => {
        refuseLate(options, sameSignIn);
        goOn();
        options.onPiece?.();
      };
      hear();
      const text = readText(response, hear, signal);
      const answer = options.asText ? ((await text) as T) : await readJson<T>(response, text);
      refuseLate(options, sameSignIn);
      return answer;
    };
    const limitMs = sendingFetch ? limitOf({ ...options, body: null }) : limitOf(options);
    return withTimeLimit(this.client.clock, limitMs, ask, options.signal);
  }

  /**
   * The answer itself, its body unread. Fails with an `OstrelApiError` unless it is a success. The time limit ends with
   * the headers: after that, only the caller's own signal ends the body.
   */
  async raw(
    base: Base,
    path: string,
    options: RequestOptions = {},
    retried = false,
    http: Fetch = this.client.f,
  ): Promise<Response> {
    const call = new AbortController();
    const abort = () => call.abort();
    if (options.signal?.aborted) abort();
    options.signal?.addEventListener('abort', abort, { once: true });
    return withTimeLimit(this.client.clock, limitOf(options), (limit) => {
      limit.addEventListener('abort', abort);
      return this.ask(base, path, { ...options, signal: call.signal }, retried, http);
    });
  }

  private async ask(
    base: Base,
    path: string,
    options: RequestOptions,
    retried: boolean,
    http: Fetch,
  ): Promise<Response> {
    const sameSignIn = this.client.markSignIn();
    const tokenToSend = () => (options.auth === false ? null : this.tokenOf(sameSignIn));
    const answerTo = async (token: string | null) => {
      const askedAt = this.client.clock.elapsed();
      const response = await this.send(base, path, options, token, http);
      this.client.serverTime.hear(response, askedAt);
      if (isLate(options, sameSignIn)) void response.body?.cancel().catch(() => {});
      refuseLate(options, sameSignIn);
      return response;
    };
    const token = await tokenToSend();
    let response = await answerTo(token);
    if (response.status === 401 && token && !retried && sameSignIn()) {
      // Another call may have renewed the token in the meantime.
      if (token === this.client.tokens?.accessToken) await this.client.refresh();
      response = await answerTo(await tokenToSend());
    }
    if (response.ok) return response;

    const error = await toError(response, base === 'edge');
    refuseLate(options, sameSignIn);
    const busy = isInstancePath(base, path) && isInstanceUnavailable(error);
    if (busy && sameSignIn()) this.holdInstance(error);
    throw error;
  }

  /** An event stream on the edge base, with a body that arrives chunk by chunk. Its reader says how long it may be silent. */
  openStream(path: string, options: RequestOptions = {}): Promise<Response> {
    const headers = { ...options.headers, accept: 'text/event-stream' };
    return this.ask(
      'edge',
      path,
      { ...options, headers },
      false,
      this.client.opts.streamFetch ?? this.client.f,
    );
  }

  clearInstanceHold(): void {
    this.instanceHoldUntil = 0;
  }

  /** A call that one account began must not go out with the token of the next. */
  private async tokenOf(sameSignIn: () => boolean): Promise<string | null> {
    const token = await this.client.accessToken();
    if (!sameSignIn()) throw signInEnded();
    return token;
  }

  private send(
    base: Base,
    path: string,
    { json, auth, asText, limitMs, isLong, endsSignIn, onPiece, ...options }: RequestOptions,
    token: string | null,
    http: Fetch,
  ): Promise<Response> {
    const headers = { ...options.headers };
    if (json !== undefined) headers['content-type'] = 'application/json';
    if (token) headers.authorization = `Bearer ${token}`;
    if (CLIMBING.test(path)) throw new OstrelApiError(404, 'not_found', 'There is no such address.');
    if (isInstancePath(base, path) && isRead(options.method)) this.refuseWhileHeld();

    const body = json === undefined ? options.body : JSON.stringify(json);
    return http(this.baseUrl(base, options) + path, { ...options, headers, body });
  }

  private baseUrl(base: Base, { credentials }: RequestOptions): string {
    if (base === 'edge') return this.client.opts.edgeUrl;
    return (credentials === 'include' && this.client.opts.directApiUrl) || this.client.opts.apiUrl;
  }

  private holdInstance({ retryAfterMs = HOLD_DEFAULT_MS, message }: OstrelApiError) {
    this.isHoldCurrent = this.client.markSignIn();
    this.instanceHoldUntil = this.client.clock.now() + Math.min(HOLD_MAX_MS, Math.max(1000, retryAfterMs));
    this.instanceHoldMessage = message;
  }

  private refuseWhileHeld() {
    const retryAfterMs = this.instanceHoldUntil - this.client.clock.now();
    // One that ends later than any can was made before the clock was set back.
    if (retryAfterMs <= 0 || retryAfterMs > HOLD_MAX_MS || !this.isHoldCurrent()) return;
    throw new OstrelApiError(429, INSTANCE_UNAVAILABLE, this.instanceHoldMessage, { retryAfterMs });
  }
}

/** An id out of a link may be "..", which would lead the call to another address than the one it is meant for. */
const CLIMBING = /^[^?#]*\/\.\.?(?:[/?#]|$)/;

const signInEnded = () => abortError('The sign-in that began this call has ended.');

/** What one account asked for must not reach the next. */
const isLate = ({ auth, endsSignIn }: RequestOptions, sameSignIn: () => boolean) =>
  auth !== false && !endsSignIn && !sameSignIn();

function refuseLate(options: RequestOptions, sameSignIn: () => boolean) {
  if (isLate(options, sameSignIn)) throw signInEnded();
}

const limitOf = ({ limitMs = CALL_LIMIT_MS, body }: RequestOptions) => limitMs + sendingMs(body);

const isInstancePath = (base: Base, path: string) => base === 'edge' && path.startsWith('/u/');
const isRead = (method = 'GET') => ['GET', 'HEAD'].includes(method.toUpperCase());
