// What people do to the payments that the assistant proposes. Nothing is paid without a signature of the phone's key.

import { canRefund } from '@ruvo/client/payments/payment-view';
import { fromMinor } from '@ruvo/protocol/payments/money';
import { isAwaitingUser, type Payment, USER_CANCELABLE_STATUSES } from '@ruvo/protocol/payments/payment';
import type { SpendLimits } from '@ruvo/protocol/payments/payment-limits';
import {
  PAYMENT_SIG_SKEW_S,
  paymentApprovalString,
  paymentHash,
} from '@ruvo/protocol/payments/payment-proof';
import { type RouteKind, RouteKindSchema } from '@ruvo/protocol/payments/payment-routes';
import { z } from 'zod';
import type { App, Call } from './app';
import { ownState } from './own-state';
import { cardOf, cardRecord, type SavedCard } from './payment-cards';
import { type Purchase, purchasesOf, recordsOf } from './purchase';
import { readBody } from './read-body';
import { notFound, Refusal } from './refusal';
import { settingsOf } from './settings';
import { isSigned } from './signature';
import type { Account, Device, World } from './world';

/** Whoever finds a phone that is signed in must not be able to make it pay. */
const KEY_SIGN_IN_MS = 10 * 60_000;

/**
 * The key belongs to the device, not to the account, so one phone's signature doesn't pass for an
 * approval sent from another.
 */
export const paymentKeyOf = ownState((_device: Device) => ({ publicKey: '' }));

/**
 * What the phone sends to approve. The route, card, time and raise all go into the text that is
 * signed, so changing one of them afterwards breaks the proof. The time is in whole seconds.
 */
const Approval = z.object({
  route: RouteKindSchema,
  paymentMethodId: z.string().nullable(),
  ts: z.int(),
  proof: z.object({ kind: z.literal('device'), sig: z.string() }),
  raise: z
    .object({ perPurchaseMinor: z.int(), monthlyMinor: z.int(), currency: z.string() })
    .nullable()
    .default(null),
});
type Approval = z.infer<typeof Approval>;

export function payments(app: App, world: World) {
  app.post('/v1/devices/payment-key', async (c) => {
    const { publicKey } = await readBody(c, z.object({ publicKey: z.string().length(43) }));
    const { device } = c.var;
    // The age is measured for this device's own sign-in; exactly ten minutes still passes.
    if (world.signIns.ageMs(device) > KEY_SIGN_IN_MS) {
      throw new Refusal(403, 'reauth_required', 'Sign in again first.');
    }
    paymentKeyOf(device).publicKey = publicKey;
    return c.body(null, 204);
  });

  app.get('/v1/payments', (c) => {
    const status = c.req.query('status');
    // Judged before the records are read, as purchaseIn does for a single payment, so that a list
    // and a single reading agree on the limits.
    for (const purchase of purchasesOf(c.var.account).values()) purchase.judge();
    const listed = recordsOf(c.var.account).filter((payment) => !status || payment.status === status);
    // The limit counts after the filter by status, so 10 means ten of that status.
    return c.json(listed.slice(0, Number(c.req.query('limit') ?? 100)));
  });

  app.get('/v1/payments/:id', (c) => c.json(purchaseIn(c).record));

  // The order matters. The proof comes before the limits, because checkLimits writes new limits to
  // the settings and must do so only for a signed raise. Nothing waits between reading the status
  // and charging, so of two approvals at once the second finds the payment already handled.
  app.post('/v1/payments/:id/approve', async (c) => {
    const approval = await readBody(c, Approval);
    const { account, device } = c.var;
    const purchase = purchaseIn(c);
    const { record } = purchase;
    if (record.status !== 'proposed') throw handled();
    const card = chosenCard(record, account, approval);
    checkProof(record, account, device, approval);
    checkLimits(record, account, approval.raise);
    return c.json(charge(purchase, account, approval.route, card));
  });

  app.post('/v1/payments/:id/sync', async (c) => {
    const { fake3ds } = await readBody(c, z.object({ fake3ds: z.enum(['complete', 'fail']).optional() }));
    const purchase = purchaseIn(c);
    // With nothing to settle, the record goes back unchanged, so the phone may ask at any time,
    // also twice.
    if (purchase.record.status !== 'requires_action' || !fake3ds) return c.json(purchase.record);
    return c.json(fake3ds === 'complete' ? purchase.authorize() : fail(purchase, 'Your bank said no.'));
  });

  // An answer may get lost: who asks for the same again has got it.
  app.post('/v1/payments/:id/decline', (c) =>
    c.json(changeTo(purchaseIn(c), 'declined', (payment) => isAwaitingUser(payment))),
  );

  // Which statuses can still be canceled comes from the shared protocol, so the phone can go by
  // the same list.
  app.post('/v1/payments/:id/cancel', (c) =>
    c.json(changeTo(purchaseIn(c), 'canceled', ({ status }) => USER_CANCELABLE_STATUSES.includes(status))),
  );

  app.post('/v1/payments/:id/refund', async (c) => {
    await readBody(c, z.object({ reason: z.string().max(500).optional() }));
    const purchase = purchaseIn(c);
    const { record } = purchase;
    // Must come before canRefund, so that a repeated request gets its refund confirmed.
    if (record.status === 'refunded') return c.json(record);
    if (!canRefund(record))
      throw new Refusal(409, 'refund_by_merchant', 'Only the merchant can refund this.');
    // Refunds the whole captured amount, such as 1250 of 1250; there are no partial refunds here.
    return c.json(purchase.change({ status: 'refunded', amountRefundedMinor: record.amountCapturedMinor }));
  });
}

