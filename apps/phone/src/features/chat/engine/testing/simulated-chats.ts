// A server with a few chats, reached over an unlucky network: streams break off or fall silent, answers come late or
// never, runs begin on other devices or by themselves and now and then get lost. Parts of it are down for a while, and its
// histories may come from a copy that is some seconds old. It keeps the rules that the real one keeps.

import { abortableSleep } from '@ruvo/client/streams/abortable-sleep';
import { hotelPage } from '@ruvo/client/testing/bad-network';
import { reply } from '@ruvo/client/testing/scripted-fetch';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { MessageRow, RunOutcome } from '@ruvo/client/transcript/turns';
import type { ReviewMode } from '@ruvo/protocol/safety/review-modes';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { Outages } from '#/state/testing/outages';
import { eventStream } from './event-stream';

/**
 * The server's side of one chat. `messages` and `outcomes` are what histories are made of, and
 * each change to them needs a `copy` afterwards. `events` is what streams read, and each new one
 * wakes the `watchers`.
 */
export interface SimulatedChat {
  id: string;
  title: string | null;
  started_at: number;
  messages: MessageRow[];
  /** What it held since which time, the latest last. */
  copies: { since: number; messages: MessageRow[]; outcomes: RunOutcome[] }[];
  /**
   * Runs that were cancelled, failed or interrupted. One that completed or got lost leaves nothing
   * here.
   */
  outcomes: RunOutcome[];
  /**
   * Only ever added to, also by a rewind: an event's `seq` is its place in the list plus one, and
   * streams go on from such a number.
   */
  events: { type: string; body: object }[];
  /** Called once with the next event. */
  watchers: (() => void)[];
  /**
   * The idempotency keys of messages that began a run. A refused message leaves none.
   */
  keys: Set<string>;
  run: SimulatedRun | null;
  /**
   * Stays when the run is over, so that its last event can still name it.
   */
  runId: string | null;
  runState: string;
  /** Its last run can be resumed. */
  isCutOff: boolean;
  /**
   * As the phone set it last, null before that. `accepted` notes it for each message at the moment
   * it is taken.
   */
  mode: ReviewMode | null;
}

/**
 * From `begin` until `end` or `lose`. In between it moves by the timed steps of `goOn`, and stands
 * still while `asks` is set.
 */
export interface SimulatedRun {
  id: string;
  prompt: MessageRow;
  /**
   * The `seq` of its own run.started.
   */
  startSeq: number;
  startedAt: number;
  /**
   * Given to the run but not read yet. What is left when it ends goes back with the last event.
   */
  steering: string[];
  /** What it waits for an answer to. */
  asks: { request_id: string; command: string } | null;
  /**
   * Only noted here: the next step of `goOn` ends the run.
   */
  stopped: boolean;
  over: boolean;
  /**
   * The words since the last stored piece of the answer.
   */
  draft: string;
}

export interface SentRequest extends RequestInit {
  /** Takes its requests along when it ends, wherever they are. */
  app?: { alive: boolean };
}

/** A message as the assistant took it up. */
interface Accepted {
  text: string;
  chat: string;
  mode: ReviewMode | null;
  at: number;
}

/** What people say again and again: its words don't tell which of them it is. */
export const ECHO = 'ok';

/** The server begins runs with these by itself. */
const OWN_PROMPTS = [
  '[RUVO WAKE] It is time.',
  '[IMPORTANT: You are running as a scheduled cron job',
] as const;

const refuse = (status: number, code: string, details?: object) =>
  reply({ error: { code, message: code, details } }, status);

export class SimulatedChats {
  readonly network: UnluckyNetwork;
  readonly chats = new Map<string, SimulatedChat>();
  readonly accepted: Accepted[] = [];
  /** What edits removed. */
  readonly removed: MessageRow[] = [];
  /** Told whenever a chat's run state changes. */
  onActivity: (chat: SimulatedChat) => void = () => {};
  /**
   * One counter for the ids of chats, messages, runs and questions and for the words of answers,
   * so that no two of them are alike.
   */
  private made = 0;
  /** Whether it names the message that a run answers. All that it promises are the words. */
  namesMessages: boolean;
  private readonly outages: Outages;
  private readonly delays: Outages;

