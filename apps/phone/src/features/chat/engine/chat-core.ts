import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import type { SteerItem } from '@ruvo/client/transcript/steering';
import type { Turn } from '@ruvo/client/transcript/turns';
import { createStore, type StoreApi } from 'zustand/vanilla';
import { findSession } from '#/state/chats/chat-list';
import type { ChatHost } from './chat-host';
import { type ChatState, closed, liveTurn, newChatState } from './chat-state';
import { shown } from './reply-steps';

/** Aborted as soon as the chat does something else: test it after every wait. */
export type Job = AbortSignal;
export type Step = (state: ChatState) => ChatState;

const ANSWER_LIMIT_MS = 30_000;
/** No history that the server gives is older than this. */
const OLDEST_COPY_MS = 10_000;

/** Holds the state of one chat. Whatever happens to the chat happens as a step through here. */
export class ChatCore {
  state = newChatState();
  /** What screens see: the state, brought up to date once per display frame. */
  readonly view: StoreApi<ChatState> = createStore(() => this.state);
  /** What the chat is known by: the id that the phone gave it, and the server's. */
  readonly names: string[] = [];
  /** How many screens show it. */
  screens = 0;
  /** Told of each turn that a run has filled. */
  readonly onDone = new Set<(turn: Turn) => void>();
  /** The runs that were told to stop and may still be ending. */
  readonly stoppedRuns = new Set<string>();
  /** The runs that were heard to their end. Who still says that one of them goes on doesn't know it yet. */
  readonly endedRuns = new Set<string>();
  /** What the last stop has kept from going out. */
  readonly keptBack = new Set<string>();
  /** The conversation has been the same for so long that every history has all of it, if the server has. */
  isSettled = false;
  /** A conversation that arrives, by the number of its look, and how long it may pause before another is asked for. */
  arriving: { look: number; until: number } | null = null;
  private cancelSettling = () => {};
  private readonly life = new AbortController();
  private current = new AbortController();
  private cancelFrame: (() => void) | null = null;
  private endBusy: (() => void) | null = null;

  constructor(
    readonly host: ChatHost,
    /** Called when the chat may have something to do. */
    readonly proceed: () => void,
  ) {}

  get job(): Job {
    return this.current.signal;
  }

  /** Aborted as the chat closes. */
  get left(): AbortSignal {
    return this.life.signal;
  }

  get closed(): boolean {
    return this.state.doing.is === 'closed';
  }

  /** The chat as the list of chats has it. */
  get row(): SessionRow | undefined {
    const { sessionId } = this.state;
    return sessionId ? findSession(this.host.account.getState().sessions, sessionId) : undefined;
  }

  /** What was being done hears of it through its job. */
  begin(step: Step): Job {
    this.current.abort();
    this.current = new AbortController();
    this.change(step);
    return this.job;
  }

  /** Ends the job, unless something else has begun or ended it before. */
  finish(job: Job, step: Step) {
    if (job.aborted) return;
    this.current.abort();
    this.change(step);
    this.proceed();
  }

  change(step: Step) {
    const { turns } = this.state;
    this.state = shown(step(this.state));
    if (this.state.turns !== turns) this.unsettle();
    this.cancelFrame?.();
    this.cancelFrame = null;
    this.holdBusy();
    this.view.setState(this.state, true);
  }

  /** For what changes many times before anybody can see it. */
  stream(step: Step) {
    const next = step(this.state);
    if (next === this.state) return;
    this.state = next;
    this.cancelFrame ??= this.host.frame(() => this.change((state) => state));
  }

  /** For what nobody sees. */
  note(step: Step) {
    this.state = step(this.state);
  }

  /** From now on the chat's waiting messages are sent from here. */
  answerTo(name: string) {
    this.names.push(name);
    this.until(this.host.outbox.registerChat(name));
  }

  /** The chat exists on the server. */
  enter(sessionId: string) {
    this.answerTo(sessionId);
    this.change((state) => ({ ...state, sessionId }));
  }

  /** Applies a rule to what was written here during runs, or only to what one of them was given. */
  steer(rule: (steers: SteerItem[]) => SteerItem[], runId?: string) {
    for (const name of this.names) void this.host.outbox.steer(name, rule, runId);
  }

  /** For what somebody waits for, and the server may never answer. */
  inTime<T>(call: (limit: AbortSignal) => Promise<T>): Promise<T> {
    return withTimeLimit(this.host.clock, ANSWER_LIMIT_MS, call);
  }

  /** Calls it when the chat closes, at once if it has. */
  until(end: () => void) {
    if (this.closed) end();
    else this.left.addEventListener('abort', () => end());
  }

  close() {
    this.current.abort();
    this.change(closed);
    this.cancelSettling();
    this.life.abort();
  }

  private unsettle() {
    this.isSettled = false;
    this.cancelSettling();
    this.cancelSettling = this.host.clock.after(OLDEST_COPY_MS, () => {
      this.isSettled = true;
    });
  }

  private holdBusy() {
    if (liveTurn(this.state.doing)) {
      this.endBusy ??= this.host.beginBusy();
    } else {
      this.endBusy?.();
      this.endBusy = null;
    }
  }
}
