// Pressing and holding: how people say yes to what can't be taken back. Only a press that lasts for the whole time gets
// through, and it gets through once.

import type { Clock } from '@ruvo/client/clock';
import { abortableSleep } from '@ruvo/client/streams/abortable-sleep';
import { createStore } from 'zustand/vanilla';
import { haptics } from '#/design/buttons/haptic';
import { onForegroundChange } from '#/platform/foreground';
import { writtenMessage } from '#/state/connection/friendly';
import type { Confirmation } from './confirm-with-biometrics';

export const HOLD_MS = 1000;

/** A phone that was busy hears late of a finger that has left. This much of the hold is kept for such news. */
const LATE_NEWS_MS = 50;

export type HoldPhase = 'idle' | 'holding' | 'auth' | 'busy' | 'done';

interface HoldState {
  phase: HoldPhase;
  /** Why the last one came to nothing. */
  message: string | null;
}

/** What follows a finished hold. */
interface Consent {
  /** Makes sure who it was; left out where the hold is enough. */
  confirm?: () => Promise<Confirmation>;
  /** Throws when it fails. An error without a message says that its reason is told elsewhere. */
  approve: () => unknown;
}

export class Hold {
  readonly view = createStore<HoldState>(() => ({ phase: 'idle', message: null }));
  #attempt = new AbortController();

  constructor(private readonly clock: Clock) {}

  async press({ confirm, approve }: Consent) {
    if (!this.#is('idle')) return;
    this.#attempt = new AbortController();
    const { signal } = this.#attempt;
    this.#enter('holding');
    haptics.send();
    // A phone call or another app takes the screen away from under the finger.
    const unwatch = onForegroundChange((inFront) => inFront || this.release());
    await abortableSleep(HOLD_MS - LATE_NEWS_MS, signal, this.clock);
    await abortableSleep(LATE_NEWS_MS, signal, this.clock);
    unwatch();
    if (signal.aborted) return;
    try {
      if (confirm) {
        this.#enter('auth');
        haptics.commit();
        const answer = await confirm();
        if (signal.aborted) return;
        if (!answer.ok) return this.#fail(answer.message);
      }
      this.#enter('busy');
      await approve();
      this.#enter('done');
      haptics.success();
    } catch (error) {
      const isToldElsewhere = error instanceof Error && error.message === '';
      this.#fail(isToldElsewhere ? '' : (writtenMessage(error) ?? 'Approval failed'));
    }
  }

  /** The finger has left. A hold that was long enough goes on without it. */
  release() {
    if (this.#is('holding')) this.#stop();
  }

  /** The question has gone, or may not be answered any more: whatever hasn't been approved by now never will be. */
  end() {
    if (this.#is('holding', 'auth')) this.#stop();
  }

  #is(...phases: HoldPhase[]) {
    return phases.includes(this.view.getState().phase);
  }

  #enter(phase: HoldPhase, message: string | null = null) {
    this.view.setState({ phase, message });
  }

  #stop() {
    this.#attempt.abort();
    this.#enter('idle');
  }

  #fail(message: string) {
    this.#enter('idle', message);
    haptics.warn();
  }
}
