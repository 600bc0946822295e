import { INSTANCE_UNAVAILABLE, isInstanceUnavailable, OstrelApiError } from '@ruvo/client/calls/errors';
import { isNetworkError } from './online';

/** One sentence for a call that failed. */
export function friendly(error: unknown): string {
  if (isNetworkError(error)) return 'Can’t reach the server. Check your connection and try again.';
  if (isInstanceUnavailable(error)) return 'Your Ruvo is in line. Your message will be sent when it starts.';
  const { code } = error instanceof OstrelApiError ? error : {};
  if (code === INSTANCE_UNAVAILABLE) return 'Ruvo is still waking up. Try again in a moment.';
  if (code === 'instance_asleep') return 'Ruvo is asleep. Waking it now.';
  return (error instanceof Error && error.message) || 'Something went wrong.';
}
