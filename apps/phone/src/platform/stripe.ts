// The payment processor's own screens: for adding a card, and for the bank's confirmation of a payment.

import type { CardSetup } from '@ruvo/client/account/account-types';
import { type PaymentsConfig, paymentsTestMode } from '@ruvo/protocol/payments/payments-config';
import {
  handleNextAction,
  handleURLCallback,
  initPaymentSheet,
  initStripe,
  PaymentSheet,
  presentPaymentSheet,
  resetPaymentSheetCustomer,
} from '@stripe/stripe-react-native';
import { buildConfig } from './build-config';

const URL_SCHEME = 'ostrel';
/** The link with which the processor's pages lead back to the app. */
export const STRIPE_RETURN_URL = `${URL_SCHEME}://stripe-redirect`;

const MERCHANT_COUNTRY = 'CA';

let isStarted = false;

/** Whoever needs the processor first starts it. Its provider does no more, and would have to stand around the whole app. */
async function start({ publishableKey }: PaymentsConfig) {
  await initStripe({
    publishableKey,
    urlScheme: URL_SCHEME,
    merchantIdentifier: buildConfig.appleMerchantId,
  });
  isStarted = true;
}

interface StripeFailure {
  code: string;
  message: string;
  localizedMessage?: string;
}

const written = ({ localizedMessage, message }: StripeFailure) => new Error(localizedMessage ?? message);

/** Saves a card with the processor; its number never passes through the app. Fails with a message for the user. */
export async function addCardWithPaymentSheet(
  config: PaymentsConfig,
  { customerId, ephemeralKey, clientSecret }: CardSetup,
  currencyCode = 'CAD',
): Promise<'added' | 'cancelled'> {
  if (!ephemeralKey) throw new Error("This server can't add cards from the app yet.");
  await start(config);
  const prepared = await initPaymentSheet({
    merchantDisplayName: 'Ruvo AI',
    customerId,
    customerEphemeralKeySecret: ephemeralKey,
    setupIntentClientSecret: clientSecret,
    googlePay: { merchantCountryCode: MERCHANT_COUNTRY, currencyCode, testEnv: paymentsTestMode(config) },
    applePay: { merchantCountryCode: MERCHANT_COUNTRY },
    returnURL: STRIPE_RETURN_URL,
    style: 'alwaysDark',
    link: { display: PaymentSheet.LinkDisplay.NEVER },
    allowsDelayedPaymentMethods: false,
  });
  if (prepared.error) throw written(prepared.error);
  const { error, didCancel } = await presentPaymentSheet();
  if (error && error.code !== 'Canceled') throw written(error);
  return error || didCancel ? 'cancelled' : 'added';
}

/** Takes the user through their bank's confirmation. What came of it, the server knows. */
export async function stripeHandleNextAction(config: PaymentsConfig, clientSecret: string): Promise<void> {
  await start(config);
  const { error } = await handleNextAction(clientSecret, STRIPE_RETURN_URL);
  if (error?.code === 'Canceled') throw new Error('Bank confirmation cancelled.');
  if (error) throw written(error);
}

/** Whether the link leads back from the processor's pages, which then hear of it. */
export function takeStripeReturn(link: string): boolean {
  const isReturn = link.startsWith(STRIPE_RETURN_URL);
  if (isReturn) handleURLCallback(link).catch(() => {});
  return isReturn;
}

/** The processor's screens remember who used them. */
export async function forgetStripeCustomer(): Promise<void> {
  if (isStarted) await resetPaymentSheetCustomer();
}
