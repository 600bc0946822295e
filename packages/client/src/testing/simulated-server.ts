/*
 * Plays the server side of signing in and of a live event socket, with all delays and mishaps
 * drawn from one seeded network and its manual clock. HTTP requests come in through the network's
 * callback, sockets through the class that the client is given, and both find their sign-in by the
 * index written into the token. A timer that sets itself again adds news, breaks or closes sockets
 * and revokes sign-ins. Nothing happens until a test advances the clock.
 */
import { EDGE_CLOSE } from '@ruvo/protocol/server/edge-close';
import { FakeSocket } from './fake-socket';
import { reply } from './scripted-fetch';
import { UnluckyNetwork } from './unlucky-network';

const ACCESS_SECONDS = 240;
/** A proof of another time is refused. */
const PROOF_LIMIT_S = 300;
/**
 * The three literals in front make this a tuple that is never empty, as pick demands. A socket
 * closed at random may therefore get an EDGE_CLOSE code although its token is still accepted.
 */
const CLOSE_CODES = [1000, 1006, 1011, ...Object.values(EDGE_CLOSE)] as const;

interface SignIn {
  user: string;
  revoked: boolean;
  renewals: number;
}

interface LiveSocket {
  socket: FakeSocket;
  token: string;
  seq: number;
  /** Nothing arrives any more, and neither side has noticed. */
  dead: boolean;
}

/** A server that signs in, renews, revokes and tells its news over a socket, reached over an unlucky network. */
export class SimulatedServer {
  readonly network: UnluckyNetwork;
  /** Each user's news, by number. */
  private readonly news = new Map<string, number[]>([
    ['ann', []],
    ['bob', []],
  ]);
  /**
   * The position is the identity: token and device ids contain the index, so entries are never
   * removed or reordered. Each login adds one, also for a user who has signed in before.
   */
  private readonly signIns: SignIn[] = [];
  private readonly tokenEnds = new Map<string, number>();
  private readonly live = new Set<LiveSocket>();

  constructor(seed: number, unlucky: boolean) {
    this.network = new UnluckyNetwork(seed, unlucky, (url, init) => this.answer(url, init));
    this.happenLater();
  }

  /**
   * For a known user this is the stored array itself, which goes on growing; for others it is a
   * new empty one.
   */
  newsOf(user: string): number[] {
    return this.news.get(user) ?? [];
  }

  /**
   * The id device-3 leads to sign-in 3. With null the index is NaN, nothing is found and the
   * result is false.
   */
  hasRevoked(deviceId: string | null): boolean {
    return this.signIns[Number(deviceId?.split('-')[1])]?.revoked === true;
  }

  /**
   * Only access tokens have an end recorded, so a refresh token presented here counts as ended at
   * 0 and is refused.
   */
  accepts(token: string | undefined): boolean {
    const signIn = this.signInOf(token);
    return signIn !== undefined && !signIn.revoked && (this.tokenEnds.get(token ?? '') ?? 0) > this.now;
  }

  get openSockets(): number {
    return [...this.live].filter(({ dead }) => !dead).length;
  }

  /** The socket class for the client. */
  readonly Socket = socketOf(this);

  dialled(socket: FakeSocket) {
    const { network } = this;
    // The second draw is made only if the first doesn't strike, so silence befalls 5 per cent of
    // the remaining 80, which is 4 in 100. While the network isn't unlucky, each socket opens.
    const fate = network.strikes(0.2) ? 'refused' : network.strikes(0.05) ? 'silent' : 'open';
    this.later(5, 300, () => {
      if (fate === 'silent') return;
      // The client may have closed the socket during the delay; then it must not open or join the
      // live ones.
      if (fate === 'refused' || socket.readyState !== 0) return socket.ends();
      // The token travels as the second protocol. It isn't looked up on opening: the next round of
      // happen closes the socket if the token isn't accepted.
      const [, token = ''] = socket.protocols;
      socket.opens();
      const live: LiveSocket = { socket, token, seq: 0, dead: false };
      this.live.add(live);
      if (!network.strikes(0.2))
        this.later(5, 1000, () => this.say(live, { ch: 'events', kind: 'subscribed' }));
    });
  }

  heard(socket: FakeSocket, frame: { ch: string; body?: { token?: string } }) {
    const live = [...this.live].find((other) => other.socket === socket);
    if (!live || live.dead) return;
    if (frame.ch === 'auth') live.token = frame.body?.token ?? '';
    if (frame.ch === 'ping') this.later(5, 300, () => this.say(live, { ch: 'pong', kind: 'pong' }));
  }

  /**
   * Until this delay is over the socket stays live, so news can still reach a client that has
   * already called close.
   */
  closed(socket: FakeSocket) {
    this.later(5, 3000, () => this.end(socket, 1000));
  }

  /** The phone sleeps. Its connections end without its hearing of it. */
  sleepPhone(ms: number) {
    // Dead sockets stay in the set, since no round ends them; they leave it once the client closes
    // them.
    for (const live of this.live) live.dead = true;
    this.network.clock.sleep(ms);
  }

  private get now() {
    return this.network.clock.now();
  }

  private later(min: number, max: number, run: () => void) {
    this.network.clock.after(this.network.between(min, max), run);
  }

