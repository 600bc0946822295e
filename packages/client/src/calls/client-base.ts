// The lowest layer of the client. It holds the tokens of the signed-in device: keeps them in the store, renews them with a
// proof of the device key, and stays in step with other instances of the app that share the store.

import type { DeviceInfo } from '@ruvo/protocol/account/device';
import { refreshSigningString } from '@ruvo/protocol/approvals/proofs';
import type { User } from '../account/account-types';
import type {
  ApiRequest,
  AuthResponse,
  AuthTokens,
  Base,
  ClientOptions,
  Fetch,
  KeyValueStore,
  RequestOptions,
} from '../client-options';
import { type Clock, systemClock } from '../clock';
import { FactoryApi } from '../coding/factory-api';
import { KNOW, RENEWAL_KEY, TOKENS_KEY } from '../constants';
import { SwarmLiveApi } from '../helper-teams/swarm-live-api';
import { createWorkApi, type WorkApi } from '../organization/work-api';
import { inOrder } from '../sign-in/ordered-store';
import { type PeerChannel, type PeerHost, platformPeers } from '../sign-in/peers';
import { AccountEvents } from '../socket/account-event-hub';
import { ShopifyApi } from '../stores/shopify-api';
import { ScreensApi } from '../streams/screens-api';
import { tell } from '../tell';
import { TimeApi } from '../time/time-api';
import { UserAgentsApi } from '../time/user-agents-api';
import { isRefusal, type OstrelApiError, toError } from './errors';
import { HttpCalls } from './http-calls';
import { readJson } from './read-json';
import { post, withLimit } from './request-options';
import { ServerTime } from './server-time';
import { INSTANCE_LIMIT_MS, withTimeLimit } from './time-limit';

/** A token is renewed this long before it expires. */
const FRESH_MARGIN_MS = 30_000;
/** All calls wait for a renewal, so one whose answer got lost must end. */
const RENEWAL_LIMIT_MS = 30_000;
/** A proof that is older or newer than this by the server's clock may be refused. */
const CLOCK_TOLERANCE_MS = 30_000;
const RENEWAL_TRIES = 3;

export class ClientBase {
  tokens: AuthTokens | null = null;
  user: User | null = null;
  /** What the last sign-in had to say; the sign-in screen resets it. */
  lastNotice: string | null = null;
  /** Another tab has signed in to an account that this one doesn't have. The stored tokens are that account's now. */
  replaced = false;
  /** Called with every new access token. */
  readonly tokenListeners = new Set<(accessToken: string) => void>();
  readonly clock: Clock;
  readonly serverTime: ServerTime;
  /** The HTTP function. */
  readonly f: Fetch;

  /** `restore` has found out whether there is a sign-in. */
  private restored = false;
  /** The renewal under way. */
  private refreshing: Promise<void> | null = null;
  /** What the store was last told of one: it may have refused to keep it. */
  private lastRenewal: string | null = null;
  /** Counts sign-ins and sign-outs, but no renewals. `markSignIn` compares it. */
  private signIns = 0;
  /** The device id of the latest sign-in here. Stored tokens with another one come from another tab. */
  private lastDeviceId: string | null = null;
  /** The tokens held here have not been stored yet, so the stored ones are older. */
  private unsaved = false;
  private readonly store: KeyValueStore;
  private readonly peerHost: PeerHost;
  private readonly peers: PeerChannel | null;
  private readonly calls = new HttpCalls(this);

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
  protected readonly edge: ApiRequest = withLimit(
    (path, options) => this.request('edge', path, options),
    INSTANCE_LIMIT_MS,
  );

  constructor(readonly opts: ClientOptions) {
    this.clock = opts.clock ?? systemClock;
    this.serverTime = new ServerTime(this.clock);
    this.f = (url, init) => (opts.fetch ?? fetch)(url, init);
    this.store = inOrder(opts.store);
    this.peerHost = opts.peerHost ?? platformPeers();
    const { api, edge } = this;
    this.work = createWorkApi(api, (path) => this.raw('api', path));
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
    this.peers = this.openPeers();
  }

  get signedIn(): boolean {
    return this.tokens !== null;
  }

  get deviceId(): string | null {
    return this.tokens?.deviceId ?? null;
  }

  /** How this device presents itself when it signs in. */
  async deviceInfo(): Promise<DeviceInfo> {
    const { publicKey } = await this.opts.deviceKey();
    return { ...this.opts.device, publicKey };
  }

  /** The parsed answer of a call; undefined when it has none. */
  request<T = unknown>(base: Base, path: string, options?: RequestOptions, retried?: boolean): Promise<T> {
    return this.calls.request(base, path, options, retried);
  }

