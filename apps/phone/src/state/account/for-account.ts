import { abortError } from '@ruvo/client/calls/abort-error';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import { clock } from '#/platform/clock';
import { accountSignal } from './account-signal';

/** Nobody looks at a button at work for longer. */
const PATIENCE_MS = 20_000;

/**
 * Something that the user waits for. It fails when it takes too long. When their account has ended meanwhile, it fails like
 * something that was given up, whatever has come of it.
 */
export async function forAccount<T>(work: () => Promise<T>): Promise<T> {
  const account = accountSignal();
  const [outcome] = await Promise.allSettled([withTimeLimit(clock, PATIENCE_MS, work)]);
  if (account.aborted) throw abortError('The account has ended.');
  if (outcome.status === 'rejected') throw outcome.reason;
  return outcome.value;
}
