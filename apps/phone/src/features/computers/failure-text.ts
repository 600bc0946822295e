import { sanitizeServerCopy } from '#/i18n/legal';
import { tr } from '#/i18n/lookup';
import { friendly, writtenMessage } from '#/state/connection/friendly';
import { isNetworkError } from '#/state/connection/online';

/** What the server says of the failure, or else `ours`. */
export function failureText(error: unknown, ours: string): string {
  const said = isNetworkError(error) ? friendly(error) : writtenMessage(error);
  return said ? sanitizeServerCopy(tr(said), 'android') : tr(ours);
}
