/*
 * Chooses the sentence for an answer that failed. For API errors a known code wins over the
 * error's own message.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { REAUTH_TEXT } from '#/features/approvals/payment-key-error';
import { friendly, writtenMessage } from '#/state/connection/friendly';

const REFUSALS = new Map([
  ['signature_rejected', "Your Mac didn't accept this phone's confirmation. Allow it on the Mac instead."],
  ['computer_update_required', 'Update Ruvo AI on that Mac to allow its actions from your phone.'],
  ['reauth_required', REAUTH_TEXT],
]);

/** Why an answer to a computer didn't count. */
export function answerFailure(error: unknown): string {
  if (!(error instanceof OstrelApiError)) return writtenMessage(error) ?? friendly(error);
  const refusal = REFUSALS.get(error.code) ?? writtenMessage(error);
  // A text that begins with a brace, an angle or a square bracket looks like raw data or markup,
  // and gives way to the plain sentence, as a missing or empty one does.
  return refusal && !/^\s*[{<[]/.test(refusal) ? refusal : "Couldn't record your decision. Try again.";
}
