import { isNetworkError, OstrelApiError } from '@ruvo/client/calls/errors';
import { friendly, writtenMessage } from './friendly';

/** One sentence for a screen whose record couldn't be loaded or changed. */
export function errorText(error: unknown): string {
  if (isNetworkError(error)) return "Can't reach Ruvo AI. Check your connection.";
  const own = error instanceof OstrelApiError ? undefined : writtenMessage(error);
  return own ?? friendly(error);
}
