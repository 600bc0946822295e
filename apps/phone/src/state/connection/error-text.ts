import { isNetworkError, OstrelApiError } from '@ruvo/client/calls/errors';
import { friendly, writtenMessage } from './friendly';

/** One sentence for a screen whose record couldn't be loaded or changed. `otherwise` stands in where nobody knows why. */
export function errorText(error: unknown, otherwise?: string): string {
  if (isNetworkError(error)) return "Can't reach Ruvo AI. Check your connection.";
  const own = error instanceof OstrelApiError ? undefined : writtenMessage(error);
  return own ?? friendly(error, otherwise);
}