  private happenLater() {
    this.later(1000, 20_000, () => {
      this.happen();
      this.happenLater();
    });
  }

  private happen() {
    const { network } = this;
    for (const user of this.news.keys()) this.tellNews(user);
    // A set may lose entries while it is walked, so end can delete the current one.
    for (const live of this.live) {
      if (network.strikes(0.03)) live.dead = true;
      if (live.dead) continue;
      if (!this.accepts(live.token)) this.end(live.socket, this.reasonToRefuse(live.token));
      else if (network.strikes(0.1)) this.end(live.socket, network.pick(CLOSE_CODES));
    }
    for (const signIn of this.signIns) if (network.strikes(0.005)) signIn.revoked = true;
  }

  /**
   * A token that belongs to no sign-in is reported as expired, not as revoked.
   */
  private reasonToRefuse(token: string) {
    return this.signInOf(token)?.revoked ? EDGE_CLOSE.revoked : EDGE_CLOSE.tokenExpired;
  }

  private tellNews(user: string) {
    const news = this.newsOf(user);
    // push returns the new length, one more than the item just added: the third item is 2 and push
    // gives 3.
    const item = news.push(news.length);
    for (const live of this.live) {
      if (this.signInOf(live.token)?.user !== user) continue;
      // The number goes up before a frame is lost or held back, so that the client sees a gap.
      const frame = { ch: 'events', kind: 'todo.changed', seq: ++live.seq, body: { item: item - 1 } };
      // A client counts from the first event of a socket: that one is never lost.
      if (live.seq > 1 && this.network.strikes(0.1)) continue;
      // Rounds can follow each other after 1000 ms, so a frame held back for up to 1400 can arrive
      // after the next number.
      if (live.seq > 1 && this.network.strikes(0.1)) this.later(10, 1400, () => this.say(live, frame));
      else this.say(live, frame);
    }
  }

  private say(live: LiveSocket, frame: unknown) {
    // Checked on delivery, because the socket may have died or ended during the delay.
    if (!live.dead && this.live.has(live)) live.socket.says(frame);
  }

  private end(socket: FakeSocket, code: number) {
    for (const live of this.live) if (live.socket === socket) this.live.delete(live);
    if (socket.readyState < 3) socket.ends(code);
  }

  private signInOf(token: string | undefined): SignIn | undefined {
    return this.signIns[Number(token?.split('-')[1])];
  }

  private answer(url: string, init: RequestInit): Response {
    const path = new URL(url).pathname;
    const body = typeof init.body === 'string' ? JSON.parse(init.body) : {};
    if (path === '/v1/auth/login') {
      this.signIns.push({ user: body.email, revoked: false, renewals: 0 });
      return this.tokens(this.signIns.length - 1);
    }
    if (path === '/v1/auth/refresh') return this.renew(body);

    const token = new Headers(init.headers).get('authorization')?.replace('Bearer ', '');
    const signIn = this.signInOf(token);
    if (!signIn || !this.accepts(token)) return reply({ error: { code: 'unauthorized' } }, 401);
    if (path === '/v1/auth/logout') signIn.revoked = true;
    return reply(path === '/v1/news' ? this.newsOf(signIn.user) : {});
  }

  /**
   * After two renewals refresh-0-1 and refresh-0-2 still work, while refresh-0-0 is refused. The
   * time ts is in seconds, and a difference of exactly 300 is already too much.
   */
  private renew({ refreshToken, ts }: { refreshToken: string; ts: number }): Response {
    const signIn = this.signInOf(refreshToken);
    const count = Number(refreshToken.split('-')[2]);
    const isFresh = Math.abs(this.now / 1000 - ts) < PROOF_LIMIT_S;
    // The answer to the last renewal may have been lost: the token before it is still good. Of two lost ones it isn't.
    if (!signIn || signIn.revoked || count < signIn.renewals - 1 || !isFresh) {
      return reply({ error: { code: 'revoked' } }, 401, { date: new Date(this.now).toUTCString() });
    }
    // Counted before the tokens are made, as their names contain the new number. Earlier access
    // tokens keep their own end.
    signIn.renewals += 1;
    return this.tokens(this.signIns.indexOf(signIn));
  }

  private tokens(index: number): Response {
    const { user = '', renewals = 0 } = this.signIns[index] ?? {};
    const accessToken = `access-${index}-${renewals}`;
    this.tokenEnds.set(accessToken, this.now + ACCESS_SECONDS * 1000);
    return reply({
      accessToken,
      refreshToken: `refresh-${index}-${renewals}`,
      expiresIn: ACCESS_SECONDS,
      device: { id: `device-${index}` },
      user: { id: user, email: user },
    });
  }
}

/**
 * Binds the server into a class with the constructor that a client expects of a socket. In the
 * constructor and in close the base class goes first, so the server is handed a socket whose own
 * state is already up to date.
 */
const socketOf = (server: SimulatedServer) =>
  class extends FakeSocket {
    constructor(url: string, protocols: string[]) {
      super(url, protocols);
      server.dialled(this);
    }

    override send(text: string) {
      server.heard(this, JSON.parse(text));
    }

    override close() {
      super.close();
      server.closed(this);
    }
  };
