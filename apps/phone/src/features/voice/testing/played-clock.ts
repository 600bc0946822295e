import { ManualClock } from '@ruvo/client/testing/manual-clock';

/** Stands in for the phone's clock. */
export const clock = new ManualClock();
