import type { Clock } from '../clock';

/** The time by the server's clock: its own times are compared with no other. */
export class ServerTime {
  /** By how much it is ahead of `clock.elapsed()`, once an answer has told. */
  private lead?: number;

  constructor(private readonly clock: Clock) {}

  /** Epoch milliseconds. */
  readonly now = (): number =>
    this.lead === undefined ? this.clock.now() : this.clock.elapsed() + this.lead;

  /**
   * Answers tell it by the second, at some moment between question and answer. What is known changes no further than they
   * prove it wrong, so that countdowns don't jump.
   */
  hear({ headers }: Response, askedAt: number) {
    const told = Date.parse(headers.get('date') ?? '');
    if (Number.isNaN(told)) return;
    const heardAt = this.clock.elapsed();
    this.lead = Math.min(Math.max(this.now() - heardAt, told - heardAt), told + 1000 - askedAt);
  }
}