  constructor(seed: number) {
    // Chance comes from the seeded network. A draw that is added, left out or moved changes what a
    // seed lives through.
    this.network = new UnluckyNetwork(seed, true, (url, init) => this.answerInTime(new URL(url), init));
    this.outages = new Outages(this.network);
    this.delays = new Outages(this.network);
    this.namesMessages = !this.network.strikes(0.5);
    this.open('chat-a');
  }

  /** Somebody writes on another device, or nobody does, and a run begins all the same. */
  startElsewhere(said?: string) {
    const [first = this.open('chat-a'), ...others] = this.chats.values();
    const chat = this.network.pick([first, ...others]);
    // A chat has one run at a time, so nothing begins here while one goes on.
    if (chat.run) return;
    if (said) return void this.begin(chat, said, 'laptop');
    if (this.network.strikes(0.2)) return void this.begin(chat, ECHO, 'laptop');
    // The number keeps these texts apart: "elsewhere 12" comes from the laptop, "[RUVO WAKE] It is
    // time. 12" from the server itself.
    const prompt = this.network.strikes(0.4) ? this.network.pick(OWN_PROMPTS) : 'elsewhere';
    this.begin(chat, `${prompt} ${++this.made}`, prompt === 'elsewhere' ? 'laptop' : 'server');
  }

  /** Every message that came from there, as often as it did. */
  textsOf(deviceId: string): string[] {
    const stored = [...this.chats.values()].flatMap(({ messages }) => messages);
    // What edits removed was sent all the same. Without it a message would seem lost once it was
    // edited.
    return [...stored, ...this.removed]
      .filter(({ ruvo_origin }) => recordOf(ruvo_origin).deviceId === deviceId)
      .map(({ content }) => String(content))
      .sort();
  }

  open(id: string, title: string | null = null): SimulatedChat {
    const chat: SimulatedChat = {
      id,
      title,
      started_at: Math.floor(this.now / 1000),
      messages: [],
      copies: [],
      outcomes: [],
      events: [],
      watchers: [],
      keys: new Set(),
      run: null,
      runId: null,
      runState: 'idle',
      isCutOff: false,
      mode: null,
    };
    this.chats.set(id, chat);
    return chat;
  }

  private get now() {
    return this.network.clock.now();
  }

  private store(chat: SimulatedChat, row: MessageRow): MessageRow {
    // Timestamps of messages are in seconds, while the clock and the runs count milliseconds.
    const stored = { ...row, id: ++this.made, timestamp: this.now / 1000 };
    chat.messages.push(stored);
    this.copy(chat);
    return stored;
  }

  private copy({ copies, messages, outcomes }: SimulatedChat) {
    // New arrays, since the chat's own ones are changed in place later and an old copy must stay
    // as it was.
    copies.push({ since: this.now, messages: [...messages], outcomes: [...outcomes] });
  }

  /** The chat's history, or what it was some seconds ago. */
  private historyOf({ copies }: SimulatedChat): Pick<SimulatedChat, 'messages' | 'outcomes'> {
    // With copies since 1000 and 4000, a history asked for at 6000 that is 3000 behind looks at
    // 3000 and gives the first. Messages and outcomes are asked for separately, so one may be
    // older than the other.
    const at = this.now - (this.network.strikes(0.2) ? this.network.between(0, 5000) : 0);
    return copies.findLast(({ since }) => since <= at) ?? { messages: [], outcomes: [] };
  }

  private emit(chat: SimulatedChat, type: string, body: object = {}) {
    const seq = chat.events.length + 1;
    chat.events.push({ type, body: { ...body, run_id: chat.runId, seq } });
    // The list is emptied before anyone is called: a reader that finds nothing for itself signs up
    // again.
    for (const wake of chat.watchers.splice(0)) wake();
  }

