import { OstrelApiError } from '@ruvo/client/calls/errors';
import { friendly, writtenMessage } from '#/state/connection/friendly';
import { isNetworkError } from '#/state/connection/online';

/** Why a change couldn't be made, in a sentence for people. */
export function errorText(error: unknown): string {
  if (error instanceof OstrelApiError && error.code === 'needs_access') {
    return 'Allow Ruvo to edit this calendar in Connections';
  }
  return (!isNetworkError(error) && writtenMessage(error)) || friendly(error);
}
