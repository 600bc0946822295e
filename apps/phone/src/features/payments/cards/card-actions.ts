// What people do to their saved cards. All of these fail with an error that `paymentErrorText` puts into words.

import type { PaymentMethod } from '@ruvo/protocol/payments/payment';
import { addCardWithPaymentSheet } from '#/platform/stripe';
import { getState, setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { type SureOptions, sure } from '#/state/connection/sure';
import { refreshPaymentMethods } from '#/state/lifecycle/account-loads';

/** Takes the user through the processor's own screens, which alone see the card. Null when they changed their mind. */
export async function addCard(): Promise<PaymentMethod | null> {
  const { paymentsConfig, settings } = getState();
  const config = paymentsConfig ?? (await ostrel.config()).payments;
  if (config?.processor !== 'stripe') throw new Error("Payments aren't available on this server yet.");
  const setup = await beginCard();
  const outcome = await addCardWithPaymentSheet(config, setup, settings?.currency);
  return outcome === 'added' ? saveCard(setup.setupIntentId) : null;
}

export type TestCard = 'visa' | 'visa_3ds' | 'declined';

export const addTestCard = async (card: TestCard): Promise<PaymentMethod> =>
  saveCard((await beginCard()).setupIntentId, card);

/** A setup that nobody finishes does no harm. */
const beginCard = () =>
  sure(
    () => ostrel.setupPaymentMethod('mobile'),
    async () => undefined,
    { again: true },
  );

/** Whoever asks for the card of a setup again gets the same one. */
function saveCard(setupIntentId: string, testCard?: TestCard): Promise<PaymentMethod> {
  const before = getState().paymentMethods?.map(({ id }) => id);
  return change(
    () => ostrel.syncPaymentMethod(setupIntentId, testCard),
    (cards) => before && cards.find(({ id }) => !before.includes(id)),
  );
}

export async function makeDefault({ id }: PaymentMethod): Promise<void> {
  const isDefault = (card: PaymentMethod) => card.id === id && card.isDefault;
  const send = () => ostrel.setDefaultPaymentMethod(id);
  const find = (cards: PaymentMethod[]) => (cards.some(isDefault) ? cards : undefined);
  setState({ paymentMethods: await change(send, find, 'soon') });
}

export async function removeCard({ id }: PaymentMethod): Promise<void> {
  const without = (cards: PaymentMethod[]) => cards.filter((card) => card.id !== id);
  await change<unknown>(
    () => ostrel.removePaymentMethod(id),
    (cards) => (without(cards).length === cards.length ? true : undefined),
  );
  setState(({ paymentMethods }) => ({ paymentMethods: paymentMethods && without(paymentMethods) }));
}

/** `find` gives what has come of it, once the cards show that. */
async function change<T>(
  send: () => Promise<T>,
  find: (cards: PaymentMethod[]) => T | undefined,
  again: SureOptions['again'] = true,
): Promise<T> {
  try {
    return await sure(send, async () => find(await ostrel.paymentMethods()), { again });
  } finally {
    void refreshPaymentMethods();
  }
}