  /** The answer itself, its body unread. Only the headers have a time limit; the body ends with the caller's signal. */
  raw(
    base: Base,
    path: string,
    options?: RequestOptions,
    retried?: boolean,
    http?: Fetch,
  ): Promise<Response> {
    return this.calls.raw(base, path, options, retried, http);
  }

  /** An event stream on the edge base. Its reader says how long it may be silent. */
  openStream(path: string, options?: RequestOptions): Promise<Response> {
    return this.calls.openStream(path, options);
  }

  get instanceHoldUntil(): number {
    return this.calls.instanceHoldUntil;
  }

  get instanceHoldMessage(): string {
    return this.calls.instanceHoldMessage;
  }

  clearInstanceHold(): void {
    this.calls.clearInstanceHold();
  }

  /** Makes the instance read the account settings again. */
  refreshInstanceSettings(): Promise<unknown> {
    return this.edge(`${KNOW}/settings/refresh`, post());
  }

  /** Takes up the sign-in of an earlier start; true when there is one. */
  async restore(): Promise<boolean> {
    const sameSignIn = this.markSignIn();
    const stored = await this.stored();
    this.restored = true;
    if (sameSignIn()) this.tokens = stored;
    return this.signedIn;
  }

  /** Adopts the answer to a sign-in. */
  async save(response: AuthResponse): Promise<void> {
    this.countSignIn();
    await this.adopt(response);
  }

  /** Keeps the sign-in in memory only: should the app end now, its next start is signed out. */
  async unstore(): Promise<void> {
    const { deviceId } = this;
    if (!(await this.isForeign(deviceId))) await this.store.delete(TOKENS_KEY);
  }

  /** Signs out on this device, without a word to the server. */
  async clear(): Promise<void> {
    this.forget();
    const sameSignIn = this.markSignIn();
    const replaced = await this.isForeign(this.lastDeviceId);
    if (!sameSignIn()) return;
    // The tokens of another tab's account stay where they are.
    this.replaced = replaced;
    if (!this.replaced) await this.store.delete(TOKENS_KEY);
    if (!sameSignIn()) return;
    this.peers?.postMessage({ t: 'cleared' });
    this.opts.onAuthChange?.(false);
  }

  /** The access token, renewed first when it is about to expire; null when signed out. */
  async accessToken(): Promise<string | null> {
    if (this.tokens && !this.isFresh(this.tokens)) await this.refresh();
    return this.tokens?.accessToken ?? null;
  }

  /** Renews the tokens, once for all who ask meanwhile. */
  refresh(): Promise<void> {
    if (this.refreshing) return this.refreshing;
    const sameSignIn = this.markSignIn();
    const held = this.tokens?.refreshToken;
    const renewal = this.withRefreshLock(() => this.renew(held, sameSignIn)).finally(() => {
      if (this.refreshing === renewal) this.refreshing = null;
    });
    this.refreshing = renewal;
    return renewal;
  }

  /**
   * Call it before a wait. The function that it returns says after the wait whether it is still the same sign-in: a
   * late answer must not reach the next account.
   */
  markSignIn(): () => boolean {
    const mark = this.signIns;
    return () => this.signIns === mark;
  }

  private countSignIn() {
    this.signIns++;
    this.refreshing = null;
    this.replaced = false;
  }

  private forget() {
    this.countSignIn();
    this.lastDeviceId = this.deviceId ?? this.lastDeviceId;
    this.tokens = null;
    this.user = null;
  }

  private async renew(refreshToken: string | undefined, sameSignIn: () => boolean): Promise<void> {
    if (await this.adoptStored()) return;
    const held = this.tokens;
    if (!held || !sameSignIn()) return;
    // Somebody else renewed them while this call waited for the lock.
    if (held.refreshToken !== refreshToken && this.isFresh(held)) return;

    const isRepeated = await this.noteRenewal(held);
    const answer = await this.requestRenewal(held);
    if (answer instanceof Error) {
      const refused = isRefusal(answer, 401, 403);
      if (refused && !(await this.adoptStored()) && sameSignIn()) {
        if (isRepeated) await this.opts.beforeLoss?.().catch(() => {});
        if (sameSignIn()) await this.clear().catch(() => {});
      }
      throw answer;
    }
    if (sameSignIn()) await this.adopt(answer);
  }

