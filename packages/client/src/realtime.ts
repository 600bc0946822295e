// Keeps the one long-lived socket of a signed-in client: dials it again after every end, renews the token over it,
// notices when it died in silence, and tells when frames may have been missed.

import { type ClientFrame, EDGE_CLOSE } from '@ruvo/protocol/frames';
import { recordOf } from '@ruvo/protocol/json-record';
import { renewRetryMs, streamBackoff } from './backoff';
import type { ClientBase } from './client-base';
import { type Cancel, every } from './clock';
import { SOCKET_PING_MS, TOKEN_RENEW_AHEAD_MS, TOKEN_RENEW_MIN_MS, VIEWING_REPEAT_MS } from './constants';
import { DialledSocket } from './dialled-socket';
import { EventSeqTracker } from './sequence-tracker';
import { attempt } from './tell';

export interface ConnectOptions {
  onState?: (state: 'connecting' | 'open' | 'closed') => void;
  /** Gets every message that is JSON, before the connection reads it. */
  onFrame?: (frame: unknown) => void;
  /** Events may have been missed: reload. `downMs` is 0 when the socket stood but frames went missing. */
  onReconnect?: (gap: { downMs: number }) => void;
  /** The id of what the user is looking at. When given, presence carries it and is repeated. */
  viewing?: () => string | null | undefined;
  isForeground?: () => boolean;
}

export interface RealtimeHandle {
  /** False when no socket is open: the frame is lost. What every socket needs is sent when "open" is reported. */
  send(frame: ClientFrame): boolean;
  /** Holds until the next socket opens. */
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
  /** The hub counts the current socket. */
  private counted = false;
  /** The hub saw a socket end and expects either the next one or the end of the connection. */
  private endOwed = false;
  private readonly tracker: EventSeqTracker;

  constructor(
    private readonly client: Client,
    private readonly options: ConnectOptions,
  ) {
    this.tracker = new EventSeqTracker(() => this.resync(), { clock: client.clock });
    client.tokenListeners.add(this.pushToken);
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
    this.dialing = true;
    try {
      const token = await this.tokenToDialWith();
      if (token) this.openSocket(token);
    } catch {
      this.redialLater();
    } finally {
      this.dialing = false;
    }
  }

  /** Null when there is nothing to dial with, and what follows from it has been set in motion. */
  private async tokenToDialWith(): Promise<string | null> {
    if (!this.client.tokens) return this.redialOrEnd();
    this.report('connecting');
    if (this.refreshFirst) {
      this.refreshFirst = false;
      await this.client.refresh().catch(() => {});
    }
    const token = this.closed ? null : await this.client.accessToken().catch(() => null);
    if (this.closed) return null;
    return token ?? this.redialOrEnd();
  }

  private redialOrEnd(): null {
    if (this.client.tokens) this.redialLater();
    else if (!this.closed) {
      this.end();
      this.report('closed');
    }
    return null;
  }

  private redialLater() {
    if (this.closed || this.cancelRedial || this.hasSocket) return;
    this.downSince ??= this.client.clock.now();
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
    const dialled = new DialledSocket(socket, this.client.clock.now());
    this.current = dialled;
    socket.onopen = () => this.opened(dialled);
    socket.onmessage = ({ data }) => this.received(dialled, data);
    socket.onclose = ({ code }) => this.ended(dialled, code);
    socket.onerror = () => attempt(() => socket.close());
    this.watch(dialled);
  }

  private opened(dialled: DialledSocket) {
    const now = this.client.clock.now();
    const { downSince } = this;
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
    if (downSince === null) this.announce(dialled, false, 0);
    else this.announceOnceSubscribed(dialled, now - downSince);
  }

  /** Until the server has subscribed the new socket, a reload could still miss an event. */
  private announceOnceSubscribed(dialled: DialledSocket, downMs: number) {
    if (dialled.ended) return;
    dialled.onSubscribed = () => {
      dialled.onSubscribed = null;
      dialled.stop('subscribed');
      attempt(() => this.options.onReconnect?.({ downMs }));
      this.announce(dialled, true, downMs);
    };
    dialled.start('subscribed', this.client.clock.after(SUBSCRIBED_WAIT_MS, dialled.onSubscribed));
  }

  private announce(dialled: DialledSocket, reconnect: boolean, downMs: number) {
    if (dialled.ended) return;
    this.counted = true;
    this.endOwed = false;
    this.client.events.socketOpened(reconnect, downMs);
  }

  private received(dialled: DialledSocket, data: unknown) {
    dialled.lastInboundAt = this.client.clock.now();
    const frame = parsed(data);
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
    // The next socket counts anew, and everybody reloads once it is open.
    this.tracker.reset();
    this.uncount(false);
    this.downSince ??= this.client.clock.now();
    if (!dialled.opened && code !== EDGE_CLOSE.revoked) this.failures++;
    if (code === EDGE_CLOSE.tokenExpired) this.refreshFirst = true;

    this.report('closed');
    if (code === EDGE_CLOSE.revoked || this.isProbeDue()) void this.probe();
    else this.redialLater();
  }

  private isProbeDue(): boolean {
    const sinceLast = this.client.clock.now() - this.lastProbeAt;
    return this.failures >= PROBE_AFTER_FAILURES && sinceLast >= PROBE_SPACING_MS;
  }

  /** A refused socket may mean that the sign-in is gone: only a call tells. */
  private async probe(): Promise<void> {
    if (this.closed) return;
    this.lastProbeAt = this.client.clock.now();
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
    this.uncount(true);
  }

  private uncount(final: boolean) {
    const { counted } = this;
    if (!counted && !(final && this.endOwed)) return;
    this.counted = false;
    this.endOwed = !final;
    this.client.events.socketClosed(final, counted);
  }

  private abandon(dialled: DialledSocket) {
    if (dialled.ended) return;
    dialled.drop();
    this.ended(dialled);
  }

  private watch(dialled: DialledSocket) {
    const { clock } = this.client;
    const check = () => {
      if (clock.now() - dialled.lastInboundAt >= SILENCE_MS) this.abandon(dialled);
      else this.send({ ch: 'ping', kind: 'ping' });
    };
    dialled.start('ping', every(clock, SOCKET_PING_MS, check));
  }

  private repeatViewing() {
    const sinceLast = this.client.clock.now() - this.lastPresenceAt;
    if (this.isForeground() && sinceLast >= VIEWING_REPEAT_MS - 1000) this.sendPresence();
  }

  private sendPresence(): boolean {
    const { viewing } = this.options;
    const foreground = this.isForeground();
    const body = { foreground, ...(viewing && { viewing: (foreground && viewing()) || null }) };
    const sent = this.send({ ch: 'presence', kind: 'foreground', body });
    if (sent) this.lastPresenceAt = this.client.clock.now();
    return sent;
  }

  private isForeground(): boolean {
    return this.foreground ?? this.options.isForeground?.() ?? isPageVisible();
  }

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
    // After a failure, a call may have renewed the token meanwhile.
    const isRenewed = failures > 0 && this.renewalDueIn() > TOKEN_RENEW_MIN_MS;
    const failed = () => failures + 1;
    const next = isRenewed ? 0 : await this.client.refresh().then(() => 0, failed);
    if (dialled.isOpen) this.renewLater(dialled, next);
  }

  private report(state: 'connecting' | 'open' | 'closed') {
    attempt(() => this.options.onState?.(state));
  }
}

function parsed(data: unknown): unknown {
  try {
    return JSON.parse(String(data));
  } catch {
    return undefined;
  }
}

const isPageVisible = () => typeof document === 'undefined' || document.visibilityState !== 'hidden';
