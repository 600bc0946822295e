import {
  INSTANCE_UNAVAILABLE,
  invalidFields,
  isInstanceUnavailable,
  OstrelApiError,
  StreamStalledError,
} from '@ruvo/client/calls/errors';
import { isNetworkError } from './online';

/** One sentence for a call that failed. `otherwise` stands in for what no person wrote for people. */
export function friendly(error: unknown, otherwise = 'Something went wrong.'): string {
  if (isNetworkError(error)) return 'Can’t reach the server. Check your connection and try again.';
  if (isInstanceUnavailable(error)) return 'Your Ruvo is in line. Your message will be sent when it starts.';
  if (error instanceof StreamStalledError) return error.message;
  if (!(error instanceof OstrelApiError)) return otherwise;
  if (error.code === INSTANCE_UNAVAILABLE) return 'Ruvo is still waking up. Try again in a moment.';
  if (error.code === 'instance_asleep') return 'Ruvo is asleep. Waking it now.';
  // Without a code of the server's own there was no message either.
  const isWritten = !error.code.startsWith('http_') && invalidFields(error).length === 0;
  return (isWritten && !FOR_PROGRAMMERS.test(error.message) && error.message) || otherwise;
}

/** Such as "TypeError: x is undefined". */
const FOR_PROGRAMMERS = /\w(Error|Exception)\b|\bundefined\b/;
