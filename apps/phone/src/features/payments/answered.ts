import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { clock } from '#/platform/clock';

const ANSWER_LIMIT_MS = 30_000;

/** Nobody who pays stands before a server that never answers. What it did all the same, the payment's record tells. */
export const answered = <T>(ask: () => Promise<T>, limitMs = ANSWER_LIMIT_MS): Promise<T> =>
  withTimeLimit(clock, limitMs, ask);
