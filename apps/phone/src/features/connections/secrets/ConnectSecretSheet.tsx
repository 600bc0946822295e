import { isSocialProvider } from '@ruvo/protocol/connections/social-sign-in';
import { goToPlace } from '#/design/headers/go-to-place';
import { verbatim } from '#/design/text/verbatim';
import type { Connector } from '#/features/connections/flows/connector';
import { comma, joinedBy } from '#/i18n/joined';
import { tr, trf } from '#/i18n/lookup';
import { serviceName } from '#/i18n/service-name';
import { ostrel } from '#/state/connection/ostrel';
import { refreshConnections, refreshInbox } from '#/state/lifecycle/account-loads';
import { answerRequest } from './answer-request';
import { SecretSheet } from './SecretSheet';
import type { SecretRequest } from './secret-request';

interface ConnectSecretSheetProps {
  secret: SecretRequest;
  connector: Connector;
}

const OPEN_SITE = 'Open {site} in the browser and hand the page to me so I can sign in myself.';

/** The form with which a service is connected. */
export function ConnectSecretSheet({ secret, connector }: ConnectSecretSheetProps) {
  const { id, card, fields, isOpen } = secret;
  return (
    <SecretSheet
      visible={isOpen}
      requestId={id}
      title={verbatim(trf('Connect {name}', { name: serviceName(card) }))}
      reason={joinedBy(comma(), ...card.unlocks.map((unlock) => tr(unlock)))}
      fields={fields}
      submitLabel="Save and connect"
      cardSocial={card.id === 'site_logins'}
      onSubmit={(values, tell) =>
        connector.answerSecret(async () => {
          await answerRequest(id, () => ostrel.fulfilCredential(id, values), { isGiven: true, tell });
          await connector.finish(card.id);
          void refreshInbox();
        })
      }
      onDismiss={() => connector.dismissSecret(secret)}
      onSocial={async (provider, site, tell) => {
        if (!isSocialProvider(provider) || !site) return;
        const send = () => ostrel.socialCredential(id, provider, site);
        await connector.answerSecret(() => answerRequest(id, send, { tell }));
        void refreshConnections();
        goToPlace({ pathname: '/', params: { ask: trf(OPEN_SITE, { site }) } });
      }}
    />
  );
}
