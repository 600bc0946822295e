/*
 * Turns whatever a failed decision threw into text for the member, going from the particular kinds
 * of error to the general ones. The order matters: the code and the status are read only once the
 * error is known to be an `OstrelApiError`.
 */
import { isNetworkError, OstrelApiError } from '@ruvo/client/calls/errors';
import { PaymentKeyError, REAUTH_TEXT } from '#/features/approvals/payment-key-error';
import { friendly, writtenMessage } from '#/state/connection/friendly';

const NOT_RECORDED = "Couldn't record your decision. Try again.";

/** One sentence for a decision that failed. */
export function decideError(error: unknown): string {
  if (error instanceof PaymentKeyError) return error.message;
  if (isNetworkError(error)) return friendly(error);
  if (!(error instanceof OstrelApiError)) return writtenMessage(error) ?? 'Something went wrong.';
  if (error.code === 'reauth_required') return REAUTH_TEXT;
  if (error.status === 404) return 'This approval is gone. Someone else may have decided it.';
  if (error.status === 409) return error.message || 'This approval was already decided.';
  // A message that begins with a brace, a bracket or "<" looks like raw JSON or HTML, so "<html>"
  // gives the general sentence. So does one for which `writtenMessage` has nothing.
  return (!/^\s*[{[<]/.test(error.message) && writtenMessage(error)) || NOT_RECORDED;
}
