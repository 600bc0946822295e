// One running app on a simulated phone: the chat on its screen, the outbox, and the delivery in the background.

import { every } from '@ruvo/client/clock';
import { OstrelClient } from '@ruvo/client/ostrel-client';
import { testOptions } from '@ruvo/client/testing/test-client';
import { listOf } from '@ruvo/protocol/values/json-record';
import { createStore } from 'zustand/vanilla';
import { type ChatEngine, createChatEngine } from '#/features/chat/engine/chat-engine';
import type { ChatHost } from '#/features/chat/engine/chat-host';
import { getState, type StoreState } from '#/state/account/account-store';
import { findSession } from '#/state/chats/chat-list';
import type { AccountDelivery } from '#/state/lifecycle/account-delivery';
import { chatCalls, postUnheard } from '#/state/outbox/client-delivery';
import { createOutbox, type Outbox } from '#/state/outbox/outbox';
import { flushOutbox } from '#/state/outbox/outbox-delivery';
import { takeBack } from '#/state/outbox/take-back';
import { createDocuments, type StoredDocument } from '#/state/storage/stored-documents';
import type { AppInstance } from '#/state/testing/shared-device';
import type { SentRequest, SimulatedChat, SimulatedChats } from './simulated-chats';

/**
 * The engine, the outbox and the delivery are the app's own code. The host around them is made
 * here, over the instance's storage and clock and a fetch that ends at the simulated server. The
 * delivery needs the outbox, and the first engine needs the host, hence the order in the
 * constructor.
 */
export class SimulatedApp {
  readonly outbox: Outbox;
  /** The chat on screen. */
  engine: ChatEngine;
  /** What stands in the field: typed just now, or put back there. The phone keeps it as a draft. */
  readonly field: StoredDocument<string[]>;
  fieldChangedAt = 0;
  /** Nobody is faster than the phone's storage. */
  isLoaded = false;
  /**
   * Also those off the screen, which may still be at work: `engineOf` finds them here, and `end`
   * closes them all.
   */
  private readonly engines = new Set<ChatEngine>();
  readonly host: ChatHost;
  private readonly account = createStore<StoreState>(() => ({ ...getState(), signedIn: true }));
  private readonly online = createStore(() => true);
  /**
   * Undoes the `show` of the engine on screen.
   */
  private hide = () => {};
  /** Those that lie below it, and may show the same chat. */
  private readonly below: { engine: ChatEngine; hide: () => void }[] = [];
  private isFlushing = false;

  constructor(
    readonly instance: AppInstance,
    private readonly server: SimulatedChats,
    /** What the server answers in place of its own answers. */
    answers: Partial<OstrelClient> = {},
  ) {
    const { http, random } = server.network;
    const clock = instance.clock;
    // Outbox and field write through `store`, which tries again until a write succeeds. The cache
    // of turns below writes directly, and a write that fails there is dropped.
    const documents = createDocuments({ ...instance, texts: { ...instance.texts, set: this.store } });
    this.outbox = createOutbox({ documents, marks: instance, sender: instance.name, clock });
    this.field = documents.document('field', { parse: (stored) => listOf(stored) as string[] });
    void this.field.ready();
    this.field.view.subscribe(() => {
      this.fieldChangedAt = server.network.clock.now();
    });
    void this.outbox.refresh().then(() => {
      this.isLoaded = true;
    });
    const client = new OstrelClient(
      testOptions({
        clock,
        random,
        kicks: () => () => {},
        // The server looks at `app` before it does anything: a request whose app has ended is
        // refused with 499 and changes nothing.
        fetch: (url, init) => instance.bound(http(url, { ...init, app: instance } as SentRequest)),
      }),
    );
    // The same name that the server puts on what is posted or steered from here. The chat knows
    // its own messages in the history by it.
    Object.defineProperty(client, 'deviceId', { value: 'phone' });
    // Object.assign changes the client itself, so the delivery and `answerRun` get the test's
    // answers as well.
    this.host = {
      client: Object.assign(client, answers),
      delivery: this.deliveryBy(client),
      outbox: this.outbox,
      cache: {
        get: async (id) => JSON.parse((await instance.texts.get(`turns.${id}`)) ?? 'null'),
        set: (id, turns) => instance.texts.set(`turns.${id}`, JSON.stringify(turns)).catch(() => {}),
      },
      teams: { open: () => {}, tap: () => false, refresh: () => {}, close: () => {} },
      account: this.account,
      onOnlineChange: (listener) => this.online.subscribe(listener),
      upsertSession: () => {},
      answerRun: (_, { runId, requestId, generation }, choice) =>
        client.answerApproval(runId, choice, requestId, generation).catch(() => null),
      // Adds to what stands in the field: text that is put back must not replace what was just
      // typed.
      setPrefill: (_, { text }) => void this.field.change((texts) => [...texts, text]),
      adoptDraft: () => {},
      hasText: () => false,
      onLeft: () => {},
      beginBusy: () => () => {},
      inForeground: () => true,
      clock,
      frame: (run) => clock.after(16, run),
    };
    this.engine = this.engineOf('chat-a');
    this.hide = this.engine.show();
    every(clock, 4000, () => this.outbox.all().length > 0 && void this.flush());
    this.online.subscribe((online) => {
      // Offline lasts five seconds at most, less when the app comes back before. Going online
      // wakes the outbox.
      if (!online) clock.after(5000, () => this.online.setState(true, true));
      else void this.outbox.wake();
    });
  }

