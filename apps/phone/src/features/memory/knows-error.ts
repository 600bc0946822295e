import { OstrelApiError } from '@ruvo/client/calls/errors';
import { friendly, writtenMessage } from '#/state/connection/friendly';
import { isNetworkError } from '#/state/connection/online';

/** One sentence for a call about memory or skills that failed. */
export function knowsError(error: unknown): string {
  if (isNetworkError(error)) return "Can't reach Ruvo AI. Check your connection.";
  const own = error instanceof OstrelApiError ? undefined : writtenMessage(error);
  return own ?? friendly(error);
}
