import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { clock } from '#/platform/clock';

const ANSWER_LIMIT_MS = 30_000;

/** A server that stays silent counts as one that can't be reached: then people can try again. */
export const inTime = <T>(ask: () => Promise<T>): Promise<T> => withTimeLimit(clock, ANSWER_LIMIT_MS, ask);