  /** There is always room for what somebody writes. */
  private readonly store = (key: string, text: string): Promise<void> =>
    this.instance.texts.set(key, text).catch(() => this.store(key, text));

  private deliveryBy(client: OstrelClient): AccountDelivery {
    const { random } = this.server.network;
    const { outbox } = this;
    const clock = this.instance.clock;
    return {
      now: () => clock.now(),
      random,
      online: this.online.getState,
      // An app that ended counts as signed out. Work that was under way, such as `steerNow` after
      // its call, stops when it looks here.
      signedIn: () => this.instance.alive,
      outbox,
      row: (id) => findSession(this.account.getState().sessions, id),
      ...chatCalls({ client, clock, outbox, upsertSession: () => {}, thinking: async () => 'low' }),
      takeBack: (id, replaced) => takeBack(client, id, replaced),
      giveBack: ({ id, text }) => {
        this.host.setPrefill(null, { text, files: [] });
        void outbox.discard(id);
      },
      checkChat: (id) => this.server.chats.has(id) || this.outbox.unbindChat(id),
      wakeInstance: () => {},
      markOffline: () => this.online.setState(false, true),
      markOnline: () => this.online.setState(true, true),
      onSent: () => {},
    };
  }

  /** The chat before may still be finishing something. */
  show(id: string) {
    this.hide();
    this.engine = this.engineOf(id);
    this.hide = this.engine.show();
  }

  /** By the menu: the screens before stay open. */
  openAbove(id: string) {
    // The engine goes below together with its `hide`, and one that does nothing takes its place.
    // Otherwise `show` would hide the screen that is to stay open.
    this.below.push({ engine: this.engine, hide: this.hide });
    this.hide = () => {};
    this.show(id);
  }

  goBack() {
    const before = this.below.pop();
    if (!before) return;
    // The engine before was never hidden by `openAbove`, so it needs no `show`: it and its `hide`
    // are put back as they were.
    this.hide();
    Object.assign(this, before);
  }

  private engineOf(id: string): ChatEngine {
    // A chat may go by several names, and one open engine serves them all. Coming back to a chat,
    // or opening it above itself, gives the same engine; a closed one isn't used again.
    const known = [...this.engines].find((engine) => !engine.isClosed() && engine.names.includes(id));
    const engine = known ?? createChatEngine(this.host, id);
    this.engines.add(engine);
    return engine;
  }

  /** What the socket tells, unless it gets lost: then the gap is noticed later. */
  hear(chat: SimulatedChat) {
    const { network } = this.server;
    const isLost = network.strikes(0.1);
    network.clock.after(isLost ? 20_000 : network.between(5, 1500), () => {
      // Read when the news arrives, not when it was sent: of two that overtake each other, neither
      // brings back an older state.
      const row = { id: chat.id, title: null, run_state: chat.runState, run_id: chat.runId };
      this.account.setState(({ sessions, resync }) => ({
        sessions: [row as never, ...sessions.filter(({ id }) => id !== chat.id)],
        resync: isLost ? resync + 1 : resync,
      }));
    });
  }

  comeBack() {
    this.online.setState(true, true);
    // Being away counts as a gap, just like news that got lost.
    this.account.setState(({ resync }) => ({ resync: resync + 1 }));
  }

  end() {
    this.instance.end();
    for (const engine of this.engines) engine.close();
  }

  private async flush() {
    // The timer comes every four seconds, and a round may last longer. Without this, two rounds
    // could handle the same messages at once.
    if (this.isFlushing || !this.instance.alive) return;
    this.isFlushing = true;
    const { post, ...delivery } = this.host.delivery;
    await flushOutbox({ ...delivery, chat: postUnheard(post, new AbortController().signal) });
    this.isFlushing = false;
  }
}
