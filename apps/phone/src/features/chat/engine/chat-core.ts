import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import type { SessionRow } from '@ruvo/client/chats/session-rows';
import type { SteerItem } from '@ruvo/client/transcript/steering';
import type { Turn } from '@ruvo/client/transcript/turns';
import { createStore, type StoreApi } from 'zustand/vanilla';
import { findSession } from '#/state/chats/chat-list';
import type { StoredDocument } from '#/state/storage/stored-documents';
import type { ChatHost } from './chat-host';
import { type ChatState, closed, liveTurn, newChatState, shown } from './chat-state';

/** Aborted as soon as the chat does something else: test it after every wait. */
export type Job = AbortSignal;
export type Step = (state: ChatState) => ChatState;

const ANSWER_LIMIT_MS = 30_000;

/** Holds the state of one chat. Whatever happens to the chat happens as a step through here. */
export class ChatCore {
  state = newChatState();
  /** What screens see: the state, brought up to date once per display frame. */
  readonly view: StoreApi<ChatState> = createStore(() => this.state);
  /** What the chat is known by: the id that the phone gave it, and the server's. */
  readonly names: string[] = [];
  /** How many screens show it. */
  screens = 0;
  steers: StoredDocument<SteerItem[]> | null = null;
  /** Those that went to the outbox. They stay stored until it has stored them. */
  readonly sentSteers = new Set<string>();
  /** Told of each turn that a run has filled. */
  readonly onDone = new Set<(turn: Turn) => void>();
  /** The runs that were told to stop and may still be ending. */
  readonly stoppedRuns = new Set<string>();
  private readonly ends: (() => void)[] = [];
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
    this.state = shown(step(this.state));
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

  /** From now on the chat's waiting messages are sent from here. */
  answerTo(name: string) {
    this.names.push(name);
    this.until(this.host.outbox.registerChat(name));
  }

  /** The chat exists on the server. */
  enter(sessionId: string) {
    this.answerTo(sessionId);
    const steers = this.host.steersOf(sessionId);
    this.steers = steers;
    this.until(
      steers.view.subscribe((list) => {
        this.showSteers(list);
        this.proceed();
      }),
    );
    void steers.ready();
    this.change((state) => ({ ...state, sessionId }));
  }

  showSteers(list: SteerItem[]) {
    const steers = list.filter(({ id }) => !this.sentSteers.has(id));
    this.change((state) => ({ ...state, steers }));
  }

  /** For what somebody waits for, and the server may never answer. */
  inTime<T>(call: (limit: AbortSignal) => Promise<T>): Promise<T> {
    return withTimeLimit(this.host.clock, ANSWER_LIMIT_MS, call);
  }

  /** Calls it when the chat closes, at once if it has. */
  until(end: () => void) {
    if (this.closed) end();
    else this.ends.push(end);
  }

  close() {
    this.current.abort();
    this.change(closed);
    for (const end of this.ends) end();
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
