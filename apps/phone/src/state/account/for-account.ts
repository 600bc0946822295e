import { abortError } from '@ruvo/client/calls/abort-error';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { clock } from '#/platform/clock';
import { accountSignal } from './account-signal';

/** Nobody looks at a button at work for longer. */
const PATIENCE_MS = 20_000;

/**
 * Something that the user waits for. It fails when it takes too long. When their account has ended meanwhile, it fails like
 * something that was given up, whatever has come of it. What waits for its turn names the account that it was meant for.
 */
export async function forAccount<T>(
  work: (signal: AbortSignal) => Promise<T>,
  account = accountSignal(),
): Promise<T> {
  if (account.aborted) throw ended();
  const [outcome] = await Promise.allSettled([withTimeLimit(clock, PATIENCE_MS, work)]);
  if (account.aborted) throw ended();
  if (outcome.status === 'rejected') throw outcome.reason;
  return outcome.value;
}

const ended = () => abortError('The account has ended.');
