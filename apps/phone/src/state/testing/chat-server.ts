import { hotelPage } from '@ruvo/client/testing/bad-network';
import { reply } from '@ruvo/client/testing/scripted-fetch';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { Outages } from './outages';

interface Post {
  id: string;
  /** The approval mode under which the assistant took it up. */
  mode: string | null;
}

/** Takes each message once, knows it by its id, and works on one message of a chat at a time. */
export class ChatServer {
  readonly chats = new Map<string, Post[]>([
    ['chat-a', []],
    ['chat-b', []],
  ]);
  readonly network: UnluckyNetwork;
  private readonly modes = new Map<string, string>();
  private readonly busyUntil = new Map<string, number>();
  private readonly known = new Set<string>();
  private readonly outages: Outages;

  constructor(seed: number) {
    this.network = new UnluckyNetwork(seed, true, (url, init) => {
      if (this.outages.has('way')) return hotelPage();
      const answer = () => this.answer(new URL(url).pathname, JSON.parse(String(init.body)));
      // The network may bring a request twice, the second time much later.
      if (this.network.strikes(0.1)) this.network.clock.after(this.network.between(1, 100_000), answer);
      return answer();
    });
    this.outages = new Outages(this.network);
  }

  private answer(path: string, { chat = '', id = '', mode = '' }): Response {
    if (this.outages.has(path)) return reply({ error: { code: 'unavailable' } }, 503);
    if (path === '/create') {
      const created = `chat-${this.chats.size}`;
      this.chats.set(created, []);
      return reply({ id: created });
    }
    if (path === '/mode') {
      this.modes.set(chat, mode);
      return reply({});
    }
    const now = this.network.clock.now();
    if (this.known.has(id)) return reply({ error: { code: 'duplicate_message' } }, 409);
    if ((this.busyUntil.get(chat) ?? 0) > now) return reply({ error: { code: 'run_active' } }, 409);
    if (this.network.strikes(0.05)) return reply({ error: { code: 'invalid' } }, 400);
    this.known.add(id);
    this.busyUntil.set(chat, now + this.network.between(0, 5000));
    this.chats.get(chat)?.push({ id, mode: this.modes.get(chat) ?? null });
    return reply({});
  }
}
