// A payment from its proposal to its end. Every change goes out to all of the account's devices.

import { randomUUID } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import { monthCommittedMinor, overLimits } from '@ruvo/client/payments/spending';
import { currencyExponent } from '@ruvo/protocol/payments/money';
import {
  AWAITING_USER_STATUSES,
  isAwaitingUser,
  PAYMENT_TTL_MS,
  type Payment,
  type PaymentCap,
} from '@ruvo/protocol/payments/payment';
import { type ProposePayment, ROUTE_PROPOSE_KEY } from '@ruvo/protocol/payments/payment-proposal';
import {
  orderRoutes,
  type PaymentRoute,
  ROUTE_KINDS,
  type RouteParams,
} from '@ruvo/protocol/payments/payment-routes';
import { ownState } from './own-state';
import { settingsOf } from './settings';
import type { Account, World } from './world';

/** How long merchants take to complete a purchase that was approved. */
const MERCHANT_MS = 6000;

/** By payment id, oldest first. */
export const purchasesOf = ownState((_account: Account) => new Map<string, Purchase>());

/**
 * Holds one payment as a record that is replaced at each change and not edited in place, so an
 * object announced earlier keeps its values. After the constructor, each write goes through
 * `change`, which stamps and announces it.
 */
export class Purchase {
  #record: Payment;

