/*
 * Browser side of the shake sensor: it never reports anything, and the returned function has
 * nothing to end.
 */
import type { Acceleration } from './phone-data';

/** Nobody shakes a browser. */
export const CAN_FEEL_SHAKES = false;

export const watchAcceleration =
  (_everyMs: number, _hear: (acceleration: Acceleration) => void): (() => void) =>
  () => {};
