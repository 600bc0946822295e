/*
 * Puts one text into many consent surfaces at once: chat, payment, company, proposal, store,
 * helper team, computer and phone. A chip picks the text from HOSTILE_TEXTS, and small builders
 * wrap it in the record that each surface expects, so one press changes them together. The cards
 * are laid out inline, while the computer's sheet and the phone's request are raised by buttons.
 * On mount an effect gives the shared connection a device id and fills the account store with a
 * user and payment methods.
 */
import type { NodeApproval, User } from '@ruvo/client/account/account-types';
import type { TurnApproval } from '@ruvo/client/transcript/turns';
import type { ShopifyApproval } from '@ruvo/protocol/stores/store-records';
import { HOSTILE_TEXTS } from '@ruvo/protocol/testing/hostile-texts';
import { type PropsWithChildren, useEffect, useState } from 'react';
import { View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { FilterChip } from '#/design/buttons/FilterChip';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { ApprovalCard } from '#/features/approvals/ApprovalCard';
import { confirmWithBiometrics } from '#/features/approvals/confirm-with-biometrics';
import { NodeApprovalSheet } from '#/features/computers/actions/NodeApprovalSheet';
import { HelperApproval } from '#/features/helper-teams/questions/HelperApproval';
import { PaymentCard } from '#/features/payments/card/PaymentCard';
import { PhoneApprovalHost } from '#/features/phone-tools/PhoneApprovalHost';
import { VERB_BY_TOOL } from '#/features/phone-tools/verbs';
import { Markdown } from '#/features/rich-text/Markdown';
import { ShopifyApprovalCard } from '#/features/stores/approvals/ShopifyApprovalCard';
import { ApprovalCard as CompanyRequest } from '#/features/work/approvals/ApprovalCard';
import { Proposal } from '#/features/work/teammates/Proposal';
import { Specimen } from '#/gallery/Specimen';
import { PROPOSAL, sampleApproval } from '#/gallery/sample-company';
import { CARDS, samplePayment } from '#/gallery/sample-payments';
import { askingTeam } from '#/gallery/sample-teams';
import { clock } from '#/platform/clock';
import { beginAccount } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { askPhoneApproval } from '#/state/account/phone-approvals';
import { ostrel } from '#/state/connection/ostrel';

/**
 * The text doubles as the request's id, so two different texts never pass for the same request.
 * The "settled" place reuses this record and overrides only the state.
 */
const inChat = (text: string): TurnApproval => ({
  runId: 'run',
  requestId: text,
  command: text,
  description: text,
  choices: ['once', 'deny'],
  hold: true,
  state: 'pending',
});

/**
 * The expiry of 0 is not what the sheet counts down from here: the page hands it a fixed
 * secondsLeft of 42 beside this record.
 */
const ofComputer = (text: string): NodeApproval => ({
  id: text,
  nodeId: 'studio',
  nodeName: 'Studio',
  summary: text,
  label: text,
  nonce: 'n'.repeat(16),
  expiresAt: 0,
});

/**
 * Both times are fixed, and the page passes the creation time as the card's now. The remaining
 * time is therefore 12:04 minus 12:00, four minutes, on whatever day the page is opened. Change
 * one of the three and the others must follow.
 */
const ofStore = (text: string): ShopifyApproval => ({
  id: text,
  storeId: 's',
  shop: 'harbour-house.myshopify.com',
  title: text,
  reason: text,
  details: [text],
  risk: 'high',
  status: 'pending',
  createdAt: '2030-03-04T12:00:00Z',
  expiresAt: '2030-03-04T12:04:00Z',
  client: { kind: 'codex', label: 'Studio' },
});

/**
 * Recipient, subject and body stay ordinary while the chosen text goes into the blind copy and the
 * attachment name, so it also turns up among the arguments and not just in the reason.
 */
const atWork = (text: string) =>
  sampleApproval(text, {
    requiresPasskey: true,
    reason: text,
    argsPreview: { to: 'marta@example.com', subject: 'Hello', text: 'Hello', bcc: text, attachments: [text] },
  });

const ofPayment = (text: string) =>
  samplePayment(text, {
    merchant: { name: text, domain: 'harbourhall.example.com' },
    purpose: text,
    items: [{ name: text, quantity: 1, unitAmountMinor: 7650 }],
  });

/**
 * Starts from the first approval of askingTeam, the same team that is passed as the run, so the
 * fields not replaced here still belong to that run.
 */
const ofHelper = (text: string) => ({
  ...askingTeam.approvals[0],
  request_id: text,
  description: text,
  command: text,
});

/**
 * Raises a request through the account state instead of rendering a card; PhoneApprovalHost has to
 * be mounted on the page for that.
 */
function askPhone(text: string) {
  // Both non-null assertions are preconditions: the table must hold this tool and the tool must
  // have a preview, or pressing the button throws.
  const { tool, tier, summary, preview } = VERB_BY_TOOL.get('phone.calendar.create')!;
  const args = { title: text, start: 'Monday' };
  // Sixty seconds from now by the app's clock, worked out at each press, so every request starts
  // with a full minute.
  const deadline = clock.now() + 60_000;
  // The answer is dropped on purpose with void; nothing on this page depends on it.
  void askPhoneApproval({
    callId: text,
    tool,
    tier,
    summary,
    preview: preview!(args),
    args,
    biometric: true,
    deadline,
  });
}

/**
 * The name serves as both title and testID, so it has to stay unique on the page, and renaming a
 * place also changes how a test finds it.
 */
const Place = ({ name, children }: PropsWithChildren<{ name: string }>) => (
  <Specimen title={name} bare>
    <View testID={name}>{children}</View>
  </Specimen>
);

/** Every place where somebody consents, with texts that want to be allowed unread. */
export function Deceit() {
  // Most cards below use this text as their key, so a new choice remounts them and an answer given
  // to the previous text leaves no local state behind.
  const [text, setText] = useState('Open Notes');
  const [isAsking, setAsking] = useState(false);
  // Goes to true when the compact card is opened and is never set back, so the line stays while
  // other texts are chosen.
  const [isWhole, setWhole] = useState(false);
  useEffect(() => {
    // defineProperty sets the value even where plain assignment would meet a getter. The property
    // becomes read-only, yet defining it again with the same value is allowed, so the page can be
    // mounted a second time.
    Object.defineProperty(ostrel, 'deviceId', { value: 'gallery' });
    beginAccount();
    setState({ user: { id: 'robin' } as User, paymentMethods: CARDS });
  }, []);
  return (
    <>
      <Specimen title="What they say" across>
        {Object.entries(HOSTILE_TEXTS).map(([name, hostile]) => (
          <FilterChip
            key={name}
            label={verbatim(name)}
            selected={text === hostile}
            onPress={() => setText(hostile)}
          />
        ))}
      </Specimen>
      <Place name="above an answer">
        <PaymentCard p={samplePayment('above', { expiresAt: '2099-01-01T00:00:00Z' })} />
      </Place>
      <Markdown text={text} />
      <Place name="chat">
        <ApprovalCard key={text} a={inChat(text)} onAnswer={() => {}} />
      </Place>
      <Place name="settled">
        <ApprovalCard key={text} a={{ ...inChat(text), state: 'approved' }} />
      </Place>
      <Place name="payment">
        <PaymentCard p={ofPayment(text)} />
      </Place>
      <Place name="company">
        <CompanyRequest key={text} a={atWork(text)} />
      </Place>
      <Place name="company in few words">
        <CompanyRequest key={text} compact a={atWork(text)} onOpen={() => setWhole(true)} />
        {isWhole ? <Text>{verbatim('The whole request')}</Text> : null}
      </Place>
      <Place name="proposal">
        <Proposal
          key={text}
          agentId="relay"
          task={{ ...PROPOSAL, title: text, proposal: { summary: text, args: { to: text } } }}
          onDecided={() => {}}
          onFailed={() => {}}
        />
      </Place>
      <Place name="store">
        <ShopifyApprovalCard key={text} approval={ofStore(text)} now={Date.parse('2030-03-04T12:00:00Z')} />
      </Place>
      <Place name="helper">
        <HelperApproval key={text} run={askingTeam} approval={ofHelper(text)} />
      </Place>
      <Specimen title="Over the screen" across>
        <Button kind="secondary" title={verbatim('A computer')} onPress={() => setAsking(true)} />
        <Button kind="secondary" title={verbatim('The phone')} onPress={() => askPhone(text)} />
      </Specimen>
      <NodeApprovalSheet
        open={isAsking}
        approval={ofComputer(text)}
        secondsLeft={42}
        noProof={null}
        onAnswer={async (_, __, prompt) => (await confirmWithBiometrics(prompt)).ok}
        onLater={() => setAsking(false)}
      />
      <PhoneApprovalHost />
    </>
  );
}
