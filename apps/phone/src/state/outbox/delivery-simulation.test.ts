// People type in several chats and tabs while the network fails or shows its own page, answers come late, twice or not at
// all, parts of the server are down, the phone's clock is set, and the app ends at any moment. Each message must reach the
// server once, in its chat's order. A failure names its seed; `SEED=123 npx vitest run delivery` lives that run again.

import { StreamStalledError, toError } from '@ruvo/client/calls/errors';
import { readJson } from '@ruvo/client/calls/read-json';
import { expect, test } from 'vitest';
import { createDocuments } from '#/state/storage/stored-documents';
import { ChatServer } from '#/state/testing/chat-server';
import { type AppInstance, SharedDevice } from '#/state/testing/shared-device';
import { type Drafts, parseDrafts, setDraft } from './drafts';
import { createOutbox } from './outbox';
import { type Delivery, flushOutbox, sendOne } from './outbox-delivery';
import { newEntry, nextDue, type Opening } from './outbox-rules';

const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: 1000 }, (_, i) => i + 1);
const STEPS = 50;
const DRAFTS = 'drafts';

/** What was written, in the order of writing, by the chat that it was written in. */
type Written = Map<string, { ids: string[]; last: number }>;

/** Nobody writes two messages of a chat faster than this, not even in two tabs. */
const WRITING_MS = 100;

/** A chat on screen. A new one is known by its opening until the server gives it an id. */
interface Screen {
  chat: string;
  sessionId: string | null;
  opening?: Opening;
  hide: () => void;
}

/** One running app and whoever uses it. */
class Person {
  readonly outbox;
  private readonly drafts;
  private readonly world: Delivery;
  private online = true;
  private busy = { flushing: false, sending: false };
  private screen: Screen | null = null;
  private newChats = 0;

  constructor(
    private readonly app: AppInstance,
    private readonly server: ChatServer,
    private readonly written: Written,
  ) {
    const { random } = server.network;
    const { clock } = app;
    const documents = createDocuments(app);
    this.drafts = documents.document<Drafts>(DRAFTS, { parse: (stored) => parseDrafts(stored) });
    this.outbox = createOutbox({ documents, marks: app, sender: app.name, clock });
    this.world = {
      now: () => clock.now(),
      random,
      online: () => this.online,
      signedIn: () => true,
      outbox: this.outbox,
      row: () => undefined,
      createSession: async ({ opening }) => {
        const { id } = await this.call<{ id: string }>('/create', {});
        if (opening && opening.id === this.screen?.opening?.id) this.screen.sessionId = id;
        return id;
      },
      openSession: (chat, { approvalMode: mode }) => this.call('/mode', { chat, mode }),
      wasRead: async () => false,
      takeBack: async () => {},
      giveBack: () => {},
      chat: (chat, { id }, onEvent) => this.chat(chat, id, onEvent),
      checkChat: () => {},
      wakeInstance: () => {},
      markOffline: () => void (this.online = false),
      markOnline: () => void (this.online = true),
      onSent: () => {},
    };
  }

  private async call<Answer>(path: string, body: object): Promise<Answer> {
    const init = { method: 'POST', body: JSON.stringify(body) };
    const response = await this.app.bound(this.server.network.http(`https://server.test${path}`, init));
    if (!response.ok) throw await toError(response);
    return readJson<Answer>(response);
  }

  private async chat(chat: string, id: string, onEvent: () => void) {
    await this.call('/chat', { chat, id });
    const { network } = this.server;
    if (network.strikes(0.1)) throw new StreamStalledError();
    if (network.strikes(0.1)) throw new TypeError('connection lost');
    onEvent();
    if (network.strikes(0.1)) throw new TypeError('connection lost');
  }

  show(chat: 'chat-a' | 'chat-b' | 'new') {
    this.screen?.hide();
    const opening: Opening = { id: `new-${this.app.name}-${this.newChats++}`, approvalMode: 'manual' };
    const isNew = chat === 'new';
    const key = isNew ? opening.id : chat;
    const hide = this.outbox.registerChat(key);
    this.screen = { chat: key, hide, sessionId: isNew ? null : chat, ...(isNew && { opening }) };
  }