  constructor(
    private readonly world: World,
    private readonly account: Account,
    proposal: ProposePayment,
  ) {
    const now = Date.now();
    const { merchant, purpose, amountMinor, currency, items, sessionId } = proposal;
    // This payment joins the account's map only after its record is built. So the month's total
    // behind `limitsOn` doesn't include it yet, and `newMerchant` looks at earlier payments alone:
    // the first one for a merchant gets true, the second false, whatever became of the first.
    this.#record = {
      id: `pay_${randomUUID()}`,
      status: 'proposed',
      merchant,
      purpose,
      amountMinor,
      currency,
      items,
      routes: orderRoutes(routesIn(proposal), settingsOf(account).paymentRoutes),
      route: null,
      paymentMethodId: null,
      method: null,
      ...limitsOn(account, amountMinor, currency),
      expiresAt: isoTime(now + PAYMENT_TTL_MS),
      createdAt: isoTime(now),
      updatedAt: isoTime(now),
      sessionId,
      amountCapturedMinor: 0,
      amountRefundedMinor: 0,
      refundable: false,
      receiptUrl: null,
      reference: null,
      verifiedBy: null,
      approvedVia: null,
      newMerchant: !recordsOf(account).some((paid) => paid.merchant.name === merchant.name),
      failureReason: null,
      nextAction: null,
    };
    purchasesOf(account).set(this.#record.id, this);
    account.announce('payment', this.#record);
  }

  get record(): Payment {
    // Expiry is noticed on reading, as no timer here watches `expiresAt`. The first read after the
    // time ran out stores and announces `expired`, so even listing the payments can send events.
    const { status } = this.#record;
    const ranOut = AWAITING_USER_STATUSES.includes(status) && !isAwaitingUser(this.#record);
    return ranOut ? this.change({ status: 'expired' }) : this.#record;
  }

  change(changes: Partial<Payment>): Payment {
    // Of two copies with the same time nobody could tell which one is newer.
    const now = Math.max(Date.now(), Date.parse(this.#record.updatedAt) + 1);
    // `updatedAt` comes last so that `changes` can't set it. If the last change was at .500 and
    // the clock still says .500, or was set back, this one gets .501.
    this.#record = { ...this.#record, ...changes, updatedAt: isoTime(now) };
    this.account.announce('payment', this.#record);
    return this.#record;
  }

  /** The merchant or the clock has changed what was proposed. */
  revise(changes: Partial<Pick<Payment, 'amountMinor' | 'expiresAt'>>) {
    // The currency can't be revised, so it comes from the record, as does the amount when only the
    // expiry moves. The limits are worked out anew in both cases and go out in the same
    // announcement.
    const { amountMinor, currency } = { ...this.#record, ...changes };
    this.change({ ...changes, ...limitsOn(this.account, amountMinor, currency) });
  }

  /** The limits may have changed, and what is left of the month's. */
  judge(): Purchase {
    // Read through the getter, so that a proposal whose time ran out turns up as expired here and
    // isn't judged any more.
    const { status, amountMinor, currency, overLimit } = this.record;
    const now = limitsOn(this.account, amountMinor, currency);
    // Compared by content, because an equal verdict would otherwise be stored and announced at
    // each call. A cap that differs while the verdict stays the same isn't written either.
    if (status === 'proposed' && !isDeepStrictEqual(now.overLimit, overLimit)) this.change(now);
    return this;
  }

  /** The money is promised. The merchant takes it, unless the user cancels before. */
  authorize(changes: Partial<Payment> = {}): Payment {
    // The wait begins before the status is set, but its callback can't run until this method has
    // returned. It checks the status again, because a payment cancelled meanwhile must not
    // succeed. When the pause is broken off, the error is swallowed and the payment stays
    // authorized.
    void this.world.pause(MERCHANT_MS).then(
      () => this.#record.status === 'authorized' && this.#complete(),
      () => {},
    );
    return this.change({ ...changes, status: 'authorized', nextAction: null });
  }

  /**
   * Captures the whole amount at once. The reference is the first eight characters after `pay_`:
   * `pay_1b9d6bcd-…` gives `1B9D6BCD`. Without a route, `verifiedBy` stays null.
   */
  #complete() {
    const { id, route, amountMinor } = this.#record;
    this.change({
      status: 'succeeded',
      amountCapturedMinor: amountMinor,
      verifiedBy: route && VERIFIED_BY[route],
      refundable: route === 'network_token',
      reference: id.slice(4, 12).toUpperCase(),
      receiptUrl: `https://receipts.example/${id}`,
    });
  }
}

const VERIFIED_BY = { network_token: 'stripe', merchant_api: 'duffel', merchant_account: 'ostrel' };

const isoTime = (ms: number) => new Date(ms).toISOString();

/** Newest first. */
export const recordsOf = (account: Account): Payment[] =>
  Array.from(purchasesOf(account).values(), ({ record }) => record).reverse();

/**
 * The keys are named as in the record, since callers spread the result into it. Listing the
 * records for the month's total also expires those that ran out.
 */
function limitsOn(account: Account, amountMinor: number, currency: string) {
  const settings = settingsOf(account);
  const cap = convert(amountMinor, currency, settings.currency);
  return { cap, overLimit: overLimits(cap, settings, monthCommittedMinor(recordsOf(account))) };
}

/**
 * What one whole unit is worth, so any two listed currencies convert by way of the Canadian
 * dollar: USD to EUR is 1.3564 / 1.4871, about 0.912.
 */
const IN_CANADIAN_DOLLARS = new Map([
  ['CAD', 1],
  ['USD', 1.3564],
  ['EUR', 1.4871],
  ['GBP', 1.7305],
]);

/** Other currencies stay what they are, and fit no limit. */
function convert(amountMinor: number, from: string, to: string): PaymentCap {
  const [worth, unit] = [from, to].map((code) => IN_CANADIAN_DOLLARS.get(code));
  if (from === to || !worth || !unit) return { amountMinor, currency: from };
  // Minor units differ in size between currencies, so the amount is scaled by the difference in
  // decimals. Between USD and CAD, with two each, the scale is 1: 1000 becomes 1356.4, rounded to
  // 1356.
  const scale = 10 ** (currencyExponent(to) - currencyExponent(from));
  return {
    amountMinor: Math.round((amountMinor * scale * worth) / unit),
    currency: to,
    fxRate: worth / unit,
  };
}

const LABELS = {
  network_token: 'Ruvo saved card',
  merchant_api: 'Duffel balance',
  merchant_account: 'Your account',
};

/**
 * Goes through the known kinds and not the proposal's keys, so a kind that wasn't proposed drops
 * out. `orderRoutes` then sorts the rest by the user's settings.
 */
const routesIn = ({ routes }: ProposePayment): PaymentRoute[] =>
  ROUTE_KINDS.flatMap((kind) => {
    const params = routes[ROUTE_PROPOSE_KEY[kind]];
    if (!params) return [];
    // The airline is asked what the offer holds.
    const offer = kind === 'merchant_api' ? { offer: LISBON } : {};
    // The offer is spread last, so it replaces one that the proposal brought along.
    return { kind, available: true, label: LABELS[kind], params: { ...params, ...offer } };
  });

const LISBON: RouteParams['offer'] = {
  slices: [
    {
      origin: 'YYZ',
      destination: 'LIS',
      segments: [
        { destination: 'YUL', carrier: 'AX', flightNumber: '412', departingAt: '2030-05-03T18:30:00' },
        { destination: 'LIS', carrier: 'AX', flightNumber: '870', departingAt: '2030-05-03T21:05:00' },
      ],
    },
    {
      origin: 'LIS',
      destination: 'YYZ',
      segments: [
        { destination: 'YYZ', carrier: 'AX', flightNumber: '873', departingAt: '2030-05-05T14:10:00' },
      ],
    },
  ],
};
