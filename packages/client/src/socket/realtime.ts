// Keeps the one long-lived socket of a signed-in client: dials it again after every end, renews the token over it,
// notices when it died in silence, and tells when frames may have been missed.

import { EDGE_CLOSE } from '@ruvo/protocol/server/edge-close';
import type { ClientFrame } from '@ruvo/protocol/server/frames';
import { parseJson, recordOf } from '@ruvo/protocol/values/json-record';
import type { ClientBase } from '../calls/client-base';
import { type Cancel, every } from '../clock';
import { SOCKET_PING_MS, TOKEN_RENEW_AHEAD_MS, TOKEN_RENEW_MIN_MS, VIEWING_REPEAT_MS } from '../constants';
import { renewRetryMs, streamBackoff } from '../streams/backoff';
import { attempt } from '../tell';
import { loadEventChecks, type SocketSignals } from './account-event-hub';
import { DialledSocket } from './dialled-socket';
import { EventSeqTracker } from './sequence-tracker';

export interface ConnectOptions {
  onState?: (state: 'connecting' | 'open' | 'closed') => void;
  /** Gets every message that is JSON, before the connection reads it. */
  onFrame?: (frame: unknown) => void;
  /** Events may have been missed: reload. `downMs` is 0 when the socket stood but frames went missing. */
  onReconnect?: (gap: { downMs: number }) => void;
  /** The id of what the user is looking at. If given, presence frames carry it, and are repeated. */
  viewing?: () => string | null | undefined;
  isForeground?: () => boolean;
  /** Settles once the app can load more of itself, which every dialling needs. A failure is tried again. */
  ready?: () => Promise<unknown>;
}

export interface RealtimeHandle {
  /**
   * False when no socket is open; the frame is then lost. Send what every new socket needs whenever `onState` reports
   * "open".
   */
  send(frame: ClientFrame): boolean;
  /** Counts until the next socket opens, which asks `isForeground` again. */
  setForeground(foreground: boolean): boolean;
  viewingChanged(): boolean;
  /** Dials at once instead of waiting for the next try. */
  retryNow(): void;
  close(): void;
}

type Client = Pick<
  ClientBase,
  'tokens' | 'accessToken' | 'refresh' | 'tokenListeners' | 'events' | 'clock' | 'opts'
> & {
  probeSession(): Promise<void>;
};

/** A socket on which nothing arrived for this long is dead, whatever it says. */
const SILENCE_MS = 2 * SOCKET_PING_MS;
const REDIAL_MIN_MS = 500;
const REDIAL_MAX_MS = 30_000;
/** Who waited longer for the first socket may have missed events. */
const LONG_START_MS = 1000;
/** How long a new socket waits for the server to subscribe it before everybody reloads. */
const SUBSCRIBED_WAIT_MS = 1500;
const PROBE_AFTER_FAILURES = 2;
const PROBE_SPACING_MS = 30_000;

export class RealtimeConnection implements RealtimeHandle {
  private closed = false;
  private dialing = false;
  private current: DialledSocket | null = null;
  private cancelRedial: Cancel | null = null;
  private redials = 0;
  /** Sockets in a row that ended without having opened. */
  private failures = 0;
  private lastProbeAt = Number.NEGATIVE_INFINITY;
  private refreshFirst = false;
  /** Since when there has been no socket, from the first failure on. */
  private downSince: number | null = null;
  private foreground: boolean | null = null;
  private lastPresenceAt = 0;
  /** What the event hub heard last of this connection; null when it has nothing more to hear. */
  private hubHeard: 'opened' | 'closed' | null = null;
  private readonly tracker: EventSeqTracker;
  private readonly begunAt: number;

  constructor(
    private readonly client: Client,
    private readonly options: ConnectOptions,
  ) {
    this.tracker = new EventSeqTracker(() => this.resync(), { clock: client.clock });
    client.tokenListeners.add(this.pushToken);
    this.begunAt = client.clock.elapsed();
    void this.dial();
  }

  send(frame: ClientFrame): boolean {
    if (!this.current?.isOpen) return false;
    this.current.socket.send(JSON.stringify(frame));
    return true;
  }

  setForeground(foreground: boolean): boolean {
    this.foreground = foreground;
    return this.sendPresence();
  }

  viewingChanged(): boolean {
    return this.options.viewing !== undefined && this.sendPresence();
  }

  retryNow(): void {
    if (this.closed || this.dialing || this.current?.isOpen || this.current?.isConnecting) return;
    // It may still be closing: its late end must not disturb the next socket.
    if (this.current) this.abandon(this.current);
    this.cancelRedial?.();
    this.cancelRedial = null;
    this.redials = 0;
    void this.dial();
  }

  close(): void {
    this.end();
    this.current?.drop();
  }