  private begin(chat: SimulatedChat, text: string, deviceId: string): SimulatedRun {
    // The callers have made sure that no run goes on. The message is in the history before the
    // first event tells of it.
    const message = this.store(chat, { role: 'user', content: text, ruvo_origin: { deviceId } });
    const prompt = this.namesMessages ? message : { ...message, id: undefined };
    const run: SimulatedRun = {
      id: `run-${++this.made}`,
      prompt,
      startSeq: chat.events.length + 1,
      startedAt: this.now,
      steering: [],
      asks: null,
      stopped: false,
      over: false,
      draft: '',
    };
    // Must come before the event, which takes its `run_id` from the chat. Nothing else may be
    // emitted since `startSeq` was counted: after 7 events it is 8, and run.started has to be the
    // eighth.
    Object.assign(chat, { run, runId: run.id, runState: 'running', isCutOff: false });
    this.emit(chat, 'run.started', { user_message: prompt, ts: prompt.timestamp, origin_device: deviceId });
    this.onActivity(chat);
    this.goOn(chat, run);
    return run;
  }

  /**
   * One step of the run, which arranges the next one itself. The chain breaks when the run ends,
   * gets lost or asks something; after a question `settle` takes it up again.
   */
  private goOn(chat: SimulatedChat, run: SimulatedRun) {
    const { clock, random } = this.network;
    clock.after(this.network.between(50, 2500), () => {
      if (this.network.strikes(0.01)) return this.lose(chat, run);
      if (run.stopped) return this.end(chat, run, 'cancelled');
      if (this.network.strikes(0.03))
        return this.end(chat, run, this.network.pick(['failed', 'interrupted']));
      if (this.network.strikes(0.05)) return this.ask(chat, run);
      // Messages may lie unread for several steps, and the run may end before it reads them.
      if (run.steering.length > 0 && random() < 0.5) this.readSteering(chat, run);
      const words = ` word${++this.made}`;
      run.draft += words;
      this.emit(chat, 'assistant.delta', { delta: words });
      // One step in four ends the run, so an answer has about four pieces when nothing else
      // happens.
      if (random() < 0.25) this.end(chat, run, 'completed');
      else this.goOn(chat, run);
    });
  }

  /** Somebody else may answer. Otherwise the run waits for as long as it takes. */
  private ask(chat: SimulatedChat, run: SimulatedRun) {
    // Both get the same number, as the counter goes up only once: "ask-9" asks about "command 9".
    const asks = { request_id: `ask-${++this.made}`, command: `command ${this.made}` };
    run.asks = asks;
    chat.runState = 'waiting_for_approval';
    this.emit(chat, 'approval.request', asks);
    this.onActivity(chat);
    if (this.network.strikes(0.3)) {
      // By the question's id: if the person has answered by then, or the run asks something else,
      // this does nothing.
      this.network.clock.after(this.network.between(0, 20_000), () => this.settle(chat, asks.request_id));
    }
  }

  /** False when nothing like that is asked any more. */
  private settle(chat: SimulatedChat, request_id?: string, choice = 'once'): boolean {
    const { run } = chat;
    // Also keeps a second answer from starting a second chain of steps for the same run.
    if (!run?.asks || run.asks.request_id !== request_id) return false;
    run.asks = null;
    chat.runState = 'running';
    this.emit(chat, 'approval.responded', { request_id, choice });
    this.onActivity(chat);
    // Whatever the choice was, the run goes on. After a stop this next step is the one that ends
    // it.
    this.goOn(chat, run);
    return true;
  }

  private readSteering(chat: SimulatedChat, run: SimulatedRun) {
    // What was said before the message has to stand before it in the history. No event tells that
    // the message was read; only the history shows it.
    this.keepDraft(chat, run);
    const steer = { role: 'user', display_kind: 'steer', ruvo_origin: { deviceId: 'phone' } };
    for (const content of run.steering.splice(0)) this.store(chat, { ...steer, content });
  }

  private keepDraft(chat: SimulatedChat, run: SimulatedRun) {
    const content = run.draft;
    run.draft = '';
    // A run that has said nothing since the last piece leaves no empty message.
    if (!content) return;
    this.store(chat, { role: 'assistant', content, finish_reason: 'stop' });
    this.emit(chat, 'assistant.completed', { content });
  }

