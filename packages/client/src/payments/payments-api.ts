// Cards, payments, and the passkeys that confirm them.

import type { Payment, PaymentMethod } from '@ruvo/protocol/payments/payment';
import type { CardSetup } from '../account/account-types';
import { qs } from '../calls/query-string';
import { readRows } from '../calls/read-rows';
import { del, path, post, withLimit } from '../calls/request-options';
import { OUTSIDE_LIMIT_MS } from '../calls/time-limit';
import type { ApiRequest } from '../client-options';
import { readCard, readPayment } from './payment-lists';

/**
 * Binds the calls to one `api` function. `outside` is the same function under `OUTSIDE_LIMIT_MS`,
 * used for setting up, changing or removing cards and for approving, syncing, cancelling and
 * refunding payments. Pick between the two when adding a call, as the time limit is the only
 * difference made here.
 */
export function paymentsApi(api: ApiRequest) {
  const outside = withLimit(api, OUTSIDE_LIMIT_MS);
  return {
    registerPaymentKey(publicKey: string): Promise<unknown> {
      return api('/v1/devices/payment-key', post({ publicKey }));
    },

    async paymentMethods(): Promise<PaymentMethod[]> {
      // Each row goes through `readCard`, which gives null for one without a text `id` or `last4`.
      return readRows(await api('/v1/payment-methods'), readCard);
    },

    setupPaymentMethod(surface: string, usage?: string): Promise<CardSetup> {
      return outside('/v1/payment-methods/setup', post({ surface, usage }));
    },

    /** `fakeCard` is the card of a simulated processor. */
    syncPaymentMethod(setupIntentId: string, fakeCard?: unknown): Promise<PaymentMethod> {
      return outside('/v1/payment-methods/sync', post({ setupIntentId, fakeCard }));
    },

    /** Gives all saved cards after the change. */
    async setDefaultPaymentMethod(id: string): Promise<PaymentMethod[]> {
      return readRows(await outside(path`/v1/payment-methods/${id}/default`, post()), readCard);
    },

    removePaymentMethod(id: string): Promise<unknown> {
      return outside(path`/v1/payment-methods/${id}`, del());
    },

    async payments({ status, limit }: { status?: string; limit?: number } = {}): Promise<Payment[]> {
      // A limit of 0 becomes undefined, so it is never sent as a request for zero rows.
      return readRows(await api(`/v1/payments${qs({ status, limit: limit || undefined })}`), readPayment);
    },

    mandates(): Promise<Payment[]> {
      // Reaches `payments` through `this`, so it has to be called on the api object; taken off it
      // as a bare function, it would fail.
      return this.payments();
    },

    // Unlike the rows of `payments()`, a single payment isn't passed through `readPayment` here.
    // The same goes for the calls below that answer with one payment.
    payment(id: string): Promise<Payment> {
      return api(path`/v1/payments/${id}`);
    },

    approvePayment(id: string, approval: object): Promise<Payment> {
      return outside(path`/v1/payments/${id}/approve`, post(approval));
    },

    // The empty default means that an object is posted even when the caller has nothing to add.
    syncPayment(id: string, body: object = {}): Promise<Payment> {
      return outside(path`/v1/payments/${id}/sync`, post(body));
    },

    declinePayment(id: string): Promise<Payment> {
      return api(path`/v1/payments/${id}/decline`, post());
    },

    cancelPayment(id: string): Promise<Payment> {
      return outside(path`/v1/payments/${id}/cancel`, post());
    },

    refundPayment(id: string, body: object = {}): Promise<Payment> {
      return outside(path`/v1/payments/${id}/refund`, post(body));
    },

    ledger(): Promise<unknown> {
      return api('/v1/ledger');
    },

    passkeys(): Promise<unknown> {
      return api('/v1/passkeys');
    },

    // First half of adding a passkey: the authenticator answers these options, and its answer goes
    // to `passkeyRegisterVerify`.
    passkeyRegisterOptions(name: string): Promise<unknown> {
      return api('/v1/passkeys/register/options', post({ name }));
    },

    passkeyRegisterVerify(response: unknown): Promise<unknown> {
      return api('/v1/passkeys/register/verify', post({ response }));
    },

    // Asks for options for one payment with one route and card, not for the user at large. Options
    // fetched for one choice weren't requested for another.
    passkeyAssertOptions(
      paymentId: string,
      route: string,
      paymentMethodId: string,
      ts: number,
      raise?: unknown,
    ): Promise<unknown> {
      return api('/v1/passkeys/assert/options', post({ paymentId, route, paymentMethodId, ts, raise }));
    },

    deletePasskey(id: string, proof?: unknown): Promise<unknown> {
      // Without a proof, `del` gets undefined instead of an object with an empty field.
      return api(path`/v1/passkeys/${id}`, del(proof ? { proof } : undefined));
    },
  };
}
