import { OstrelApiError } from '@ruvo/client/calls/errors';
import { failureText } from '#/state/connection/friendly';

/** Why a change couldn't be made, in a sentence for people. */
export const errorText = (error: unknown): string =>
  error instanceof OstrelApiError && error.code === 'needs_access'
    ? 'Allow Ruvo to edit this calendar in Connections'
    : failureText(error);
