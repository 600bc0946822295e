// One run: the assistant at work on one message, from "run.started" to the event that ends it.

import { randomUUID } from 'node:crypto';
import type { SessionRunState } from '@ruvo/protocol/account/account-events';
import type { Chat, StoredMessage } from './chat';
import { announceChat } from './chat-rows';
import { Reply } from './reply';
import { RunClock } from './run-clock';
import { type Ending, failureOf, type KnownEnding, lastEventOf, outcomeOf } from './run-ending';
import type { World } from './world';

/** What the assistant does in a run. */
export type Play = (ruvo: Reply) => Promise<unknown>;

export class Run {
  readonly id = randomUUID();
  readonly startSeq: number;
  readonly clock: RunClock;
  /** Messages that arrived while the run goes on, and that the assistant hasn't read yet. */
  readonly steering: string[] = [];
  readonly #cut = new AbortController();
  readonly #over = new AbortController();

  constructor(
    readonly world: World,
    readonly chat: Chat,
    /** What the run answers. */
    readonly message: StoredMessage,
    play: Play,
    readonly startedAt = Date.now(),
  ) {
    this.startSeq = chat.events.lastSeq + 1;
    this.clock = new RunClock(world, this.stopped, startedAt);
    world.ended.addEventListener('abort', () => this.cut({ state: 'lost' }), { signal: this.over });
    chat.run = this;
    chat.runId = this.id;
    chat.interrupted = null;
    this.emit('run.started', {
      user_message: message,
      ts: message.timestamp,
      origin_device: message.ruvo_origin?.deviceId,
    });
    this.enter('running');
    void this.#play(play);
  }

  /** Aborts when the run is cut short; the reason is its `Ending`. */
  get stopped() {
    return this.#cut.signal;
  }

  /** Aborts once the run's last event is out. */
  get over() {
    return this.#over.signal;
  }

  cut(ending: Ending) {
    this.#cut.abort(ending);
  }

  emit(type: string, fields: Record<string, unknown> = {}) {
    this.chat.events.push(type, { ...fields, run_id: this.id });
  }

  enter(state: SessionRunState) {
    this.chat.runState = state;
    this.chat.lastActive = this.clock.now();
    announceChat(this.chat);
  }

  async #play(play: Play) {
    const reply = new Reply(this);
    const ending = await play(reply).then(
      (): Ending => ({ state: 'completed' }),
      (error: unknown): Ending => (this.stopped.aborted ? this.stopped.reason : failureOf(error)),
    );
    this.chat.run = null;
    if (ending.state === 'lost') this.chat.runState = 'idle';
    else this.#end(reply, ending);
    this.#over.abort();
  }

  /** Clients read the history as soon as they see the last event, so everything else comes before it. */
  #end(reply: Reply, ending: KnownEnding) {
    const { id, chat, clock, message, startedAt, steering } = this;
    const cutCalls = reply.close(ending.state === 'completed');
    if (ending.state === 'interrupted') chat.interrupted = ending.cause;
    const outcome = outcomeOf(ending);
    if (outcome) {
      chat.outcomes.push({
        ...outcome,
        userText: message.content,
        startedAt,
        endedAt: clock.now(),
        stoppedCalls: cutCalls.flatMap(({ callId = [] }) => callId),
        stoppedSteps: cutCalls,
      });
    }
    const [type, fields] = lastEventOf(ending, reply.answer);
    this.emit(type, { ...fields, pending_steer: steering.join('\n') || undefined });
    this.enter(ending.state === 'interrupted' ? 'cancelled' : ending.state);
    chat.account.announce('run_done', { sessionId: chat.id, runId: id });
  }
}
