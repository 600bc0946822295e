import type { Clock } from '@ruvo/client/clock';
import type { HostInstance } from 'react-native';
import { UNREAD_MS } from '#/design/unread';

/** In points. */
const MOVED = 8;

/** For how long something has been on the screen, and in the same place. */
export class Still {
  private cameAt = Number.POSITIVE_INFINITY;
  private stoodFrom = Number.POSITIVE_INFINITY;
  private place = { x: Number.NaN, y: Number.NaN };

  constructor(private readonly clock: Clock) {}

  come() {
    this.cameAt = this.clock.elapsed();
    this.place = { x: Number.NaN, y: Number.NaN };
  }

  /** Call it every now and then. */
  look(part: Pick<HostInstance, 'getBoundingClientRect'> | null) {
    if (!part) return;
    const { x, y } = part.getBoundingClientRect();
    if (Math.abs(x - this.place.x) < MOVED && Math.abs(y - this.place.y) < MOVED) return;
    this.place = { x, y };
    this.stoodFrom = this.clock.elapsed();
  }

  readonly isThere = () => this.clock.elapsed() - this.cameAt >= UNREAD_MS;
  readonly hasStood = () => this.isThere() && this.clock.elapsed() - this.stoodFrom >= UNREAD_MS;
}
