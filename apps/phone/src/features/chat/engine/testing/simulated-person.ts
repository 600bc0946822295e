// Somebody who chats on one device: writes, changes their mind, leaves and comes back, also in another tab.

import type { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import { newChatId } from '#/features/chat/engine/chat-engine';
import { untold } from '#/features/chat/engine/choices';
import { unsentChats } from '#/state/chats/unsent-chats';
import { SharedDevice } from '#/state/testing/shared-device';
import { SimulatedApp } from './simulated-app';
import type { SimulatedChats } from './simulated-chats';

const MODES = ['auto', 'smart', 'manual'] as const satisfies ReviewMode[];
/** A chat for which nothing was chosen doesn't ask. */
export const strictness = (mode: ReviewMode | null | undefined) => MODES.indexOf(mode ?? 'auto');

interface Sent {
  /** What its chat is known by. */
  chat: readonly string[];
  /** The least strict mode that was chosen from then on. */
  strictness: number;
}

interface Choice {
  chat: readonly string[];
  mode: ReviewMode;
}

export class SimulatedPerson {
  readonly written: string[] = [];
  readonly sent = new Map<string, Sent>();
  /** What they remember to have chosen. Who opens the app anew looks at what it shows. */
  private choices: Choice[] = [];
  /** They don't look elsewhere before the server knows what they chose. */
  private readonly untold = new Set<Choice>();
  private changedTabAt = 0;
  private readonly device: SharedDevice;
  private app: SimulatedApp;
  /** All that run: the one that they look at, and at times another. */
  private readonly tabs = new Set<SimulatedApp>();
  private texts = 0;

  constructor(private readonly server: SimulatedChats) {
    this.device = new SharedDevice(server.network);
    this.app = this.open();
    server.onActivity = (chat) => {
      for (const tab of this.tabs) tab.hear(chat);
    };
  }

  /** The chat on screen. */
  get chat() {
    return this.app.engine.view.getState();
  }

  act() {
    const { engine, outbox } = this.app;
    const { network } = this.server;
    const unsent = unsentChats(outbox.all(), [...this.server.chats.values()]).map(({ id }) => id);
    const acts: [() => unknown, ...(() => unknown)[]] = [
      () => this.type(),
      () => this.type(),
      () => this.submit(engine.actions.send),
      () => this.submit(engine.actions.send),
      () => this.submit(engine.actions.send),
      () => this.edit(),
      // Who chooses in two tabs at once may get either.
      () => this.tabs.size === 1 && this.choose(network.pick(MODES)),
      () => engine.actions.stop(),
      () => this.answer(),
      () => engine.actions.resume(),
      () => this.chat.steers[0] && engine.actions.steerNow(this.chat.steers[0].id),
      () => this.app.show(network.pick(['chat-a', newChatId(), engine.names.at(-1) ?? 'chat-a'])),
      () => this.app.show(network.pick(['chat-a', ...unsent])),
      () => network.strikes(0.2) && this.startAnew(),
      () => this.untold.size === 0 && network.strikes(0.2) && this.changeTab(),
    ];
    void network.pick(acts)();
  }

  /** Opens the chat and looks after whatever still waits, until nothing does. */
  async tidyUp(chat: string) {
    const { app, server } = this;
    for (const tab of this.tabs) if (tab !== app) this.close(tab);
    app.show(chat);
    for (let visit = 0; visit < 20 && (visit < 2 || !this.isDone()); visit++) {
      app.comeBack();
      for (const { id, state } of app.outbox.all()) if (state === 'failed') void app.outbox.retryNow(id);
      this.answer();
      for (const { id } of this.chat.steers) void app.engine.actions.steerNow(id);
      this.submit(app.engine.actions.send);
      await server.network.clock.advance(30_000);
    }
  }

  private isDone() {
    const { outbox, field } = this.app;
    const { steers, doing } = this.chat;
    return doing.is === 'idle' && steers.length + outbox.all().length + field.view.getState().length === 0;
  }

  /** It takes longer than storing what is typed. */
  private async type() {
    const text = `text${this.texts++}`;
    await this.app.field.change((all) => [...all, text]);
    this.written.push(text);
  }

  /** Sends what stands in the field, which gives it up once it waits elsewhere. */
  private submit(send: (text: string) => unknown) {
    const { field, engine, isLoaded } = this.app;
    // A tab may still show what was just sent from the other.
    const isThere = this.server.network.clock.now() > this.changedTabAt + 100;
    const text = isLoaded && isThere && field.view.getState().find((typed) => this.written.includes(typed));
    if (!text) return;
    const server = this.server.chats.get(engine.names.at(-1) ?? '');
    const chosen = this.choices.findLast(({ chat }) => this.isOpen(chat));
    const mode = chosen?.mode ?? untold(this.chat)?.approvalMode ?? server?.mode;
    this.sent.set(text, { chat: engine.names, strictness: strictness(mode) });
    void send(text);
    void field.change((all) => all.filter((_, index) => index !== all.indexOf(text)));
  }

  /** Answers what the run on screen asks. */
  private answer() {
    for (const { id, approvals = [] } of this.chat.turns) {
      for (const asked of approvals) {
        if (asked.state === 'pending') void this.app.engine.actions.answer(id, asked, 'once');
      }
    }
  }

  private edit() {
    const { engine } = this.app;
    const turn = this.chat.turns.findLast(({ role }) => role === 'user');
    if (turn && this.server.network.strikes(0.3))
      this.submit((text) => engine.actions.editMessage(turn.id, text));
  }

  private choose(approvalMode: ReviewMode) {
    const { engine } = this.app;
    const choice = { chat: engine.names, mode: approvalMode };
    this.choices.push(choice);
    this.untold.add(choice);
    void engine.actions.choose({ approvalMode }).then(() => this.untold.delete(choice));
    for (const message of this.sent.values()) {
      if (!this.isOpen(message.chat)) continue;
      message.strictness = Math.min(message.strictness, strictness(approvalMode));
    }
  }

  private readonly isOpen = (chat: readonly string[]) =>
    chat.some((name) => this.app.engine.names.includes(name));

  private open(): SimulatedApp {
    const app = new SimulatedApp(this.device.open(), this.server);
    this.tabs.add(app);
    return app;
  }

  private close(app: SimulatedApp) {
    app.end();
    this.tabs.delete(app);
  }

  private changeTab() {
    const [first, second = this.open()] = this.tabs;
    this.app = first && first !== this.app ? first : second;
    this.choices = [];
    this.changedTabAt = this.server.network.clock.now();
  }

  /** The app ends, and is opened again. What was sent in the last moment may stand there twice: people see that. */
  private startAnew() {
    this.close(this.app);
    this.choices = [];
    this.untold.clear();
    const messages = [...this.server.chats.values()].flatMap((chat) => chat.messages);
    const stored = [...this.device.texts].filter(([key]) => /^(ostrel|steers)\./.test(key));
    const known = JSON.stringify(messages) + stored.map(([, text]) => text).join();
    this.app = this.open();
    void this.app.field.change((all) => [...new Set(all)].filter((text) => !known.includes(`"${text}"`)));
  }
}