  private async dial(): Promise<void> {
    if (this.closed || this.dialing || this.hasSocket) return;
    if (!this.client.tokens) return this.redialOrEnd();
    this.dialing = true;
    try {
      const token = await this.tokenToDialWith();
      if (token) this.openSocket(token);
      else this.redialOrEnd();
    } catch {
      this.redialLater();
    } finally {
      this.dialing = false;
    }
  }

  private async tokenToDialWith(): Promise<string | null> {
    this.report('connecting');
    await this.loadChecks();
    if (this.refreshFirst) {
      this.refreshFirst = false;
      await this.client.refresh().catch(() => {});
    }
    const token = this.closed ? null : await this.client.accessToken().catch(() => null);
    return this.closed ? null : token;
  }

  /** The first message may come as soon as the socket is open. */
  private async loadChecks() {
    await this.options.ready?.();
    await loadEventChecks();
  }

  /** Without tokens the user has signed out, and the connection is over. */
  private redialOrEnd() {
    if (this.closed) return;
    if (this.client.tokens) return this.redialLater();
    this.end();
    this.report('closed');
  }

  private redialLater() {
    if (this.closed || this.cancelRedial || this.hasSocket) return;
    this.downSince ??= this.client.clock.elapsed();
    const wait = streamBackoff(this.redials++, REDIAL_MIN_MS, REDIAL_MAX_MS, this.client.opts.random);
    this.cancelRedial = this.client.clock.after(wait, () => {
      this.cancelRedial = null;
      void this.dial();
    });
  }

  private get hasSocket(): boolean {
    return this.current !== null && !this.current.ended;
  }

  private openSocket(token: string) {
    const { edgeUrl, WebSocketImpl = WebSocket } = this.client.opts;
    const socket = new WebSocketImpl(`${edgeUrl.replace(/^http/, 'ws')}/v1/connect`, ['bearer', token]);
    const dialled = new DialledSocket(socket, this.client.clock.elapsed());
    this.current = dialled;
    socket.onopen = () => this.opened(dialled);
    socket.onmessage = ({ data }) => this.received(dialled, data);
    socket.onclose = ({ code }) => this.ended(dialled, code);
    socket.onerror = () => attempt(() => socket.close());
    this.watch(dialled);
  }

  private opened(dialled: DialledSocket) {
    const now = this.client.clock.elapsed();
    const isFirst = this.downSince === null;
    const downMs = now - (this.downSince ?? this.begunAt);
    dialled.opened = true;
    dialled.lastInboundAt = now;
    this.downSince = null;
    this.redials = 0;
    this.failures = 0;
    this.foreground = null;
    this.watch(dialled);
    this.renewLater(dialled, 0);
    if (this.options.viewing) {
      const repeat = every(this.client.clock, VIEWING_REPEAT_MS, () => this.repeatViewing());
      dialled.start('viewing', repeat);
    }

    this.sendPresence();
    this.report('open');
    if (isFirst && downMs <= LONG_START_MS) this.tellHubOpened(dialled, { reconnect: false, downMs: 0 });
    else this.announceOnceSubscribed(dialled, downMs);
  }

  /** Until the server has subscribed the new socket, a reload could still miss an event. */
  private announceOnceSubscribed(dialled: DialledSocket, downMs: number) {
    if (dialled.ended) return;
    dialled.onSubscribed = () => {
      dialled.onSubscribed = null;
      dialled.stop('subscribed');
      attempt(() => this.options.onReconnect?.({ downMs }));
      this.tellHubOpened(dialled, { reconnect: true, downMs });
    };
    dialled.start('subscribed', this.client.clock.after(SUBSCRIBED_WAIT_MS, dialled.onSubscribed));
  }

  private tellHubOpened(dialled: DialledSocket, { reconnect, downMs }: SocketSignals['open']) {
    if (dialled.ended) return;
    this.hubHeard = 'opened';
    this.client.events.socketOpened(reconnect, downMs);
  }

  /**
   * The end of the whole connection (`final`) is also told after the end of its last socket, because the hub still
   * expects another socket then.
   */
  private tellHubClosed(final: boolean) {
    const wasOpen = this.hubHeard === 'opened';
    const expectsMore = this.hubHeard === 'closed';
    if (!wasOpen && !(final && expectsMore)) return;
    this.hubHeard = final ? null : 'closed';
    this.client.events.socketClosed(final, wasOpen);
  }

  private received(dialled: DialledSocket, data: unknown) {
    dialled.lastInboundAt = this.client.clock.elapsed();
    const frame = parseJson(String(data));
    if (frame === undefined) return;
    attempt(() => this.options.onFrame?.(frame));
    if (dialled.ended) return;

    const { ch, kind, seq, body } = recordOf(frame);
    if (ch === 'events' && kind === 'subscribed') dialled.onSubscribed?.();
    else if (ch === 'events') {
      this.tracker.note(seq);
      if (typeof kind === 'string') this.client.events.dispatch(kind, body);
    } else if (ch === 'presence' && kind === 'instance') {
      const { status } = recordOf(body);
      if (typeof status === 'string') this.client.events.instanceUpdated(status);
    }
  }

