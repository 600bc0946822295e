import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { clock } from '#/platform/clock';

const ANSWER_LIMIT_MS = 30_000;

/** Nobody stands before a server that never answers: silence counts as one that can't be reached. */
export const answered = <T>(ask: () => Promise<T>, limitMs = ANSWER_LIMIT_MS): Promise<T> =>
  withTimeLimit(clock, limitMs, ask);