  /** True when these tokens were sent before, perhaps by an earlier start of the app: then that answer got lost. */
  private async noteRenewal({ expiresAt }: AuthTokens): Promise<boolean> {
    const mark = String(expiresAt);
    const stored = await this.store.get(RENEWAL_KEY).catch(() => null);
    const isRepeated = [stored, this.lastRenewal].includes(mark);
    this.lastRenewal = mark;
    if (stored !== mark) await this.store.set(RENEWAL_KEY, mark).catch(() => {});
    return isRepeated;
  }

  /** Resolves to the new tokens, or to the server's refusal. */
  private async requestRenewal({
    deviceId,
    refreshToken,
  }: AuthTokens): Promise<AuthResponse | OstrelApiError> {
    const deviceKey = await this.opts.deviceKey();
    return withTimeLimit(this.clock, RENEWAL_LIMIT_MS, async (signal) => {
      const ask = (now: number) => {
        const ts = Math.floor(now / 1000);
        const sig = deviceKey.sign(refreshSigningString(deviceId, ts));
        return this.f(`${this.opts.apiUrl}/v1/auth/refresh`, {
          method: 'POST',
          headers: { 'content-type': 'application/json' },
          body: JSON.stringify({ deviceId, refreshToken, ts, sig }),
          signal,
        });
      };
      let time = this.clock.now();
      let response = await ask(time);
      // The server takes only fresh proofs. Nobody may lose their account because the clock of their phone is wrong, or
      // because the phone slept before the answer came.
      for (let tries = 0; tries < RENEWAL_TRIES && response.status === 401; tries++) {
        const serverTime = Date.parse(response.headers.get('date') ?? '');
        const wasWrong = Math.abs(serverTime - time) > CLOCK_TOLERANCE_MS;
        if (!wasWrong) break;
        time = serverTime;
        response = await ask(time);
      }
      return response.ok ? readJson<AuthResponse>(response) : toError(response);
    });
  }

  private async adopt({ accessToken, refreshToken, expiresIn, device, user, notice }: AuthResponse) {
    const sameSignIn = this.markSignIn();
    this.tokens = {
      accessToken,
      refreshToken,
      deviceId: device.id,
      expiresAt: this.clock.now() + expiresIn * 1000,
    };
    this.user = user;
    this.lastNotice = notice ?? null;
    this.unsaved = true;
    await this.store.set(TOKENS_KEY, JSON.stringify(this.tokens));
    if (!sameSignIn()) return;
    this.unsaved = false;
    this.peers?.postMessage({ t: 'saved' });
    this.opts.onAuthChange?.(true);
    this.tellTokenListeners();
  }

  /** Takes over the tokens when another tab has renewed them; true when they are fresh. */
  private async adoptStored(): Promise<boolean> {
    const stored = await this.stored().catch(() => null);
    const held = this.tokens;
    if (!stored || !held || this.unsaved) return false;
    if (stored.deviceId !== held.deviceId || stored.refreshToken === held.refreshToken) return false;
    this.tokens = stored;
    this.tellTokenListeners();
    return this.isFresh(stored);
  }

  private async stored(): Promise<AuthTokens | null> {
    const text = await this.store.get(TOKENS_KEY);
    return text ? JSON.parse(text) : null;
  }

  /** Whether the stored tokens are those of another sign-in, made in another tab. */
  private async isForeign(deviceId: string | null): Promise<boolean> {
    const stored = this.peers && (await this.stored().catch(() => null));
    return stored !== null && stored.deviceId !== deviceId;
  }

  private isFresh(tokens: AuthTokens): boolean {
    return this.clock.now() < tokens.expiresAt - FRESH_MARGIN_MS;
  }

  private tellTokenListeners() {
    if (this.tokens) tell(this.tokenListeners, this.tokens.accessToken);
  }

  private openPeers(): PeerChannel | null {
    try {
      return this.peerHost.openChannel?.(TOKENS_KEY, () => void this.onPeer().catch(() => {})) ?? null;
    } catch {
      return null;
    }
  }

  /** Another instance renewed the tokens, signed out, or signed in to another account: the store tells which. */
  private async onPeer(): Promise<void> {
    if (!this.tokens && !this.restored) return;
    const sameSignIn = this.markSignIn();
    const stored = await this.stored();
    if (!sameSignIn() || (!stored && !this.tokens)) return;
    if (stored?.deviceId === this.deviceId) return void (await this.adoptStored());
    this.forget();
    this.replaced = stored !== null;
    this.opts.onAuthChange?.(false);
  }

  private withRefreshLock(run: () => Promise<void>): Promise<void> {
    return this.peerHost.exclusively?.('ostrel.tokens.refresh', run) ?? run();
  }
}
