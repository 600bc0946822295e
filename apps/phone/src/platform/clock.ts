import { type Clock, systemClock } from '@ruvo/client/clock';
import { elapsed } from './elapsed';

/** The app's one clock. Tests replace this module by a clock that they move themselves. */
export const clock: Clock = { ...systemClock, elapsed };
