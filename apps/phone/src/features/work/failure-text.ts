import { sanitizeServerCopy } from '#/i18n/legal';
import { failureText as textOf } from '#/state/connection/friendly';

/** What the server says of a failure, in one sentence. */
export const failureText = (error: unknown): string => sanitizeServerCopy(textOf(error), 'android');