/**
 * Searches only the caller's own purchases. Judging at each access gives the approval an overLimit
 * that fits the present settings, not those from when the payment was proposed.
 */
function purchaseIn(c: Call): Purchase {
  const purchase = purchasesOf(c.var.account).get(c.req.param('id') ?? '');
  if (!purchase) throw notFound('payment');
  return purchase.judge();
}

const handled = () => new Refusal(409, 'conflict', 'This payment was already handled.');

/** The card that is to pay, or null where none is needed. */
function chosenCard(
  { routes }: Payment,
  account: Account,
  { route, paymentMethodId }: Approval,
): SavedCard | null {
  // The route must be both listed and available. A payment without routes gives undefined here and
  // ends in the refusal below.
  const isOffered = routes?.some(({ kind, available }) => kind === route && available);
  // Routes other than network_token need no card, and charge takes null to mean just that.
  if (isOffered && route !== 'network_token') return null;
  const card = cardOf(account, paymentMethodId);
  if (isOffered && card) return card;
  throw new Refusal(
    409,
    'invalid_route',
    "This payment can't be paid like that any more. Choose another way.",
  );
}

/** The signature covers this server's own copy of the payment: of any other price, route or card it proves nothing. */
function checkProof(payment: Payment, account: Account, device: Device, approval: Approval) {
  const { route, paymentMethodId, ts, proof, raise } = approval;
  // The phone's time is in seconds, hence the division. The absolute value refuses clocks that run
  // ahead as well as approvals that come late.
  if (Math.abs(Date.now() / 1000 - ts) > PAYMENT_SIG_SKEW_S) {
    throw new Refusal(
      403,
      'late_approval',
      "This approval came too late. Check your phone's clock and try again.",
    );
  }
  // Hashed from the stored record and not from anything the phone says about the price. If the
  // phone showed 1249 and the record holds 1250, the hashes differ and the signature doesn't fit.
  const hash = paymentHash(payment, account.id, route, paymentMethodId);
  if (!isSigned(paymentApprovalString(hash, ts, raise), proof.sig, paymentKeyOf(device).publicKey)) {
    throw new Refusal(
      409,
      'proof_mismatch',
      'This payment has changed. Look at it again before you approve it.',
    );
  }
}

/**
 * A payment within the limits passes at once, and a raise sent with it is ignored. Otherwise the
 * raise must reach both limits in raiseTo: where that asks for 15,000 a purchase, 14,999 is
 * refused. Without a raiseTo no raise can help.
 */
function checkLimits({ overLimit }: Payment, account: Account, raise: SpendLimits | null) {
  if (!overLimit) return;
  const { raiseTo } = overLimit;
  const isRaised =
    raise &&
    raiseTo &&
    raise.perPurchaseMinor >= raiseTo.perPurchaseMinor &&
    raise.monthlyMinor >= raiseTo.monthlyMinor;
  if (!isRaised) {
    throw new Refusal(409, 'over_cap', 'This is above your spending limit.', { details: { ...overLimit } });
  }
  // Stored before the charge, so the new limits stay even when the card is then declined. The
  // settings count in major units: 15,000 cents become 150.
  Object.assign(settingsOf(account), {
    spendCapPerTxn: Number(fromMinor(raise.perPurchaseMinor, raise.currency)),
    spendCapMonthly: Number(fromMinor(raise.monthlyMinor, raise.currency)),
  });
}

/**
 * Each kind of card leads to its own outcome, and the route and card are recorded in all of them,
 * also in a failure.
 */
function charge(purchase: Purchase, account: Account, route: RouteKind, card: SavedCard | null): Payment {
  if (!card) return purchase.authorize({ route });
  const paidWith = { route, paymentMethodId: card.id, method: cardRecord(account, card) };
  switch (card.kind) {
    case 'visa':
      return purchase.authorize(paidWith);
    // Not yet paid: the payment waits in requires_action until the sync route hears how the bank's
    // step ended, and then authorizes or fails it.
    case 'visa_3ds': {
      const nextAction = { clientSecret: `${purchase.record.id}_secret` };
      return purchase.change({ ...paidWith, status: 'requires_action', nextAction });
    }
    case 'declined':
      return fail(purchase, 'Your card was declined.', paidWith);
  }
}

/**
 * The changes are spread first, so they can't override the failed status or bring back a next
 * action.
 */
const fail = (purchase: Purchase, failureReason: string, changes: Partial<Payment> = {}) =>
  purchase.change({ ...changes, status: 'failed', failureReason, nextAction: null });

function changeTo(purchase: Purchase, status: 'declined' | 'canceled', may: (payment: Payment) => boolean) {
  const { record } = purchase;
  // Checked before may, which would refuse a payment that is already declined or canceled. So a
  // second decline gets the same record, while declining a canceled payment is a conflict.
  if (record.status === status) return record;
  if (!may(record)) throw handled();
  return purchase.change({ status, nextAction: null });
}
