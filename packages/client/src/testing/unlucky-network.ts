import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import type { Fetch } from '../client-options';
import { ManualClock } from './manual-clock';

/** A way to the server on which everything may go wrong, each time decided by one seed. */
export class UnluckyNetwork {
  readonly clock = new ManualClock();
  readonly random: () => number;

  constructor(
    seed: number,
    public unlucky: boolean,
    private readonly answer: (url: string, init: RequestInit) => Response | Promise<Response>,
  ) {
    this.random = seededRandom(seed);
  }

  /** Whether a misfortune of this probability happens now. */
  strikes(probability: number): boolean {
    return this.random() < probability && this.unlucky;
  }

  between(min: number, max: number): number {
    return Math.round(min + this.random() * (max - min));
  }

  pick<T>(values: readonly [T, ...T[]]): T {
    return values[Math.floor(this.random() * values.length)] ?? values[0];
  }

  readonly http: Fetch = async (url, init = {}) => {
    await this.travel(init.signal);
    const response = this.strikes(0.08)
      ? new Response(null, { status: this.pick([500, 502, 503]) })
      : this.answer(url, init);
    await this.travel(init.signal);
    return response;
  };

  /** One way, there or back: a lost answer has done its work at the server. */
  private travel(signal?: AbortSignal | null): Promise<void> {
    return new Promise((resolve, reject) => {
      const lost = this.strikes(0.15);
      const silent = lost && this.strikes(0.5);
      const slow = this.strikes(0.2);
      // Nobody ever hears of some: they end only where the client gives up.
      const longest = signal ? Number.POSITIVE_INFINITY : 200_000;
      const ms = silent ? longest : this.between(5, slow ? 20_000 : 300);
      const cancel = this.clock.after(ms, () => {
        signal?.removeEventListener('abort', abort);
        if (lost) reject(new TypeError('Network request failed'));
        else resolve();
      });
      const abort = () => {
        cancel();
        reject(new DOMException('Aborted', 'AbortError'));
      };
      if (signal?.aborted) abort();
      else signal?.addEventListener('abort', abort, { once: true });
    });
  }
}
