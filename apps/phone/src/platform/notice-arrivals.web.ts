import type { Arrival, Notice } from './notice';

/** Browsers show none of the app's notifications. */
export function decideArrivals(_decide: (notice: Notice) => Promise<Arrival>): void {}
