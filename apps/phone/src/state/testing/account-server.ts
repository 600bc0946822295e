/*
 * Plays the account service and the instances of several users over an unreliable network, all on
 * that network's clock. A login puts the user's name and a sign-in number into the tokens; later
 * requests and sockets are assigned to a user by reading the name back out of the token. Answers
 * and pushed news are then built around that name, while requests that mention somebody else's are
 * collected in `mixedUp`. Renewals are counted by sign-in, which decides how old a refresh token
 * may be.
 */
import { FakeSocket } from '@ruvo/client/testing/fake-socket';
import { reply } from '@ruvo/client/testing/scripted-fetch';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';

/** A server for several users. All that it sends to one holds their name, so any trace of them can be found later. */
export class AccountServer {
  readonly network: UnluckyNetwork;
  /** What was asked with the token of another user. */
  readonly mixedUp: string[] = [];
  /** The instance doesn't answer, and the account service has no chats to tell of. */
  halfDown = false;
  /** Whose sign-in ended because two answers to renewals got lost. */
  readonly cutOff = new Set<string>();
  private readonly revoked = new Set<string>();
  /** By sign-in: how often its tokens were renewed. */
  private readonly renewals: number[] = [];

  /**
   * Names must not contain a hyphen, since tokens are split at it, and none may be part of
   * another: with u1 and u12, each request of u12 that holds its own name would count as mixed up.
   */
  constructor(
    seed: number,
    private readonly users: string[],
  ) {
    this.network = new UnluckyNetwork(seed, true, (url, init) => this.answer(new URL(url).pathname, init));
  }

  /** Ends every sign-in of the user. */
  revoke(user: string) {
    this.revoked.add(user);
  }

  /**
   * This runs before the constructor's body has set `network`, so the socket class may read it
   * only once a socket is created.
   */
  readonly Socket = socketOf(this);

  private answer(path: string, init: RequestInit): Response {
    if (path === '/v1/auth/login') {
      const { email } = JSON.parse(String(init.body));
      this.revoked.delete(email);
      // `push` gives the new length, so sign-ins count from 1 and the counter of sign-in n stands
      // at index n - 1.
      return signedIn(email, this.renewals.push(0), 0);
    }
    if (path === '/v1/auth/refresh') return this.renew(JSON.parse(String(init.body)));
    // Login and renewal are handled above because they come without an access token. From
    // "access-u1-3" this takes "u1".
    const user = new Headers(init.headers).get('authorization')?.split('-')[1] ?? '';
    if (!user || this.revoked.has(user)) return reply({ error: { code: 'unauthorized' } }, 401);
    const asked = `${path} ${init.body ?? ''}`;
    // Only noted, not refused, and before the outage is played, so that a mix-up counts even when
    // the answer is a 503.
    if (this.users.some((other) => other !== user && asked.includes(other))) this.mixedUp.push(asked);
    if (this.halfDown && path.startsWith('/u/')) return reply({}, 503);
    if (this.halfDown && path === '/v1/sessions') return reply({ sessions: [] });
    if (path.endsWith('/chat/stream')) return new Response('event: run.completed\ndata: {}\n\n');
    return reply(contentOf(path, user, init.method));
  }

  /** Knows the newest two tokens: one answer may get lost. */
  private renew({ refreshToken, ts }: { refreshToken: string; ts: number }): Response {
    const [, email = '', signIn, number] = refreshToken.split('-');
    const latest = this.renewals[Number(signIn) - 1] ?? 0;
    const now = this.network.clock.now();
    // The clock runs in milliseconds and `ts` in seconds. At 1,000,000 a proof from 701 passes,
    // and one from 700 is refused, being exactly 300 seconds old.
    const isFresh = Math.abs(now / 1000 - ts) < PROOF_LIMIT_S;
    // Suppose token 0 is renewed and the answer gets lost: the latest is 1, and 0 still passes, as
    // 0 < 0 is false. If the next answer is lost as well, the latest is 2, and 0 < 1 ends the
    // sign-in.
    const isOutdated = Number(number) < latest - 1;
    if (isOutdated) this.cutOff.add(email);
    if (!isFresh || this.revoked.has(email) || isOutdated) {
      return reply({ error: { code: 'unauthorized' } }, 401, { date: new Date(now).toUTCString() });
    }
    this.renewals[Number(signIn) - 1] = latest + 1;
    return signedIn(email, Number(signIn), latest + 1);
  }
}

const PROOF_LIMIT_S = 300;

function signedIn(email: string, signIn: number, renewal: number): Response {
  const name = `${email}-${signIn}`;
  // Renewals change only the refresh token; the access token stays the same for the whole sign-in.
  return reply({
    accessToken: `access-${name}`,
    refreshToken: `refresh-${name}-${renewal}`,
    expiresIn: 300,
    device: { id: `device-${name}` },
    user: { id: email, email },
  });
}

/** The last part of a path tells what is asked. */
function contentOf(path: string, user: string, method = 'GET'): unknown {
  const record = { id: `of-${user}`, title: `${user}'s`, name: `${user}'s`, state: 'connected' };
  const chat = { id: `chat-${user}`, title: `chat of ${user}`, last_active: 1 };
  // The chat's id and title replace those of the record, so whatever is created or changed answers
  // with the id of the user's one chat.
  if (method !== 'GET') return { ...record, ...chat };
  switch (path.split('/').at(-1)) {
    case 'me':
      return {
        user: { id: user, email: user },
        instance: { status: 'running' },
        settings: { currency: user },
      };
    case 'sessions':
      return { sessions: [chat] };
    case 'engine':
    case 'config':
      return record;
    case 'nodes':
      return { nodes: [record] };
    case 'node-approvals':
      return { approvals: [{ ...record, expiresAt: Number.POSITIVE_INFINITY }] };
    case 'payments':
      return [{ ...record, updatedAt: '2030-01-01T00:00:00Z', currency: 'CAD', merchant: { name: user } }];
    case 'payment-methods':
      return [{ ...record, last4: user }];
    case 'asks':
      return { asks: [{ request_id: `ask-${user}`, session_id: chat.id }] };
    default:
      return [record];
  }
}

const socketOf = (server: AccountServer) =>
  class extends FakeSocket {
    constructor(url: string, protocols: string[]) {
      super(url, protocols);
      const user = protocols[1]?.split('-')[1] ?? '';
      server.network.clock.after(server.network.between(5, 300), () => {
        // 0 means still connecting. A socket that was closed in the meantime must end rather than
        // open.
        if (this.readyState !== 0) return this.ends();
        this.opens();
        this.tellNews(user);
      });
    }

    private tellNews(user: string) {
      // Each round plans the next one below, so returning here ends the news of a socket that is
      // no longer open.
      if (this.readyState !== 1) return;
      const sessionId = `chat-${user}`;
      const kinds = [
        'session.activity',
        'payment',
        'credential_request',
        'connection',
        'node_approval',
      ] as const;
      const body = {
        sessionId,
        id: user,
        title: `news of ${user}`,
        runState: 'running',
        lastSeq: 1,
        lastActive: 1,
      };
      this.says({ ch: 'events', kind: server.network.pick(kinds), body });
      this.says({ ch: 'presence', kind: 'instance', body: { status: 'running', name: user } });
      server.network.clock.after(server.network.between(50, 20_000), () => this.tellNews(user));
    }

    override close() {
      super.close();
      // The end comes late, as on a real network, with 1000, the code for a normal closure.
      server.network.clock.after(server.network.between(5, 3000), () => this.ends(1000));
    }
  };
