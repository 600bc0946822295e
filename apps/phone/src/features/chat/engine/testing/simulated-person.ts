// Somebody who chats on one device: writes, changes their mind, leaves and comes back, also in another tab.

import type { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import { newChatId } from '#/features/chat/engine/chat-engine';
import { replyOf } from '#/features/chat/engine/chat-state';
import { untold } from '#/features/chat/engine/choices';
import { besideRun, waitsForRun, withWaiting } from '#/features/chat/engine/message-turn';
import { unsentChats } from '#/state/chats/unsent-chats';
import type { OutboxEntry } from '#/state/outbox/outbox-rules';
import { SharedDevice } from '#/state/testing/shared-device';
import { SimulatedApp } from './simulated-app';
import { ECHO, type SimulatedChats } from './simulated-chats';

const MODES = ['auto', 'smart', 'manual'] as const satisfies ReviewMode[];
/** A chat for which nothing was chosen doesn't ask. */
export const strictness = (mode: ReviewMode | null | undefined) => MODES.indexOf(mode ?? 'auto');

/** Chats are called after their first words. */
const BEGINNING = 'Many messages begin with the very same words: ';

const wordsIn = (text: string) => text.match(/\b(?:text|word)\d+/g) ?? [];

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
  /** In the order in which they sent them. */
  readonly sent = new Map<string, Sent>();
  /** What they wrote in the place of what. */
  readonly edits = new Map<string, string>();
  /** What needn't go out in that order: they wanted it earlier, or it was kept back for them. */
  readonly outOfLine = new Set([ECHO]);
  /** What they remember to have chosen. Who opens the app anew looks at what it shows. */
  private choices: Choice[] = [];
  /** They don't look elsewhere before the server knows what they chose. */
  private readonly untold = new Set<Choice>();
  private changedTabAt = 0;
  private tookBackAt = 0;
  private readonly device: SharedDevice;
  private app: SimulatedApp;
  /** All that run: the one that they look at, and at times another. */
  private readonly tabs = new Set<SimulatedApp>();
  private texts = 0;
  /** The words that were on screen, by chat. */
  private readonly seen = new WeakMap<object, Set<string>>();

  constructor(private readonly server: SimulatedChats) {
    const wrongBy = server.network.pick([0, 0, -3_600_000, 20_000, 3_600_000]);
    this.device = new SharedDevice(server.network, wrongBy);
    this.app = this.open();
    server.onActivity = (chat) => {
      for (const tab of this.tabs) tab.hear(chat);
    };
  }

  /** The chat on screen. */
  get chat() {
    return this.app.engine.view.getState();
  }

  /** What they wrote for a run. */
  private get steers() {
    return this.chat.waiting.filter(({ steer }) => steer);
  }

  /** What is wrong on screen: what they saw must stay as long as the server has it, and no message stands there twice. */
  look(): string[] {
    // Another tab may be a moment behind.
    if (this.tabs.size > 1) return [];
    const { engine } = this.app;
    const { doing, turns, waiting, loading, loadError } = this.chat;
    const reply = replyOf(doing);
    const isBeside = (message: OutboxEntry) => waitsForRun(message, reply !== null, reply?.messageId);
    const below = waiting.filter((message) => !isBeside(message));
    const beside = waiting.filter((message) => isBeside(message) && message.steer?.state !== 'delivered');
    const thread = withWaiting(turns, below);
    const ids = thread.map(({ id }) => id);
    const shown = [...thread, ...beside].map(({ text }) => text);
    const words = shown.flatMap(wordsIn);
    // Nobody knows yet behind which message it was posted: which of them it is will tell when that is there, or when it is
    // posted again.
    const isThere = (after?: string) => after === '' || turns.some(({ storedId = '' }) => storedId === after);
    const isAnywhere = (said: string) =>
      waiting.some(({ text, unsure }) => text === said && unsure && !isThere(unsure.after));
    // It was posted again, and the server had it: it leaves the outbox a moment before its second turn goes.
    const isFound = (said: string) =>
      doing.is === 'sending' &&
      turns.some(({ id, text }) => id === doing.messageId && text === said) &&
      !waiting.some(({ id }) => id === doing.messageId);
    const seen = this.seen.get(engine) ?? new Set();
    // What is heard before the first history has no place in the conversation yet.
    if (!loading && loadError === null) this.seen.set(engine, new Set([...seen, ...words]));
    const chat = this.server.chats.get(engine.names.at(-1) ?? '');
    const kept = chat?.messages.flatMap(({ content }) => wordsIn(String(content))) ?? [];
    return [
      ...ids.filter((id, place) => ids.indexOf(id) !== place).map((id) => `the turn ${id} twice`),
      ...kept.filter((word) => seen.has(word) && !words.includes(word)).map((word) => `${word} is gone`),
      ...this.written
        .filter(
          (text) =>
            text !== ECHO &&
            shown.filter((one) => one === text).length > 1 &&
            !isAnywhere(text) &&
            !isFound(text),
        )
        .map((text) => `${text} twice`),
    ];
  }

  /** What has passed the chat on screen by, though nothing has been in its way for long. */
  missed(): string[] {
    const { doing, loading, loadError } = this.chat;
    const run = this.server.chats.get(this.app.engine.names.at(-1) ?? '')?.run;
    return [
      (loading || loadError !== null) && 'the conversation',
      run && !replyOf(doing) && `run ${run.id}`,
    ].filter((is) => is !== false && is != null) as string[];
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
      () => this.stop(),
      () => this.answer(),
      () => engine.actions.resume(),
      () => this.sendNow(this.steers[0]),
      () => this.sendNow(this.steers.at(-1)),
      () => this.steers.forEach((steer) => void this.sendNow(steer)),
      () => this.app.show(network.pick(['chat-a', newChatId(), engine.names.at(-1) ?? 'chat-a'])),
      () => this.app.show(network.pick(['chat-a', ...unsent])),
      () => this.app.openAbove(network.pick(['chat-a', engine.names.at(-1) ?? 'chat-a'])),
      () => this.app.goBack(),
      () => network.strikes(0.5) && this.takeBack(),
      () => this.leaveForAWhile(),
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
      for (const steer of this.steers) this.sendNow(steer);
      this.submit(app.engine.actions.send);
      await server.network.clock.advance(30_000);
    }
    // What was said again soon after a run had read it shows once, as soon as the history is read.
    if (!this.chat.turns.some(({ steered, text }) => steered && text === ECHO)) return;
    app.comeBack();
    await server.network.clock.advance(30_000);
  }

  private isDone() {
    const { outbox, field } = this.app;
    return this.chat.doing.is === 'idle' && outbox.all().length + field.view.getState().length === 0;
  }

  /** It takes longer than storing what is typed. */
  private async type() {
    const { network } = this.server;
    const text = network.strikes(0.2)
      ? ECHO
      : `${BEGINNING}text${this.texts++}${network.pick(['', '', ` ${ECHO}`, `\n${ECHO}`])}`;
    await this.app.field.change((all) => [...all, text]);
    this.written.push(text);
  }

  private stop() {
    for (const { text } of this.chat.waiting) this.outOfLine.add(text);
    this.app.engine.actions.stop();
  }

  private sendNow(message?: OutboxEntry) {
    if (!message) return;
    this.outOfLine.add(message.text);
    void this.app.engine.actions.steerNow(message.id);
  }

  /** Removes what waits for the run, where that is offered: Ruvo must never have it then. */
  private takeBack() {
    const reply = replyOf(this.chat.doing);
    const isOffered = (message: OutboxEntry) =>
      message.text !== ECHO &&
      waitsForRun(message, reply !== null, reply?.messageId) &&
      besideRun(message).some(({ state, unsure }) => !unsure && (state === 'queued' || state === 'held'));
    const message = this.chat.waiting.find(isOffered);
    // Another tab may be sending it.
    if (!message || this.tabs.size > 1) return;
    this.app.engine.actions.removeSteer(message.id);
    this.written.splice(this.written.indexOf(message.text), 1);
    this.tookBackAt = this.server.network.clock.now();
  }

  /** The run on screen goes on meanwhile. */
  private leaveForAWhile() {
    const { app, server } = this;
    const { sessionId, doing } = this.chat;
    if (!sessionId || !replyOf(doing)) return;
    app.show(newChatId());
    server.network.clock.after(
      server.network.between(0, 5000),
      () => app === this.app && app.show(sessionId),
    );
  }

  /** Sends what stands in the field, which gives it up once it waits elsewhere. */
  private submit(send: (text: string) => unknown, replaced?: string) {
    const { field, engine, isLoaded } = this.app;
    // A tab may still show what was just sent from the other.
    const isThere = this.server.network.clock.now() > this.changedTabAt + 100;
    const text = isLoaded && isThere && field.view.getState().find((typed) => this.written.includes(typed));
    if (!text) return;
    const server = this.server.chats.get(engine.names.at(-1) ?? '');
    const chosen = this.choices.findLast(({ chat }) => this.isOpen(chat));
    const mode = chosen?.mode ?? untold(this.chat)?.approvalMode ?? server?.mode;
    // It was put back there, and may have waited somewhere all the same.
    if (this.sent.has(text)) this.outOfLine.add(text);
    if (text !== ECHO) this.sent.set(text, { chat: engine.names, strictness: strictness(mode) });
    if (replaced && replaced !== ECHO) this.edits.set(text, replaced);
    else this.edits.delete(text);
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
    const { network } = this.server;
    const turn = this.chat.turns.findLast(({ role }) => role === 'user');
    if (!turn || !network.strikes(0.3)) return;
    this.submit((text) => engine.actions.editMessage(turn.id, text), turn.text);
    if (network.strikes(0.3)) network.clock.after(network.between(0, 2000), () => this.startAnew());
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
    const isStoring = this.server.network.clock.now() < this.tookBackAt + 100;
    if (isStoring || this.isEchoing()) return;
    this.close(this.app);
    this.choices = [];
    this.untold.clear();
    this.app = this.open();
    void this.app.field.change((all) => {
      const messages = [...this.server.chats.values()].flatMap((chat) => chat.messages);
      const known = JSON.stringify(messages) + this.device.texts.get('ostrel.outbox.v1');
      const isLeft = (text: string, place: number) =>
        all.indexOf(text) === place && !known.includes(JSON.stringify(text));
      return all.filter((text, place) => text === ECHO || isLeft(text, place));
    });
  }

  /** Whether they couldn't tell afterwards if it was sent. */
  private isEchoing() {
    const { field, outbox, fieldChangedAt } = this.app;
    const texts = [...field.view.getState(), ...outbox.all().map(({ text }) => text)];
    return texts.includes(ECHO) && this.server.network.clock.now() < fieldChangedAt + 100;
  }
}
