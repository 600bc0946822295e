/*
 * Shows how far the linking of a messaging account has come, drawn wholly from the status in the
 * flow's store. The news sits in a live region and the controls below it, and both choose what to
 * show from the same status. When a password is asked for, a form with its own cancel button
 * replaces the usual buttons. Reconnecting is told apart from the status, so its line can appear
 * beneath whatever news is there.
 */
import type { LinkStatus } from '@ruvo/protocol/connections/connect-replies';
import { useStore } from 'zustand';
import { Pill } from '#/design/status/Pill';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import type { AccountLinkFlow } from '#/features/connections/flows/account-link-flow';
import { QrCode } from '#/features/connections/qr/QrCode';
import { inOnePiece } from '#/i18n/in-one-piece';
import { trf } from '#/i18n/lookup';
import { useSecretInSight } from '#/state/secret-in-sight';
import { CloudPasswordForm } from './CloudPasswordForm';
import { linkWords } from './link-words';
import { CancelButton, PanelButton, PanelButtons } from './PanelButtons';
import { look } from './panel-look';

/** The person scans a code with the messaging app on another phone. */
export function AccountLinkPanel({ flow }: { flow: AccountLinkFlow }) {
  const { status, isReconnecting } = useStore(flow.state);
  // Holds just as long as the status carries a code: the first status without one ends it.
  useSecretInSight(Boolean(status.qr));
  return (
    <>
      <Live style={look.news}>
        <LinkNews id={flow.host.card.id} status={status} />
        {isReconnecting ? <Text style={look.dim}>Reconnecting to Ruvo…</Text> : null}
      </Live>
      {status.status === 'password' ? <CloudPasswordForm flow={flow} /> : <LinkButtons flow={flow} />}
    </>
  );
}

/**
 * Turns one status into what the person reads. The wording that differs between services comes
 * from linkWords, looked up by the card's id.
 */
function LinkNews({ id, status }: { id: string; status: LinkStatus }) {
  const { name, steps, sameDevice, connected } = linkWords(id);
  const { qr, account, error } = status;
  switch (status.status) {
    case 'connected':
      return (
        <>
          <Pill
            tone="ok"
            lines={3}
            label={
              account
                ? verbatim(trf('Connected as {account}', { account: inOnePiece(account) }))
                : 'Connected'
            }
          />
          <Text style={look.text}>{connected}</Text>
        </>
      );
    case 'error':
      // An empty error text falls back to the general sentence as well, because of || rather than
      // ??.
      return <Text style={look.bad}>{error || verbatim(trf('{name} linking failed.', { name }))}</Text>;
    case 'password':
      return (
        <Text style={look.text}>
          Your Telegram account has a cloud password (two-step verification). Enter it to finish linking. It
          goes only to your Ruvo, is used once and is never stored.
        </Text>
      );
    case 'waking':
      return <Pill tone="busy" label="Waking Ruvo…" />;
    case 'linking':
      return <Pill tone="busy" label="Linked. Setting up Ruvo…" />;
    // Takes every status not named above. Until a code has arrived there is only the busy pill;
    // after that come the code, the steps and the note about using the same device.
    default:
      if (!qr) return <Pill tone="busy" label="Preparing a QR code…" />;
      return (
        <>
          <QrCode value={qr} label={verbatim(trf('{name} link QR code', { name }))} />
          {steps.map((step) => (
            <Text key={step} style={look.text}>
              {step}
            </Text>
          ))}
          <Text style={look.dim}>{sameDevice}</Text>
        </>
      );
  }
}

/**
 * Not rendered for "password". Cancel goes through the flow's own cancel, whereas Done calls the
 * host's finish directly.
 */
function LinkButtons({ flow: { state, host, cancel, retry } }: { flow: AccountLinkFlow }) {
  const { status } = useStore(state).status;
  // Once the account is linked and being set up, there is nothing to press, not even Cancel.
  if (status === 'linking') return null;
  if (status === 'connected') {
    return (
      <PanelButtons>
        <PanelButton title="Done" onPress={host.finish} />
      </PanelButtons>
    );
  }
  // Left here are the statuses before linking and "error". Both can be cancelled, but only an
  // error offers another try.
  return (
    <PanelButtons>
      <CancelButton onPress={cancel} />
      {status === 'error' ? <PanelButton title="Try again" onPress={retry} /> : null}
    </PanelButtons>
  );
}
