import { answered } from '#/state/connection/answered';

const WAKES_MS = 90_000;

/** An assistant that sleeps answers only once it is awake. */
export const whenAwake = <T>(ask: () => Promise<T>): Promise<T> => answered(ask, WAKES_MS);
