import type { CredentialRequest } from '@ruvo/client/account/account-types';
import { isSocialProvider, siteHostFromInput } from '@ruvo/protocol/connections/social-sign-in';
import { verbatim } from '#/design/text/verbatim';
import { asShown } from '#/features/approvals/as-shown';
import { SecretSheet } from '#/features/connections/secrets/SecretSheet';
import { socialOffers } from '#/features/connections/secrets/social-offers';
import { trf } from '#/i18n/lookup';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { refreshInbox } from '#/state/lifecycle/account-loads';

interface RequestSheetProps {
  request: CredentialRequest;
  isOpen: boolean;
  onClose: () => void;
}

/** Takes in the secret that the assistant asked for. */
export function RequestSheet({ request, isOpen, onClose }: RequestSheetProps) {
  const { id, origin = '', fields = [] } = request;
  const { service = '', reason, scope } = asShown(request);
  const isLogin = request.kind === 'site_login';
  // The assistant may call a site what it likes: its address tells who gets the login.
  const site = isLogin ? siteHostFromInput(origin) || service : undefined;

  async function answer(ask: () => Promise<unknown>) {
    try {
      await ask();
      const { credentialRequests } = getState();
      setState({ credentialRequests: credentialRequests.filter((other) => other.id !== id) });
    } finally {
      // A refusal may mean that another device has answered, or that an earlier answer got through.
      void refreshInbox();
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
      onSubmit={(values) => answer(() => ostrel.fulfilCredential(id, values))}
      onSocial={async (provider) => {
        if (isSocialProvider(provider)) await answer(() => ostrel.socialCredential(id, provider));
      }}
      onDecline={() => answer(() => ostrel.declineCredential(id))}
      onClose={onClose}
    />
  );
}
