import { friendly, writtenMessage } from '#/state/connection/friendly';
import { isNetworkError } from '#/state/connection/online';

/** One sentence for what went wrong, the app's own errors included. */
export const failureText = (error: unknown): string =>
  (!isNetworkError(error) && writtenMessage(error)) || friendly(error);
