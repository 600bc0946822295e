import { type Clock, systemClock } from '@ruvo/client/clock';

/** The time that the app goes by: a test puts one of its own in this place. */
export const clock: Clock = systemClock;
