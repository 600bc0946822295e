/*
 * Puts a credential request before the user and sends off what they decide: typed values, a social
 * sign-in or a refusal. All three go through `answer`, which takes the request off the store's
 * list on success, and on failure reloads the inbox before it passes the error on. The parent owns
 * `isOpen`, so removing the request from the store is what closes the sheet.
 */
import type { CredentialRequest } from '@ruvo/client/account/account-types';
import { isSocialProvider, siteHostFromInput } from '@ruvo/protocol/connections/social-sign-in';
import { notice } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { asShown } from '#/features/approvals/as-shown';
import { answerRequest } from '#/features/connections/secrets/answer-request';
import { SecretSheet } from '#/features/connections/secrets/SecretSheet';
import { socialOffers } from '#/features/connections/secrets/social-offers';
import { trf } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import type { Tell } from '#/state/connection/sure';
import { refreshInbox } from '#/state/lifecycle/account-loads';

interface RequestSheetProps {
  request: CredentialRequest;
  isOpen: boolean;
  onClose: () => void;
}

/** Takes in the secret that the assistant asked for. */
export function RequestSheet({ request, isOpen, onClose }: RequestSheetProps) {
  const { id, origin = '', fields = [] } = request;
  // The texts to be displayed come through `asShown`, while `id`, `origin` and `fields` are taken
  // from the request as it is.
  const { service = '', reason, scope } = asShown(request);
  const isLogin = request.kind === 'site_login';
  // The assistant may call a site what it likes: its address tells who gets the login.
  const site = isLogin ? siteHostFromInput(origin) || service : undefined;

  // `isGiven` is true for typed values, false for a refusal and left out for a social sign-in.
  async function answer(send: () => Promise<unknown>, tell: Tell, isGiven?: boolean) {
    // Taken before the first await, so that it belongs to the account that gave the answer. If it
    // has been aborted by the time of a failure, no notice appears.
    const account = accountSignal();
    const isListed = () => getState().credentialRequests.some((other) => other.id === id);
    try {
      await answerRequest(id, send, { isGiven, tell });
      // Read after the await, so that requests which arrived meanwhile stay in the list.
      const { credentialRequests } = getState();
      setState({ credentialRequests: credentialRequests.filter((other) => other.id !== id) });
      void refreshInbox();
    } catch (error) {
      // Awaited, because `isListed` has to look at the list as it is after the reload.
      await refreshInbox();
      // When another device has answered, the sheet closes by itself.
      if (!isListed() && !account.aborted) void notice("Couldn't save", failureText(error));
      // Passed on so that the sheet's own promise fails too and doesn't look like a success.
      throw error;
    }
  }

  return (
    <SecretSheet
      visible={isOpen}
      requestId={id}
      title={verbatim(isLogin ? trf('Save your login for {service}', { service }) : service)}
      reason={reason}
      scope={scope}
      site={site}
      fields={fields}
      social={isLogin ? socialOffers(origin || service) : []}
      onSubmit={(values, tell) => answer(() => ostrel.fulfilCredential(id, values), tell, true)}
      onSocial={async (provider, _site, tell) => {
        if (isSocialProvider(provider)) await answer(() => ostrel.socialCredential(id, provider), tell);
      }}
      onDecline={(tell) => answer(() => ostrel.declineCredential(id), tell, false)}
      onClose={onClose}
    />
  );
}
