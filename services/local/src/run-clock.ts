import { setTimeout } from 'node:timers/promises';
import type { World } from './world';

/**
 * The time in which a run takes place. A run that began in the past hurries until it has caught up with the
 * present, so that an old conversation is written by the very code that plays a live one.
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

  /** Time that something outside takes, however fast the assistant is. */
  async wait(ms: number) {
    const rest = this.#catchUp(ms);
    if (rest > 0) await setTimeout(rest, undefined, { signal: this.stop });
  }

  /** Somebody acted in the present. */
  arrive() {
    this.#behind = 0;
  }

  #catchUp(ms: number) {
    const rest = ms - this.#behind;
    this.#behind = Math.max(0, this.#behind - ms);
    return rest;
  }
}
