// What the user does to the account itself, and how the state follows.

import type { User } from '@ruvo/client/account/account-types';
import { type Payment, upsertPayment } from '@ruvo/protocol/payments/payment';
import { accountSignal } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';

export const applyPayment = (payment: Payment) =>
  setState(({ payments }) => ({ payments: upsertPayment(payments, payment) }));

/** Fails as the call does. */
export async function reloadPayment(id: string): Promise<Payment> {
  const payment = await ostrel.payment(id);
  applyPayment(payment);
  return payment;
}

export const sendDeleteCode = () => ostrel.sendDeleteCode();

/** `verified` in the answer says that the address was confirmed before. */
export async function sendVerifyEmailCode() {
  const account = accountSignal();
  const answer = await ostrel.sendVerifyEmailCode();
  if (answer.verified && !account.aborted) {
    setState(({ user }) => ({ user: user && { ...user, emailVerified: true } }));
  }
  return answer;
}

export async function verifyEmail(code: string): Promise<User> {
  const account = accountSignal();
  async function look() {
    const { user } = await ostrel.me();
    return user.emailVerified ? user : undefined;
  }
  const user = await sure(() => ostrel.verifyEmail(code), look, { again: true });
  if (!account.aborted) setState({ user });
  return user;
}
