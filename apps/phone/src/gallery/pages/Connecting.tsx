/*
 * Builds service cards and connection flows in many states and renders them with the real card and
 * panel components. cardOf makes a card from the catalog, hostOf wraps one for a flow, and the
 * small builders below add the start data and a store that holds one phase. The stores are never
 * written to here, so each panel stays in the phase it was made with. Actions end in a toast, a
 * delay or an error instead of a request.
 */
import { catalogEntry } from '@ruvo/protocol/connections/catalog';
import type { LinkStatus } from '@ruvo/protocol/connections/connect-replies';
import type { Connection } from '@ruvo/protocol/connections/connection';
import { useState } from 'react';
import { View } from 'react-native';
import { createStore } from 'zustand/vanilla';
import { Button } from '#/design/buttons/Button';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { type ConnectionCard, mergeConnections } from '#/features/connections/connection-cards';
import type { ConnectFlow } from '#/features/connections/flows/connect-flow';
import type { FlowHost } from '#/features/connections/flows/flow-host';
import { FlowPanel } from '#/features/connections/panels/FlowPanel';
import { SecretSheet } from '#/features/connections/secrets/SecretSheet';
import { ServiceCard } from '#/features/connections/tab/ServiceCard';
import { Specimen } from '#/gallery/Specimen';

/**
 * Runs while the module loads, for CARDS and FLOWS alike, so an error thrown here stops the whole
 * page from loading.
 */
function cardOf(id: string, more: Partial<Connection> = {}): ConnectionCard {
  const entry = catalogEntry(id);
  // An id without a catalog entry is named after itself. The extra fields come last and replace
  // the state 'not_connected'.
  const server = { id, name: entry?.name ?? id, state: 'not_connected', ...more };
  // One connection and at most one entry go in, so the first card is the one wanted; the check
  // after it covers an empty result.
  const [card] = mergeConnections([server], entry ? [entry] : []);
  if (!card) throw new Error(`There is no service "${id}".`);
  return card;
}

/**
 * The abort controller isn't kept, so the signal never fires. A toast takes the place of closing,
 * finishing and retrying, which shows that the panel made the call.
 */
const hostOf = (id: string): FlowHost => ({
  key: id,
  card: cardOf(id, { state: 'connecting' }),
  signal: new AbortController().signal,
  close: () => toast(verbatim('Closed')),
  finish: () => toast(verbatim('Finished')),
  retry: () => toast(verbatim('Begun anew')),
});

/**
 * Always rejects, so a panel that submits something can show its error state. It serves the bot
 * token, the pasted token, the extension's approval and the declined login form.
 */
const refuse = async () => {
  throw new Error('Telegram doesn’t know this token.');
};
const flowId = 'flow';
const cancel = () => toast(verbatim('Cancelled'));
const PHASES = { account: null, startLink: null, mayClaim: false } as const;

/**
 * The values after the spread win over PHASES, which leaves only startLink to come from there. An
 * account is set just for 'done'; 'wait' and 'expired' get null. The mode tells a managed bot from
 * one the user owns.
 */
const bot = (mode: 'managed' | 'own', phase: 'wait' | 'done' | 'expired'): ConnectFlow => ({
  kind: 'telegram_bot',
  host: hostOf('telegram'),
  start: { kind: 'telegram_bot', mode, flowId },
  state: createStore(() => ({
    ...PHASES,
    phase,
    account: phase === 'done' ? '@my_ruvo_bot' : null,
    mayClaim: true,
  })),
  sendToken: refuse,
  cancel,
});

/**
 * The status is passed in whole, with the fields that belong to it, such as qr or hint. Only the
 * 'qr' status is marked as reconnecting.
 */
const link = (id: string, status: LinkStatus): ConnectFlow => ({
  kind: 'instance_link',
  host: hostOf(id),
  state: createStore(() => ({ status, isReconnecting: status.status === 'qr' })),
  retry: () => undefined,
  // Resolves to false without touching the store, so the panel stays at the password step after a
  // try.
  sendPassword: async () => false,
  cancel,
});

/**
 * The store's type lists four phases, though only 'waiting' and 'expired' are shown.
 */
const code = (phase: 'waiting' | 'expired'): ConnectFlow => ({
  kind: 'device_code',
  host: hostOf('codex'),
  start: { kind: 'device_code', flowId, userCode: 'FQ7K-2M9X', verificationUri: '', expiresIn: 900 },
  phase: createStore<'waiting' | 'connected' | 'expired' | 'refused'>(() => phase),
});

/**
 * Both browsers get the same steps; the browser decides the card and the install address. The
 * connected store holds null, so the flow stays before the connection.
 */
