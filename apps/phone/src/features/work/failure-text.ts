import { sanitizeServerCopy } from '#/i18n/legal';
import { friendly, writtenMessage } from '#/state/connection/friendly';
import { isNetworkError } from '#/state/connection/online';

/** What the server says of a failure, in one sentence. */
export const failureText = (error: unknown): string =>
  sanitizeServerCopy((!isNetworkError(error) && writtenMessage(error)) || friendly(error), 'android');
