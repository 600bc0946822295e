// Days on which everything goes wrong: renewals fail, come late or get lost, sockets end with every code or die in
// silence, events go missing, sign-ins are revoked and changed, phones sleep and their clocks are set. Each day must end like a good one. A failure names
// its seed; `SEED=123 npx vitest run bad-days` lives that one day again.

import { expect, test } from 'vitest';
import { TOKENS_KEY } from './constants';
import { OstrelClient } from './ostrel-client';
import { memoryStore } from './sign-in/memory-store';
import type { RealtimeHandle } from './socket/realtime';
import { abortableSleep } from './streams/abortable-sleep';
import { SimulatedServer } from './testing/simulated-server';
import { testOptions } from './testing/test-client';

const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: 2000 }, (_, i) => i + 1);
const MINUTE = 60_000;

/** An app that signs in again whenever it has to, and follows the news of its user. */
class Phone {
  readonly store = memoryStore();
  readonly client: OstrelClient;
  user = 'ann';
  news = new Set<number>();
  /** How far its clock is off, in milliseconds. */
  wrongBy = 0;
  /** Sign-outs that neither the user nor the server wanted, and that nothing announced. */
  groundlessSignOuts = 0;
  private lossAnnounced = false;
  private deviceId: string | null = null;
  private connection: RealtimeHandle | null = null;
  private account = new AbortController();
  private wipe: Promise<void> = Promise.resolve();
  private leaving = false;

  constructor(private readonly server: SimulatedServer) {
    const { clock, http, random } = server.network;
    this.client = new OstrelClient(
      testOptions({
        clock: {
          now: () => clock.now() + this.wrongBy,
          elapsed: () => clock.elapsed(),
          after: (ms, run) => clock.after(ms, run),
        },
        random,
        fetch: http,
        store: this.store,
        WebSocketImpl: server.Socket,
        ready: () => this.wipe,
        beforeLoss: async () => {
          this.lossAnnounced = true;
        },
        onAuthChange: (signedIn) => {
          const wasAnnounced = this.lossAnnounced;
          this.lossAnnounced = false;
          if (signedIn || this.leaving) return;
          if (!server.hasRevoked(this.deviceId) && !wasAnnounced) this.groundlessSignOuts++;
          void this.startOver(this.user);
        },
      }),
    );
    this.client.events.onSocket('open', () => void this.reload());
    void this.signIn();
  }

  /** What the user does: a sign-out that doesn't wait for a server that doesn't answer. */
  async changeUser() {
    if (!this.client.signedIn || this.leaving) return;
    this.leaving = true;
    await Promise.race([this.client.logout(), this.sleep(4000)]);
    await this.startOver(this.user === 'ann' ? 'bob' : 'ann');
    this.leaving = false;
  }

  private async startOver(user: string) {
    this.connection?.close();
    this.account.abort();
    this.account = new AbortController();
    this.user = user;
    this.news = new Set();
    this.wipe = this.sleep(200).then(() => (this.client.signedIn ? this.client.clear() : undefined));
    void this.signIn();
    await this.wipe;
  }

  private async signIn() {
    const { signal } = this.account;
    while (!signal.aborted) {
      try {
        await this.client.login(this.user, 'password');
        break;
      } catch {
        await this.sleep(3000);
      }
    }
    if (signal.aborted) return;
    this.deviceId = this.client.deviceId;
    this.connection = this.client.connect({ onFrame: (frame) => this.follow(frame) });
  }

  private follow(frame: unknown) {
    const { body } = frame as { body?: { item?: number } };
    if (body?.item !== undefined) this.news.add(body.item);
  }

  private async reload() {
    const { signal } = this.account;
    while (!signal.aborted) {
      try {
        const news = await this.client.request<number[]>('api', '/v1/news');
        if (!signal.aborted) for (const item of news) this.news.add(item);
        return;
      } catch {
        await this.sleep(3000);
      }
    }
  }

  private sleep(ms: number) {
    return abortableSleep(ms, undefined, this.server.network.clock);
  }
}

async function live(seed: number, unlucky: boolean) {
  const server = new SimulatedServer(seed, unlucky);
  const { network } = server;
  const phone = new Phone(server);
  for (let part = 0; part < 4; part++) {
    await network.clock.advance(3 * MINUTE);
    if (network.strikes(0.3)) void phone.changeUser();
    if (network.strikes(0.3)) server.sleepPhone(network.between(MINUTE, 600 * MINUTE));
    if (network.strikes(0.3)) phone.wrongBy = network.between(-600 * MINUTE, 600 * MINUTE);
  }
  network.unlucky = false;
  await network.clock.advance(6 * MINUTE);

  const { client } = phone;
  return {
    rightUser: client.user?.id === phone.user,
    tokenAccepted: server.accepts(client.tokens?.accessToken),
    tokensStored: (await phone.store.get(TOKENS_KEY)) === JSON.stringify(client.tokens),
    connected: client.events.connected,
    openSockets: server.openSockets,
    tokenListeners: client.tokenListeners.size,
    newsMissed: server.newsOf(phone.user).filter((item) => !phone.news.has(item)),
    groundlessSignOuts: phone.groundlessSignOuts,
  };
}

test('every bad day ends like a good one', async () => {
  const goodDay = await live(0, false);
  expect(goodDay).toEqual({
    rightUser: true,
    tokenAccepted: true,
    tokensStored: true,
    connected: true,
    openSockets: 1,
    tokenListeners: 1,
    newsMissed: [],
    groundlessSignOuts: 0,
  });
  for (const seed of SEEDS) expect(await live(seed, true), `seed ${seed}`).toEqual(goodDay);
});
