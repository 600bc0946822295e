// Whoever holds the phones in a simulation: their finger, and how they get on with their bank.

import type { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { PaymentsConfig } from '@ruvo/protocol/payments/payments-config';

/** What they said yes to with their finger. */
export const consents = new Set<string>();

let network: UnluckyNetwork;
let confirm: (secret: string, isTheirs: boolean) => void;

export function live(next: UnluckyNetwork, bank: typeof confirm) {
  network = next;
  confirm = bank;
  consents.clear();
}

const pause = (from: number, to: number) =>
  new Promise<void>((resolve) => void network.clock.after(network.between(from, to), resolve));

async function touch(prompt: string) {
  await pause(500, 8000);
  if (network.strikes(0.15)) throw new Error('User canceled the operation.');
  consents.add(prompt);
}

/** Each phone has one. */
export function newVault() {
  const items = new Map<string, string>();
  return {
    items,
    available: async () => true,
    async get(key: string, prompt: string) {
      if (items.has(key)) await touch(prompt);
      return items.get(key) ?? null;
    },
    async set(key: string, text: string, prompt: string) {
      await touch(prompt);
      items.set(key, text);
    },
    async delete(key: string) {
      await pause(0, 50);
      items.delete(key);
    },
  };
}

export const biometricVault = newVault();

/** The bank tells the server by itself what its customer said. Its page may never lead back to the app. */
export async function stripeHandleNextAction(_config: PaymentsConfig, secret: string): Promise<void> {
  await pause(1000, 60_000);
  const gaveUp = network.strikes(0.2);
  if (!gaveUp) confirm(secret, !network.strikes(0.1));
  if (network.strikes(0.3)) return new Promise(() => {});
  if (gaveUp) throw new Error('Bank confirmation cancelled.');
}

export const takeStripeReturn = () => false;
export const forgetStripeCustomer = async () => {};
