// What people do to their saved cards. All of these fail with an error that `paymentErrorText` puts into words.

import type { PaymentMethod } from '@ruvo/protocol/payments/payment';
import { addCardWithPaymentSheet } from '#/platform/stripe';
import { accountSignal } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { answered } from '#/state/connection/answered';
import { ostrel } from '#/state/connection/ostrel';
import { refreshPaymentMethods } from '#/state/lifecycle/account-loads';
import { isNotFound } from '#/state/outbox/outbox-delivery';

/** Takes the user through the processor's own screens, which alone see the card. Null when they changed their mind. */
export async function addCard(): Promise<PaymentMethod | null> {
  const { paymentsConfig, settings } = getState();
  const config = paymentsConfig ?? (await answered(() => ostrel.config())).payments;
  if (config?.processor !== 'stripe') throw new Error("Payments aren't available on this server yet.");
  const setup = await beginCard();
  const outcome = await addCardWithPaymentSheet(config, setup, settings?.currency);
  return outcome === 'added' ? saveCard(setup.setupIntentId) : null;
}

export type TestCard = 'visa' | 'visa_3ds' | 'declined';

export const addTestCard = async (card: TestCard): Promise<PaymentMethod> =>
  saveCard((await beginCard()).setupIntentId, card);

const beginCard = () => answered(() => ostrel.setupPaymentMethod('mobile'));

const saveCard = (setupIntentId: string, testCard?: TestCard) =>
  thenReload(() => ostrel.syncPaymentMethod(setupIntentId, testCard));

export async function makeDefault({ id }: PaymentMethod): Promise<void> {
  const account = accountSignal();
  const paymentMethods = await answered(() => ostrel.setDefaultPaymentMethod(id));
  if (!account.aborted) setState({ paymentMethods });
}

export async function removeCard({ id }: PaymentMethod): Promise<void> {
  const account = accountSignal();
  await thenReload(async () => {
    // Another device may have been quicker.
    await ostrel.removePaymentMethod(id).catch((error) => {
      if (!isNotFound(error)) throw error;
    });
    if (account.aborted) return;
    setState(({ paymentMethods }) => ({
      paymentMethods: paymentMethods?.filter((card) => card.id !== id) ?? null,
    }));
  });
}

/** Whether or not the answer arrived, the server may have done it. */
const thenReload = <T>(ask: () => Promise<T>): Promise<T> =>
  answered(ask).finally(() => void refreshPaymentMethods());