  /** Nobody will ever hear of it again. */
  private lose(chat: SimulatedChat, run: SimulatedRun) {
    // No event, no outcome, and the draft is gone. Readers are woken all the same: a stream that
    // belongs to this run sees that it is over and closes, while others wait on.
    Object.assign(chat, { run: null, runState: 'idle' });
    run.over = true;
    for (const wake of chat.watchers.splice(0)) wake();
    this.onActivity(chat);
  }

  private end(
    chat: SimulatedChat,
    run: SimulatedRun,
    state: 'completed' | 'cancelled' | 'failed' | 'interrupted',
  ) {
    // Taken first, as `keepDraft` empties the draft.
    const answer = run.draft;
    this.keepDraft(chat, run);
    if (state !== 'completed') {
      const { prompt, startedAt } = run;
      const userText = String(prompt.content);
      const by = state === 'cancelled' ? 'user' : undefined;
      chat.outcomes.push({ state, by, userText, startedAt, endedAt: this.now });
      // The outcome came after the last stored message, so the history needs one more copy to show
      // it.
      this.copy(chat);
    }
    const isCutOff = state === 'interrupted';
    // An interrupted run is told as run.cancelled with `restarted` set. Only `isCutOff` tells it
    // from one that somebody stopped, and allows a resume.
    const runState = isCutOff ? 'cancelled' : state;
    Object.assign(chat, { run: null, runState, isCutOff });
    run.over = true;
    // Unread "a" and "b" go back as one text in two lines. With nothing unread the field is left
    // out.
    const pending_steer = run.steering.join('\n') || undefined;
    this.emit(chat, `run.${runState}`, { final_response: answer, pending_steer, restarted: isCutOff });
    this.onActivity(chat);
  }

  /** A hotel's network answers with its own page for a while. Parts of the server take long, or say nothing at all. */
  private async answerInTime(url: URL, init: SentRequest): Promise<Response> {
    // Here the request never reaches the server, so nothing was taken or changed.
    if (this.outages.has('way')) return hotelPage();
    // Answered before the wait: a state or history that comes 10 to 19 seconds late tells how
    // things were when it was asked for. Only requests without a method are delayed, and some of
    // those wait until they are aborted.
    const answer = this.answer(url, init);
    if (init.method !== undefined || !this.delays.has(url.pathname)) return answer;
    const ms = this.network.strikes(0.3) ? Number.POSITIVE_INFINITY : this.network.between(10_000, 19_000);
    await abortableSleep(ms, init.signal ?? undefined, this.network.clock);
    return answer;
  }

  private answer(url: URL, { method = 'GET', headers, body, app }: SentRequest): Response {
    if (!app?.alive) return refuse(499, 'gone');
    // A path that ends in sessions/chat-a/chat/stream gives "sessions", "chat-a" and
    // "chat/stream": the action may hold a slash.
    const [, kind, id = '', action] = url.pathname.match(/(sessions|runs)(?:\/([^/]+))?(?:\/(.+))?$/) ?? [];
    const given = typeof body === 'string' ? JSON.parse(body) : {};
    if (kind === 'runs') return this.answerRun(id, action, given);
    if (!id) {
      const date = new Date(this.now).toUTCString();
      if (method === 'GET') return reply([...this.chats.values()].map(rowOf), 200, { date });
      return reply({ session: rowOf(this.open(`chat-${++this.made}`, given.title)) });
    }
    const chat = this.chats.get(id);
    if (!chat) return refuse(404, 'not_found');
    // Each action has its own outages, so messages may fail while the state still answers. Nothing
    // is done in that case.
    if (this.outages.has(action ?? '')) return refuse(503, 'unavailable');
    switch (action) {
      case 'chat/stream':
        return this.take(chat, given.message, new Headers(headers).get('idempotency-key') ?? '');
      case 'stream':
        return eventStream(this.network, chat, Number(url.searchParams.get('after') ?? 0));
      case 'state':
        return reply(stateOf(chat));
      case 'messages':
        return reply({ session_id: id, data: this.historyOf(chat).messages });
      case 'runs':
        return reply({ runs: this.historyOf(chat).outcomes });
      case 'approval-mode':
        chat.mode = given.mode;
        return reply({});
      case 'rewind':
        return this.rewind(chat, given.message_id);
      case 'resume':
        return this.resume(chat);
      default:
        return reply({});
    }
  }

