// The countdown of one question. While somebody has the question in front of them, the server is asked again and again
// to hold it.

import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import type { AnswerTimerState } from '@ruvo/client/chats/answer-timers';
import { type Clock, every } from '@ruvo/client/clock';
import type { OstrelClient } from '@ruvo/client/ostrel-client';
import { createStore } from 'zustand/vanilla';
import { cardTimerView, type TimerView } from './timer-view';

const TICK_MS = 1000;
/** In ticks, since the phone's clock may be set meanwhile. */
const HOLD_EVERY = 2;
/** A request that gets lost on a dead connection would keep the next from being sent. */
const ANSWER_LIMIT_MS = 5000;

interface World {
  client: Pick<OstrelClient, 'holdAnswerTimer' | 'setAnswerTimer'>;
  clock: Clock;
  inForeground(): boolean;
}

interface CountdownState {
  view: TimerView | null;
  /** "Wait for me" is on its way, or didn't arrive. */
  waiting: 'asked' | 'refused' | null;
}

/** Who hears of a question elsewhere hears of it no later, whether or not there is an answer. */
const LOOK_LIMIT_MS = 2000;

/** How the countdown stands for somebody who isn't there to have it held. Null when there is none, or nobody can tell. */
export async function lookAtCountdown(
  { client, clock }: { client: Pick<OstrelClient, 'answerTimer'>; clock: Clock },
  sessionId: string,
  requestId: string,
): Promise<TimerView | null> {
  const at = clock.elapsed();
  const timer = await withTimeLimit(clock, LOOK_LIMIT_MS, () => client.answerTimer(sessionId)).catch(
    () => null,
  );
  const view = timer && cardTimerView(timer, at, requestId, clock.elapsed());
  return view && { ...view, paused: false };
}

export class AnswerCountdown {
  readonly state = createStore<CountdownState>(() => ({ view: null, waiting: null }));
  #told: { timer: AnswerTimerState; at: number; request: number } | null = null;
  #requests = 0;

  constructor(
    private readonly world: World,
    private readonly sessionId: string,
    private readonly requestId: string,
  ) {}

  /** Holds the countdown until the function that it returns is called. */
  follow(): () => void {
    const { client, clock, inForeground } = this.world;
    const end = new AbortController();
    let isHolding = false;
    let sinceHold = HOLD_EVERY;

    const hold = async () => {
      isHolding = true;
      sinceHold = 0;
      await this.#ask(() => client.holdAnswerTimer(this.sessionId, [this.requestId]), end.signal);
      isHolding = false;
    };
    const tick = () => {
      if (!isHolding && sinceHold >= HOLD_EVERY && inForeground()) void hold();
      sinceHold++;
      this.#show();
    };
    tick();
    end.signal.addEventListener('abort', every(clock, TICK_MS, tick));
    return () => end.abort();
  }

  /** Nothing in this chat is allowed by itself any more. */
  readonly waitForMe = async () => {
    const { client } = this.world;
    this.state.setState({ waiting: 'asked' });
    const done = await this.#ask(() => client.setAnswerTimer(this.sessionId, { enabled: false }));
    this.state.setState({ waiting: done ? null : 'refused' });
  };

  /** False when no answer came. One that was overtaken by the answer to a later request is no news. */
  async #ask(call: () => Promise<AnswerTimerState>, end?: AbortSignal): Promise<boolean> {
    const request = ++this.#requests;
    // The server read its clock at some time after this: what is shown never promises more than there is.
    const at = this.world.clock.elapsed();
    const timer = await withTimeLimit(this.world.clock, ANSWER_LIMIT_MS, call).catch(() => null);
    if (!timer) return false;
    if (!end?.aborted && request > (this.#told?.request ?? 0)) {
      this.#told = { timer, at, request };
      this.#show();
    }
    return true;
  }

  #show() {
    if (!this.#told) return;
    const { timer, at } = this.#told;
    this.state.setState({ view: cardTimerView(timer, at, this.requestId, this.world.clock.elapsed()) });
  }
}
