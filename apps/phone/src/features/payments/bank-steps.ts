// Banks may want to hear from their customer before they pay. There is one such step for a payment, however many cards
// show the payment.

import type { BankAnswer } from '@ruvo/client/payments/approve-payment';
import { webPaymentUrl } from '@ruvo/client/payments/payment-view';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { stripeHandleNextAction } from '#/platform/stripe';
import { visitWebPage } from '#/platform/web-page';
import { getState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { useSelected } from '#/state/useSelected';

interface BankStep {
  end: Promise<BankAnswer>;
  /** A simulated bank has no screen of its own: whoever shows the payment asks for it. Null gives up. */
  answer?: (how: 'complete' | 'fail' | null) => void;
}

/** Some banks never lead back. A step that is still wanted covers the button that begins another. */
const OFFERED_AGAIN_MS = 30_000;

export const bankSteps = createStore<ReadonlyMap<string, BankStep>>(() => new Map());

/** The step that is under way: no other may be offered meanwhile. */
export const useBankStep = (paymentId: string): BankStep | undefined =>
  useSelected(bankSteps, (running) => running.get(paymentId));

/** Joins the step that is under way, if there is one. */
export function confirmWithBank(payment: Payment): Promise<BankAnswer> {
  const { id } = payment;
  const running = bankSteps.getState().get(id);
  if (running) return running.end;
  const step = begin(payment);
  bankSteps.setState(new Map(bankSteps.getState()).set(id, step), true);
  const drop = () => {
    if (bankSteps.getState().get(id) !== step) return;
    bankSteps.setState(new Map([...bankSteps.getState()].filter(([other]) => other !== id)), true);
  };
  const cancel = step.answer ? () => {} : clock.after(OFFERED_AGAIN_MS, drop);
  const over = () => {
    cancel();
    drop();
  };
  step.end.then(over, over);
  return step.end;
}

export function endBankSteps() {
  for (const { answer } of bankSteps.getState().values()) answer?.(null);
  bankSteps.setState(new Map(), true);
}

const begin = (payment: Payment): BankStep =>
  getState().paymentsConfig?.processor === 'fake' ? simulated() : { end: visitBank(payment) };

function simulated(): BankStep {
  let answer: BankStep['answer'];
  const end = new Promise<BankAnswer>((resolve, reject) => {
    answer = (how) => (how ? resolve({ fake3ds: how }) : reject(new Error('Bank confirmation cancelled.')));
  });
  return { end, answer };
}

async function visitBank({ id, nextAction }: Payment): Promise<undefined> {
  const config = getState().paymentsConfig;
  const { webUrl } = nextAction?.hashedValue ? await ostrel.config() : {};
  if (webUrl) await visitWebPage(webPaymentUrl(webUrl, id));
  else if (nextAction?.clientSecret && config) await stripeHandleNextAction(config, nextAction.clientSecret);
  else throw new Error('Nothing to confirm.');
}
