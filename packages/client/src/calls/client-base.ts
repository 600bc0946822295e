// Every HTTP call of the client: on the account service ("api") or on the user's own instance ("edge"), with the
// access token, one renewal after a refusal, and a pause while the instance is overloaded.

import type { DeviceInfo } from '@ruvo/protocol/account/device';
import type { ApiRequest, Base, ClientOptions, Fetch, RequestOptions } from '../client-options';
import { FactoryApi } from '../coding/factory-api';
import { KNOW } from '../constants';
import { SwarmLiveApi } from '../helper-teams/swarm-live-api';
import { WorkApi } from '../organization/work-api';
import { TokenKeeper } from '../sign-in/token-keeper';
import { AccountEvents } from '../socket/account-event-hub';
import { ShopifyApi } from '../stores/shopify-api';
import { ScreensApi } from '../streams/screens-api';
import { TimeApi } from '../time/time-api';
import { UserAgentsApi } from '../time/user-agents-api';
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
import { post } from './request-options';

export class ClientBase extends TokenKeeper {
  /** Until then, reads of the instance are refused without being sent. Epoch milliseconds. */
  instanceHoldUntil = 0;
  instanceHoldMessage = 'Ruvo AI is busy right now.';
  /** The hold ends with the sign-in: the next account has an instance of its own. */
  private isHoldCurrent = this.markSignIn();

  // Each feature's own calls. They are given functions instead of the client, and must not call them while being
  // built.
  readonly work: WorkApi;
  readonly factory: FactoryApi;
  readonly shopify: ShopifyApi;
  readonly time: TimeApi;
  readonly agents: UserAgentsApi;
  readonly swarm: SwarmLiveApi;
  readonly events: AccountEvents;
  readonly screens: ScreensApi;

  protected readonly api: ApiRequest = (path, options) => this.request('api', path, options);
  protected readonly edge: ApiRequest = (path, options) => this.request('edge', path, options);

  constructor(opts: ClientOptions) {
    super(opts);
    const { api, edge } = this;
    this.work = new WorkApi(api, (path) => this.raw('api', path));
    this.factory = new FactoryApi(api, edge, () => this.f);
    this.shopify = new ShopifyApi(api);
    this.time = new TimeApi(api);
    this.agents = new UserAgentsApi(api);
    this.swarm = new SwarmLiveApi(edge, () => this.events);
    this.events = new AccountEvents();
    this.screens = new ScreensApi({
      get: (path) => edge(path),
      post: (path, json) => edge(path, post(json)),
      stream: (path, signal) => this.openStream(path, { signal }),
      edgeUrl: () => this.opts.edgeUrl,
    });
  }

  /** How this device presents itself when it signs in. */
  async deviceInfo(): Promise<DeviceInfo> {
    const { publicKey } = await this.opts.deviceKey();
    return { ...this.opts.device, publicKey };
  }

  /** The parsed answer of a call; undefined when it has none. */
  async request<T = unknown>(
    base: Base,
    path: string,
    options?: RequestOptions,
    retried?: boolean,
  ): Promise<T> {
    return readJson(await this.raw(base, path, options, retried));
  }

  /** The answer itself, its body unread. Fails with an `OstrelApiError` unless it is a success. */
  async raw(
    base: Base,
    path: string,
    options: RequestOptions = {},
    retried = false,
    http: Fetch = this.f,
  ): Promise<Response> {
    const sameSignIn = this.markSignIn();
    const tokenToSend = () => (options.auth === false ? null : this.tokenOf(sameSignIn));
    const token = await tokenToSend();
    let response = await this.send(base, path, options, token, http);
    if (response.status === 401 && token && !retried && sameSignIn()) {
      // Another call may have renewed the token in the meantime.
      if (token === this.tokens?.accessToken) await this.refresh();
      response = await this.send(base, path, options, await tokenToSend(), http);
    }
    if (response.ok) return response;

    const error = await toError(response);
    const busy = isInstancePath(base, path) && isInstanceUnavailable(error);
    if (busy && sameSignIn()) this.holdInstance(error);
    throw error;
  }

  /** An event stream on the edge base, with a body that arrives chunk by chunk. */
  openStream(path: string, options: RequestOptions = {}): Promise<Response> {
    const headers = { ...options.headers, accept: 'text/event-stream' };
    return this.raw('edge', path, { ...options, headers }, false, this.opts.streamFetch ?? this.f);
  }

  clearInstanceHold(): void {
    this.instanceHoldUntil = 0;
  }

  /** Makes the instance read the account settings again. */
  refreshInstanceSettings(): Promise<unknown> {
    return this.edge(`${KNOW}/settings/refresh`, post());
  }

  /** A call that one account began must not go out with the token of the next. */
  private async tokenOf(sameSignIn: () => boolean): Promise<string | null> {
    const token = await this.accessToken();
    if (!sameSignIn()) throw abortError('The sign-in that began this call has ended.');
    return token;
  }

  private send(
    base: Base,
    path: string,
    { json, auth, ...options }: RequestOptions,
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
    if (base === 'edge') return this.opts.edgeUrl;
    return (credentials === 'include' && this.opts.directApiUrl) || this.opts.apiUrl;
  }

  private holdInstance({ retryAfterMs = HOLD_DEFAULT_MS, message }: OstrelApiError) {
    this.isHoldCurrent = this.markSignIn();
    this.instanceHoldUntil = this.clock.now() + Math.min(HOLD_MAX_MS, Math.max(1000, retryAfterMs));
    this.instanceHoldMessage = message;
  }

  private refuseWhileHeld() {
    const retryAfterMs = this.instanceHoldUntil - this.clock.now();
    // One that ends later than any can was made before the clock was set back.
    if (retryAfterMs <= 0 || retryAfterMs > HOLD_MAX_MS || !this.isHoldCurrent()) return;
    throw new OstrelApiError(429, INSTANCE_UNAVAILABLE, this.instanceHoldMessage, { retryAfterMs });
  }
}

/** An id out of a link may be "..", which would lead the call to another address than the one it is meant for. */
const CLIMBING = /^[^?#]*\/\.\.?(?:[/?#]|$)/;

const isInstancePath = (base: Base, path: string) => base === 'edge' && path.startsWith('/u/');
const isRead = (method = 'GET') => ['GET', 'HEAD'].includes(method.toUpperCase());