  /** Sends what stands in the composer, which forgets it only once it waits in the outbox. */
  async write(id: string) {
    const { screen } = this;
    if (!screen) return;
    await this.drafts.change((all) => setDraft(all, id, 'ok', 0));
    // Whoever has left meanwhile says nothing there.
    if (this.screen !== screen) return;
    const { chat, sessionId, opening } = screen;
    const { ids, last } = this.written.get(chat) ?? { ids: [], last: 0 };
    const at = this.server.network.clock.now();
    if (at < last + WRITING_MS) return;
    this.written.set(chat, { ids: [...ids, id], last: at });
    void this.outbox.enqueue(newEntry({ id, sessionId, opening, text: 'ok', now: this.world.now() }));
    void this.drafts.change((all) => setDraft(all, id, '', 0));
  }

  /** A chat on screen delivers its own messages. */
  async sendShown() {
    const { screen, outbox, world, busy } = this;
    const due = screen && nextDue(outbox.all(), screen.sessionId ?? screen.chat, world.now());
    if (!due || busy.sending) return;
    busy.sending = true;
    const entry = await outbox.claim(due.id);
    if (entry) await sendOne(world, entry);
    busy.sending = false;
  }

  async flush() {
    if (this.busy.flushing) return;
    this.busy.flushing = true;
    await flushOutbox(this.world);
    this.busy.flushing = false;
  }

  comeBack() {
    this.online = true;
    void this.outbox.wake();
    for (const { id, state } of this.outbox.all()) if (state === 'failed') void this.outbox.retryNow(id);
  }
}

async function live(seed: number) {
  const server = new ChatServer(seed);
  const { network } = server;
  const device = new SharedDevice(network);
  const written: Written = new Map();
  const people = new Map<AppInstance, Person>();
  const open = () => {
    const app = device.open();
    const person = new Person(app, server, written);
    people.set(app, person);
    return person;
  };
  const end = (app: AppInstance) => {
    app.end();
    people.delete(app);
  };

  for (let step = 0; step < STEPS; step++) {
    if (people.size === 0 || (people.size === 1 && network.strikes(0.2))) open();
    const [app, person] = network.pick([...people] as [[AppInstance, Person]]);
    const act = network.pick<() => unknown>([
      () => person.write(`m${step}`),
      () => person.write(`m${step}`),
      () => person.write(`m${step}`),
      () => person.show(network.pick(['chat-a', 'chat-b', 'new', 'new'])),
      () => person.sendShown(),
      () => person.sendShown(),
      () => person.flush(),
      () => person.flush(),
      () => person.comeBack(),
      () => void (device.clockAhead = network.pick([0, -3_600_000, 3_600_000])),
      () => end(app),
    ]);
    void act();
    // Much happens at the same moment.
    await network.clock.advance(network.pick([0, 1, 5, 100, network.between(100, 20_000)]));
  }

  // The next day all is well, and the app was closed overnight.
  network.unlucky = false;
  await network.clock.advance(200_000);
  for (const app of people.keys()) end(app);
  const last = open();
  for (let hour = 0; hour < STEPS && (hour === 0 || last.outbox.all().length > 0); hour++) {
    last.comeBack();
    void last.flush();
    await network.clock.advance(3_600_000);
  }
  const drafts = parseDrafts(JSON.parse(device.texts.get(DRAFTS) ?? '{}'));
  return { chats: [...server.chats.values()], written, waiting: last.outbox.all(), drafts };
}

test('each message arrives once, in its chat and in order', async () => {
  for (const seed of SEEDS) {
    const { chats, written, waiting, drafts } = await live(seed);
    expect(waiting, `seed ${seed}`).toEqual([]);
    for (const [chat, { ids }] of written) {
      const arrived = chats.filter((posts) => posts.some(({ id }) => ids.includes(id)));
      const posts = arrived.flat();
      const posted = posts.map(({ id }) => id);
      expect(arrived.length, `seed ${seed}: ${chat} became several`).toBeLessThan(2);
      // The app may have ended before the outbox had a message: then it still stands in the composer.
      const expected = ids.filter((id) => posted.includes(id) || !drafts[id]);
      expect(posted, `seed ${seed}: ${chat}`).toEqual(expected);
      if (chat.startsWith('new')) expect(posts.filter(({ mode }) => mode !== 'manual')).toEqual([]);
    }
  }
});