  private resync() {
    attempt(() => this.options.onReconnect?.({ downMs: 0 }));
    this.client.events.resync();
  }

  /** A socket ended, by itself or because it was given up. */
  private ended(dialled: DialledSocket, code?: number) {
    if (dialled.ended) return;
    dialled.end();
    // Event numbers begin anew on the next socket, and gaps don't matter: everybody reloads once it is open.
    this.tracker.reset();
    this.tellHubClosed(false);
    this.downSince ??= this.client.clock.elapsed();
    if (!dialled.opened && code !== EDGE_CLOSE.revoked) this.failures++;
    if (code === EDGE_CLOSE.tokenExpired) this.refreshFirst = true;

    this.report('closed');
    if (code === EDGE_CLOSE.revoked || this.isProbeDue()) void this.probe();
    else this.redialLater();
  }

  private isProbeDue(): boolean {
    const sinceLast = this.client.clock.elapsed() - this.lastProbeAt;
    return this.failures >= PROBE_AFTER_FAILURES && sinceLast >= PROBE_SPACING_MS;
  }

  /** A refused socket may mean that the sign-in was revoked. Only a call can tell. */
  private async probe(): Promise<void> {
    if (this.closed) return;
    this.lastProbeAt = this.client.clock.elapsed();
    await this.client.probeSession();
    this.redialOrEnd();
  }

  private end() {
    this.closed = true;
    this.cancelRedial?.();
    this.cancelRedial = null;
    this.tracker.reset();
    this.client.tokenListeners.delete(this.pushToken);
    this.current?.end();
    this.tellHubClosed(true);
  }

  private abandon(dialled: DialledSocket) {
    if (dialled.ended) return;
    dialled.drop();
    this.ended(dialled);
  }

  private watch(dialled: DialledSocket) {
    const { clock } = this.client;
    const check = () => {
      if (clock.elapsed() - dialled.lastInboundAt >= SILENCE_MS) this.abandon(dialled);
      else this.send({ ch: 'ping', kind: 'ping' });
    };
    dialled.start('ping', every(clock, SOCKET_PING_MS, check));
  }

  private repeatViewing() {
    const sinceLast = this.client.clock.elapsed() - this.lastPresenceAt;
    if (this.isForeground() && sinceLast >= VIEWING_REPEAT_MS - 1000) this.sendPresence();
  }

  private sendPresence(): boolean {
    const { viewing } = this.options;
    const foreground = this.isForeground();
    const body = { foreground, ...(viewing && { viewing: (foreground && viewing()) || null }) };
    const sent = this.send({ ch: 'presence', kind: 'foreground', body });
    if (sent) this.lastPresenceAt = this.client.clock.elapsed();
    return sent;
  }

  private isForeground(): boolean {
    return this.foreground ?? this.options.isForeground?.() ?? isPageVisible();
  }

  /** The server closes a socket whose token expires, so it gets every new one. */
  private readonly pushToken = (token: string) => {
    this.send({ ch: 'auth', kind: 'token', body: { token } });
  };

  private renewLater(dialled: DialledSocket, failures: number) {
    if (!this.client.tokens) return;
    const { clock, opts } = this.client;
    const wait =
      failures > 0 ? renewRetryMs(failures, opts.random) : Math.max(TOKEN_RENEW_MIN_MS, this.renewalDueIn());
    const renewal = clock.after(wait, () => void this.renew(dialled, failures));
    dialled.start('renewal', renewal);
  }

  private renewalDueIn(): number {
    const { tokens, clock } = this.client;
    return tokens ? tokens.expiresAt - clock.now() - TOKEN_RENEW_AHEAD_MS : 0;
  }

  private async renew(dialled: DialledSocket, failures: number): Promise<void> {
    if (!dialled.isOpen) return;
    // After a failure, some call may have renewed the token meanwhile.
    const isRenewedAlready = failures > 0 && this.renewalDueIn() > TOKEN_RENEW_MIN_MS;
    const isRenewed = isRenewedAlready || (await succeeds(this.client.refresh()));
    if (dialled.isOpen) this.renewLater(dialled, isRenewed ? 0 : failures + 1);
  }

  private report(state: 'connecting' | 'open' | 'closed') {
    attempt(() => this.options.onState?.(state));
  }
}

const succeeds = (work: Promise<unknown>) =>
  work.then(
    () => true,
    () => false,
  );

const isPageVisible = () => typeof document === 'undefined' || document.visibilityState !== 'hidden';
