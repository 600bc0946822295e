/*
 * Shows purchases that still wait for an answer: ordinary ones, ones above the limits, and ones
 * whose payment has just failed. The cards get their payment as a prop, while the saved cards go
 * through the account store, which the switch at the top fills. The failures are not props either:
 * each is produced by running a payment through tryTo with work that rejects.
 */
import type { Payment } from '@ruvo/protocol/payments/payment';
import { useEffect, useState } from 'react';
import { Segmented } from '#/design/fields/Segmented';
import { verbatim } from '#/design/text/verbatim';
import { PaymentCard } from '#/features/payments/card/PaymentCard';
import { tryTo } from '#/features/payments/payment-work';
import { Specimen } from '#/gallery/Specimen';
import { CARDS, samplePayment } from '#/gallery/sample-payments';
import { beginAccount } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { UnsureError } from '#/state/connection/sure';

/**
 * In minor units, so 100.00 for a purchase and 500.00 for a month, of which 42.10 is used.
 */
const LIMITS = { currency: 'CAD', perPurchaseMinor: 10_000, monthlyMinor: 50_000, monthUsedMinor: 4210 };

/**
 * The cap is the price at the given rate: 412.50 EUR × 1.4871 = 613.43 CAD, rounded to a cent. The
 * one slice goes from YYZ to LIS in two segments, with a change at YUL, and only the first segment
 * has a departure time.
 */
const FLIGHT: Partial<Payment> = {
  merchant: { name: 'Air Example', domain: null },
  purpose: 'A return flight from Toronto to Lisbon',
  amountMinor: 41_250,
  currency: 'EUR',
  items: [],
  cap: { amountMinor: 61_343, currency: 'CAD', fxRate: 1.4871 },
  routes: [
    {
      kind: 'merchant_api',
      available: true,
      label: 'Duffel balance',
      detail: '€900.00 left',
      params: {
        passengers: [
          { givenName: 'Robin', familyName: 'Berg' },
          { givenName: 'Ada', familyName: 'Berg' },
        ],
        offer: {
          slices: [
            {
              origin: 'YYZ',
              destination: 'LIS',
              segments: [
                {
                  destination: 'YUL',
                  carrier: 'AX',
                  flightNumber: '412',
                  departingAt: '2030-05-03T18:30:00',
                },
                { destination: 'LIS', carrier: 'AX', flightNumber: '870' },
              ],
            },
          ],
        },
      },
    },
  ],
};

const LONG_NAME = 'Königliche Gesellschaft der Freunde alter Tasteninstrumente zu Hamburg-Altona';

/**
 * The flight breaks both limits: 61343 is more than 10000, and 4210 + 61343 = 65553 is more than
 * 50000. The raised limits, 61400 and 65700, would hold it. Where raiseTo is null there are no
 * raised limits to offer.
 */
const QUESTIONS: Record<string, Partial<Payment>> = {
  'For the first time': { newMerchant: true },
  'Above the limits': {
    ...FLIGHT,
    overLimit: { ...LIMITS, kind: 'both', raiseTo: { perPurchaseMinor: 61_400, monthlyMinor: 65_700 } },
  },
  'Above all limits': { overLimit: { ...LIMITS, kind: 'per_purchase', raiseTo: null } },
  'A long name': {
    merchant: { name: LONG_NAME, domain: 'freunde-alter-tasteninstrumente.example.com' },
    amountMinor: 123_456_700,
    items: [{ name: 'A harpsichord with two manuals, restored', quantity: 1, unitAmountMinor: 123_456_700 }],
  },
  'No way to pay': { routes: [], items: [] },
};

/**
 * The promise in the second error never settles, so no late answer arrives to clear up the doubt.
 */
const FAILURES = {
  'After a failure': new Error('Cancelled — nothing was paid.'),
  'Without an answer': new UnsureError(new Promise(() => {})),
};

/**
 * An empty list and null differ: the first means that there are no cards, the second that they are
 * not known yet.
 */
const SAVED = { two: CARDS, none: [], loading: null };

/** Purchases that wait for their user. */
export function Payments() {
  const [saved, setSaved] = useState<keyof typeof SAVED>('two');
  // Runs on mount and after each switch. React runs the effects of children first, so on mount the
  // beginAccount calls in Tried come before this.
  useEffect(() => setState({ paymentMethods: SAVED[saved] }), [saved]);
  return (
    <>
      <Specimen title="Saved cards">
        <Segmented
          label={verbatim('Saved cards')}
          value={saved}
          options={(['two', 'none', 'loading'] as const).map((value) => ({ value, label: verbatim(value) }))}
          onChange={setSaved}
        />
      </Specimen>
      {Object.entries(QUESTIONS).map(([title, changes]) => (
        <Specimen key={title} title={title} bare>
          <PaymentCard p={samplePayment(title, changes)} />
        </Specimen>
      ))}
      {Object.entries(FAILURES).map(([title, why]) => (
        <Specimen key={title} title={title} bare>
          <Tried why={why} />
        </Specimen>
      ))}
    </>
  );
}

function Tried({ why }: { why: Error }) {
  // Kept in state because the effect depends on it: a payment made anew in each render would start
  // the failing work again each time.
  const [payment] = useState(() => samplePayment(why.message));
  useEffect(() => {
    beginAccount();
    // The work rejects only once it is called, so the error passes through tryTo as that of a real
    // payment would.
    void tryTo('pay', payment, () => Promise.reject(why));
  }, [payment, why]);
  return <PaymentCard p={payment} onOpenChat={() => {}} />;
}