  private take(chat: SimulatedChat, text: string, key: string): Response {
    // Asked before the run: a message that is posted again while its own run goes on must hear
    // that it is a duplicate, not that a run is in the way.
    if (chat.keys.has(key)) return refuse(409, 'duplicate_message');
    if (chat.run) return refuse(409, 'run_active', { run_id: chat.run.id });
    // Only now, after both refusals: a message that met a run can be posted again with the same
    // key.
    chat.keys.add(key);
    this.accepted.push({ text, chat: chat.id, mode: chat.mode, at: this.now });
    const run = this.begin(chat, text, 'phone');
    // Begins with the run's own run.started and closes with the run. The plain `stream` above
    // stays open from run to run.
    return eventStream(this.network, chat, run.startSeq - 1, run);
  }

  private answerRun(runId: string, action: string | undefined, given: Record<string, string>): Response {
    // Only runs that go on are found. One that is over is refused like one that never was.
    const chat = [...this.chats.values()].find(({ run }) => run?.id === runId);
    if (!chat?.run) return refuse(409, 'run_not_active');
    if (action === 'approval') {
      return this.settle(chat, given.request_id, given.choice) ? reply({}) : refuse(409, 'approval_gone');
    }
    if (action === 'stop') {
      chat.run.stopped = true;
      // A run that waits for an answer has no next step in which it could notice the stop. The
      // denial gives it one; without a question this does nothing.
      this.settle(chat, chat.run.asks?.request_id, 'deny');
    } else {
      const { text = '' } = given;
      // Every other action counts as steering. The message is accepted here, even if the run ends
      // without reading it.
      chat.run.steering.push(text);
      this.accepted.push({ text, chat: chat.id, mode: chat.mode, at: this.now });
    }
    return reply({ ok: true });
  }

  private resume(chat: SimulatedChat): Response {
    if (chat.run) return refuse(409, 'run_active', { run_id: chat.run.id });
    // `begin` clears the mark, so a run that was cut off is resumed once.
    if (!chat.isCutOff) return refuse(409, 'nothing_to_resume');
    return reply({ runId: this.begin(chat, '[RUVO RESUME] Go on.', 'server').id });
  }

  private rewind(chat: SimulatedChat, messageId: string): Response {
    if (chat.run) return refuse(409, 'run_active', { run_id: chat.run.id });
    const at = chat.messages.findIndex(({ id }) => String(id) === messageId);
    if (at === -1) return refuse(409, 'not_rewindable');
    const from = Number(chat.messages[at]?.timestamp) * 1000;
    // Outcomes stay for runs that began before the removed message. The timestamp was turned into
    // milliseconds for this.
    chat.outcomes = chat.outcomes.filter(({ startedAt }) => startedAt < from);
    // The message goes with all that came after it, and is kept aside for `textsOf`.
    this.removed.push(...chat.messages.splice(at));
    chat.isCutOff = false;
    this.copy(chat);
    return reply({});
  }
}

const rowOf = ({ id, title, started_at, runState }: SimulatedChat) => ({
  id,
  title,
  started_at,
  run_state: runState,
});

/**
 * Always the present state, unlike the histories, which may be some seconds old. `lastSeq` and
 * `runStartSeq` are numbers from which a stream can be followed.
 */
const stateOf = ({ run, runState, isCutOff, events }: SimulatedChat) => ({
  activeRunId: run?.id ?? null,
  runState,
  lastSeq: events.length,
  runStartSeq: run?.startSeq ?? null,
  userMessage: run?.prompt ?? null,
  pendingApprovals: run?.asks ? [{ ...run.asks, run_id: run.id }] : [],
  interrupted: isCutOff,
});
