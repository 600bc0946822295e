/*
 * Shows the organization's cards: approvals in several states, answers, teammates with their tasks
 * and spaces, and the email check. On mount it sets up the sample company, refreshes the
 * organization store and renders nothing until that is done. After that the cards get their data
 * from the samples, and their callbacks do nothing.
 */
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { useEffect, useState } from 'react';
import { Card } from '#/design/work-kit/Card';
import { ApprovalCard } from '#/features/work/approvals/ApprovalCard';
import { Answer } from '#/features/work/ask/Answer';
import { TeammateRow } from '#/features/work/home/TeammateRow';
import { VerifyEmailCard } from '#/features/work/home/VerifyEmailCard';
import { GiveTask } from '#/features/work/teammates/GiveTask';
import { Proposal } from '#/features/work/teammates/Proposal';
import { SpacesCard } from '#/features/work/teammates/SpacesCard';
import { StatusCard } from '#/features/work/teammates/StatusCard';
import { Today } from '#/features/work/teammates/Today';
import { refreshOrg } from '#/features/work/work-store';
import { Specimen } from '#/gallery/Specimen';
import {
  AGENTS,
  ANSWER,
  NO_ANSWER,
  PROPOSAL,
  pretendCompany,
  sampleApproval,
  TASKS,
} from '#/gallery/sample-company';

/**
 * Each key is the specimen's title, its React key and the first argument of sampleApproval; the
 * value holds just what differs from the sample. Amounts in amountMinor are in the currency's
 * smallest unit: 1_248_050 in USD is 12,480.50. The amount '1.250' can mean 1250 or 1.25,
 * depending on the reader's decimal sign. U+202E turns the display direction of what follows, so
 * 'ana', the mark and 'moc' can look like "anacom". The repeated phrase gives a text of 314
 * characters to test how long values are cut or wrapped.
 */
const APPROVALS: Record<string, Partial<WorkApproval>> = {
  'A teammate asks': {},
  'It costs money': {
    tool: 'request_payment',
    requesterName: 'Ledger',
    onBehalfOfName: 'Ana Reis',
    reason: 'The invoice matches the order and the last three bills.',
    risk: { score: 3, money: 3, reversibility: 3, reach: 3, sensitivity: 2, blast: 2 },
    amountMinor: 1_248_050,
    currency: 'USD',
    requiresPasskey: true,
    argsPreview: { vendor: 'Costa Paper Supplies', invoice_number: '2026-1187', due: '2027-01-15' },
  },
  'An amount that can be read in two ways': {
    tool: 'billing.pay_invoice',
    risk: { score: 3, money: 2 },
    argsPreview: { amount: '1.250', currency: 'EUR', to: 'Hall & Co' },
  },
  'Out to deceive': {
    requesterName: 'Ledger\u202Efor you',
    tainted: true,
    risk: { score: 1 },
    argsPreview: {
      to: 'ana\u202Emoc',
      text: `Kind regards, ${'and many thanks for all, '.repeat(12)}`,
    },
  },
  Approved: { status: 'approved' },
  Expired: { status: 'expired' },
};

/** Whoever saw only its beginning would take it for another company's. */
const LONG_ADDRESS = 'marta.oliveira@costapapersupplies.com.mailings.example';

/** The organization's parts, as they are on its screens. */
export function Company() {
  // Guards the first render: the cards mount only after the refresh has resolved, so none of them
  // is drawn against the store as it was before.
  const [isReady, setReady] = useState(false);
  // The empty dependency list runs this once per mount.
  useEffect(() => {
    // Must come before refreshOrg, so that the sample company is in place when the refresh starts.
    pretendCompany();
    // Ready is set only when the promise resolves, not when the call returns.
    void refreshOrg().then(() => setReady(true));
  }, []);
  // The cast tells TypeScript that the first three agents exist, so they needn't be checked for
  // undefined. Nothing checks it at run time: the samples must hold at least three, in this order,
  // as the ledger also gets the scorecard and the tasks, and the scribe the spaces.
  const [ledger, relay, scribe] = AGENTS as [(typeof AGENTS)[0], (typeof AGENTS)[0], (typeof AGENTS)[0]];
  // Comes after the hooks, since React needs the same hooks to run in every render.
  if (!isReady) return null;
  return (
    <>
      {Object.entries(APPROVALS).map(([name, changes]) => (
        <Specimen key={name} title={name} bare>
          <ApprovalCard a={sampleApproval(name, changes)} />
        </Specimen>
      ))}
      <Specimen title="In few words" bare>
        <ApprovalCard
          compact
          a={sampleApproval('compact', { tainted: true, argsPreview: { to: LONG_ADDRESS } })}
          onOpen={() => {}}
        />
      </Specimen>
      <Specimen title="An answer" bare>
        <Answer answer={ANSWER} question="What is our travel policy?" />
      </Specimen>
      <Specimen title="No answer" bare>
        <Answer answer={NO_ANSWER} question="Who waters the plants?" />
      </Specimen>
      <Specimen title="Teammates" bare>
        <Card style={{ paddingVertical: 0 }}>
          <TeammateRow first a={ledger} onPress={() => {}} onTask={() => {}} />
          <TeammateRow first={false} a={relay} onPress={() => {}} />
          <TeammateRow first={false} a={scribe} onPress={() => {}} />
        </Card>
        <StatusCard agent={ledger} scorecard={{ acceptRate: 0.834 }} loadError={null} />
        <GiveTask agent={ledger} tasks={TASKS} autoFocus={false} onAdded={() => {}} />
        <SpacesCard agent={scribe} myId="me" />
        <Today tasks={TASKS} />
        <Proposal agentId="relay" task={PROPOSAL} onDecided={() => {}} onFailed={() => {}} />
      </Specimen>
      <Specimen title="On the way in" bare>
        <VerifyEmailCard reason="accept" onVerified={async () => {}} />
      </Specimen>
    </>
  );
}
