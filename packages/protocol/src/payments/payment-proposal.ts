// What the assistant sends: the proposal of a purchase, and later the report that it has been made.

import { z } from 'zod';
import { holdsCardNumber } from '../safety/card-numbers';
import { trimmed } from '../values/fields';
import type { RouteKind } from './payment-routes';

/**
 * Counted in minor units: for USD this is 1,000,000,000.00. It bounds the total and the price of a
 * single item alike.
 */
const MINOR_MAX = 100_000_000_000;
const Amount = z.int().min(1).max(MINOR_MAX);

/**
 * Only the form is checked, so three letters that name no currency pass too. "cad" comes out as
 * "CAD".
 */
export const Currency = z
  .string()
  .trim()
  .regex(/^[A-Za-z]{3}$/, 'ISO-4217 code')
  .toUpperCase();

/**
 * A price may be 0, unlike the payment's amount. Null means that none was given, and paymentHash
 * signs it as null as well.
 */
export const PaymentItem = z.object({
  name: trimmed(200),
  quantity: z.int().min(1).max(1000).default(1),
  unitAmountMinor: z.int().min(0).max(MINOR_MAX).nullable().default(null),
});

/**
 * Knows small letters only, so the text must be lowercased first. Each label has 1 to 63
 * characters with no hyphen at either end, and there must be a dot: "localhost" fails, as does
 * anything with a scheme, port or path.
 */
const BARE_DOMAIN = /^(?:[a-z0-9](?:[a-z0-9-]{0,61}[a-z0-9])?\.)+[a-z]{2,63}$/;

export const PaymentMerchant = z.object({
  name: trimmed(120),
  domain: z
    .string()
    .trim()
    .toLowerCase()
    .max(253)
    .regex(BARE_DOMAIN, 'a bare domain like shop.example.com')
    .nullable()
    .default(null),
});

const NetworkTokenParams = z.strictObject({
  networkBusinessProfile: z
    .string()
    .trim()
    .regex(/^profile_(?:test_)?[A-Za-z0-9]{10,100}$/, 'a Stripe network business profile id'),
});

/**
 * Years 1900 to 2099, months 01 to 12, and days 01 to 31 whatever the month.
 */
const BIRTHDAY = /^(?:19|20)\d\d-(?:0[1-9]|1[0-2])-(?:0[1-9]|[12]\d|3[01])$/;

export const DuffelPassenger = z.strictObject({
  givenName: trimmed(100),
  familyName: trimmed(100),
  bornOn: z.string().trim().regex(BIRTHDAY, 'a date YYYY-MM-DD'),
});

const MerchantApiParams = z.strictObject({
  provider: z.literal('duffel'),
  reference: z
    .string()
    .trim()
    .regex(/^off_[A-Za-z0-9]{10,64}$/, 'a Duffel offer id (off_…)'),
  passengers: z.array(DuffelPassenger).min(1).max(9),
});

const MerchantAccountParams = z.strictObject({
  account: trimmed(120),
  savedMethod: trimmed(60).nullable().default(null),
});

/**
 * Several routes may be offered at once. A key set to undefined doesn't count as one.
 */
export const ProposeRoutes = z
  .strictObject({
    networkToken: NetworkTokenParams.optional(),
    merchantApi: MerchantApiParams.optional(),
    merchantAccount: MerchantAccountParams.optional(),
  })
  .refine((routes) => Object.values(routes).some(Boolean), 'at least one route is required');
export type ProposeRoutes = z.infer<typeof ProposeRoutes>;

/** Where a proposal holds the parameters of each kind of route. */
export const ROUTE_PROPOSE_KEY = {
  network_token: 'networkToken',
  merchant_api: 'merchantApi',
  merchant_account: 'merchantAccount',
} as const satisfies Record<RouteKind, keyof ProposeRoutes>;

/**
 * Whatever may be left out gets a default, so code after the parse finds null, an empty list or
 * false there, never undefined.
 */
export const ProposePayment = z.object({
  merchant: PaymentMerchant,
  purpose: trimmed(300),
  amountMinor: Amount,
  currency: Currency,
  items: z.array(PaymentItem).max(50).default([]),
  sessionId: z.string().trim().max(200).nullable().default(null),
  toolCallId: z.string().trim().max(200).nullable().default(null),
  routes: ProposeRoutes,
  auto: z.boolean().default(false),
});
export type ProposePayment = z.infer<typeof ProposePayment>;

/**
 * Strict, so a misspelt member is refused instead of being lost unseen. `reference` may be left
 * out but not null, while `receiptUrl` may be either.
 */
export const CompletePayment = z.strictObject({
  reference: trimmed(200)
    .regex(/^[^\u0000-\u001f\u007f]*$/, 'printable text')
    .refine((text) => !holdsCardNumber(text), "the merchant's order number, not a card number")
    .optional(),
  amountMinor: Amount,
  receiptUrl: z
    .string()
    .trim()
    .max(1000)
    .regex(/^https:\/\/[^\s"'<>]/, 'an https URL')
    .nullish(),
});
export type CompletePayment = z.infer<typeof CompletePayment>;
