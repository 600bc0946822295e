import {
  INSTANCE_UNAVAILABLE,
  invalidFields,
  isNetworkError,
  OstrelApiError,
  StreamStalledError,
} from '@ruvo/client/calls/errors';
import { sanitizeServerCopy } from '#/i18n/legal';

/** Stands in for what no person wrote for people. */
const WENT_WRONG = 'Something went wrong.';

/** One sentence for a call that failed. `otherwise` stands in where nobody knows why. */
export function friendly(error: unknown, otherwise = WENT_WRONG): string {
  if (isNetworkError(error)) return 'Can’t reach the server. Check your connection and try again.';
  if (error instanceof StreamStalledError) return error.message;
  if (!(error instanceof OstrelApiError)) return otherwise;
  if (error.code === INSTANCE_UNAVAILABLE) return 'Ruvo is still waking up. Try again in a moment.';
  if (error.code === 'instance_asleep') return 'Ruvo is asleep. Waking it now.';
  return writtenMessage(error) ?? otherwise;
}

/** One sentence for whatever went wrong, the app's own errors included. `otherwise` stands in where nobody wrote one. */
export function failureText(error: unknown, otherwise?: string): string {
  const said = isNetworkError(error) ? undefined : (writtenMessage(error) ?? otherwise);
  return said ?? friendly(error);
}

/** The error's own message, if somebody wrote it for people. */
export function writtenMessage(error: unknown): string | undefined {
  if (!(error instanceof Error) || !error.message || FOR_PROGRAMMERS.test(error.message)) return undefined;
  // A server that knows no reason either.
  if (error.message === WENT_WRONG) return undefined;
  // The platform names its own errors, such as "SyntaxError". Ours have no name.
  if (!(error instanceof OstrelApiError)) return error.name === 'Error' ? error.message : undefined;
  // Without a code of the server's own there was no message either.
  const isWritten = !error.code.startsWith('http_') && invalidFields(error).length === 0;
  return isWritten ? sanitizeServerCopy(error.message, 'android', error.code) : undefined;
}

/** Such as "TypeError: x is undefined". */
const FOR_PROGRAMMERS = /\w(Error|Exception)\b|\bundefined\b/;
