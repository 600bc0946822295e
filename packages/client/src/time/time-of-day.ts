import { fmtTime } from './time-formats';

/** A time of day by its minutes since midnight, whatever clocks do today. */
export const fmtMinutes = (minutes: number): string => fmtTime(new Date(2000, 0, 1, 0, minutes));