const extension = (browser: 'chrome' | 'safari'): ConnectFlow => ({
  kind: 'extension',
  host: hostOf(browser),
  start: {
    kind: 'extension',
    browser,
    installUrl: `https://ruvo.example/${browser}#code`,
    steps: ['Install Ruvo AI.', 'Switch on Safari in its settings.'],
  },
  connected: createStore<string | null>(() => null),
  approve: refuse,
});

/**
 * Several entries share a kind and a service, four Telegram bots among them, so titles can repeat
 * and the index is the React key. That works because the list is constant and is never reordered.
 */
const FLOWS: ConnectFlow[] = [
  { kind: 'info', host: hostOf('payment_methods'), message: 'Nothing to connect here.' },
  bot('managed', 'wait'),
  bot('own', 'wait'),
  bot('managed', 'done'),
  bot('managed', 'expired'),
  code('waiting'),
  code('expired'),
  {
    kind: 'paste_token',
    host: hostOf('claude_code'),
    start: { kind: 'paste_token', flowId, authorizeUrl: 'https://service.example' },
    complete: refuse,
  },
  link('whatsapp', { status: 'waking' }),
  link('whatsapp', { status: 'qr', qr: '2@a1b2c3d4e5f6g7h8i9,0123456789abcdef' }),
  link('telegram_account', { status: 'password', hint: 'a city', error: 'That password is wrong.' }),
  link('telegram_account', { status: 'connected', account: 'Robin Berg' }),
  link('whatsapp', { status: 'error' }),
  extension('chrome'),
  extension('safari'),
];

/**
 * Mixes reading and writing rights with one that is switched on, for the Google card, which is the
 * one shown open.
 */
const access = [
  { id: 'gmail_read', write: false, on: false },
  { id: 'calendar_read', write: false, on: true },
  { id: 'gmail_send', write: true, on: false },
];

/**
 * Ids are React keys, so each service may appear once. 'google' is picked out by id as open and
 * meant, and 'spotify' as failed, although its own state is 'connected'.
 */
const CARDS: ConnectionCard[] = [
  cardOf('slack'),
  cardOf('oura', { configured: false }),
  cardOf('spotify', { state: 'connected', account: 'robin.berg@example.com' }),
  cardOf('github', { state: 'needs_attention' }),
  cardOf('notion', { state: 'connecting' }),
  cardOf('telegram', { state: 'connected', account: '@my_ruvo_bot' }),
  cardOf('chrome', { state: 'connected', browsers: [{ online: false }] }),
  cardOf('shopify', { state: 'connected', needsReconnect: true }),
  cardOf('google', { state: 'connected', account: 'robin@example.com', limited: true, access }),
];

/**
 * Resolves after 1.2 seconds without a result, long enough to see a button wait.
 */
const later = () => new Promise<void>((resolve) => setTimeout(resolve, 1200));
/**
 * One object for all cards, made outside the component so that it stays the same between renders.
 * Switching a right does nothing, so the access list keeps its values.
 */
const ACTIONS = { connect: later, disconnect: later, wish: later, toggle: () => {} };

/** Services in all their states, and what their cards show while they are being connected. */
export function Connecting() {
  // Opens the form for secrets. Only its onClose sets this back to false; submitting and declining
  // don't change it here.
  const [isAsking, setAsking] = useState(false);
  return (
    <View style={{ gap: space(6) }}>
      <Specimen title="Services" bare>
        {CARDS.map((card) => (
          <ServiceCard
            key={card.id}
            card={card}
            isKnown
            isMeant={card.id === 'google'}
            isBusy={false}
            isOpen={card.id === 'google'}
            hasFailed={card.id === 'spotify'}
            wish="none"
            panel={null}
            actions={ACTIONS}
          />
        ))}
      </Specimen>
      <Specimen title="A form for secrets">
        <Button title={verbatim('Save a login')} onPress={() => setAsking(true)} />
        <SecretSheet
          visible={isAsking}
          requestId="login"
          title={verbatim('Sign in to Zoom')}
          reason="To find the recording of Monday"
          scope="zoom.us"
          cardSocial
          fields={catalogEntry('site_logins')?.fields ?? []}
          onSubmit={later}
          onDecline={refuse}
          onSocial={later}
          onClose={() => setAsking(false)}
        />
      </Specimen>
      {FLOWS.map((flow, index) => (
        <Specimen key={index} title={`${flow.kind}, ${flow.host.card.name}`}>
          <FlowPanel flow={flow} />
        </Specimen>
      ))}
    </View>
  );
}
