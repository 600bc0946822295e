import { setTimeout } from 'node:timers/promises';
import type { World } from './world';

/**
 * The time in which a run takes place. A run that began in the past doesn't wait until its clock has caught up with
 * the present. So the seeded conversations are written by the same code that plays live ones.
 */
export class RunClock {
  #behind: number;

  constructor(
    private readonly world: World,
    private readonly stop: AbortSignal,
    startedAt: number,
  ) {
    this.#behind = Date.now() - startedAt;
  }

  /** Epoch milliseconds. */
  now() {
    return Date.now() - this.#behind;
  }

  /** The assistant's own time, which tests speed up. */
  async pause(ms: number) {
    const rest = this.#catchUp(ms);
    if (rest > 0) await this.world.pause(rest, this.stop);
  }

  /** Time that passes as it does outside, however fast the assistant is. */
  async wait(ms: number) {
    const rest = this.#catchUp(ms);
    if (rest > 0) await setTimeout(rest, undefined, { signal: this.stop });
  }

  /** From now on the run takes place in the present: somebody has just acted in it. */
  jumpToPresent() {
    this.#behind = 0;
  }

  #catchUp(ms: number) {
    const rest = ms - this.#behind;
    this.#behind = Math.max(0, this.#behind - ms);
    return rest;
  }
}
