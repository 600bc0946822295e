// Two phones of one account pay: over a bad network, with a merchant who raises prices and a bank that may never lead
// back. A failure names its seed; `SEED=7 npx vitest run payment-simulation` lives that run again.

import '#/state/testing/mock-phone';
import { OstrelClient } from '@ruvo/client/ostrel-client';
import { approvePayment } from '@ruvo/client/payments/approve-payment';
import { visibleRoutes } from '@ruvo/client/payments/payment-choices';
import { deviceKeyFromSeed } from '@ruvo/client/sign-in/device-key';
import { memoryStore } from '@ruvo/client/sign-in/memory-store';
import { recordsOf } from '@ruvo/local-service/purchase';
import { isAwaitingUser, type Payment } from '@ruvo/protocol/payments/payment';
import type { PaymentRoute } from '@ruvo/protocol/payments/payment-routes';
import { afterAll, expect, test, vi } from 'vitest';
import { createPaymentKeys, PAYMENT_KEY_META } from '#/features/approvals/payment-keys';
import { randomBytes } from '#/platform/random';
import { getState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { watchSignIn } from '#/state/lifecycle/account-end';
import { refreshAll } from '#/state/lifecycle/account-loads';
import { afterSignIn } from '#/state/lifecycle/boot';
import { signOut } from '#/state/lifecycle/sign-out';
import { liveOn, secrets } from '#/state/testing/phone';
import { enrolPayments } from './enrol';
import { cancelPayment, continueAtBank, declinePayment, pay, refundPayment } from './payment-actions';
import { ANN, PayingWorld } from './testing/paying-world';
import { biometricVault, consents, live, newVault, stripeHandleNextAction } from './testing/person';

// The app gets the same module that this test imports, so its vault and bank step run on the
// simulated clock and write to the consents that check reads.
vi.mock('#/platform/biometric-vault', () => import('./testing/person'));
vi.mock('#/platform/stripe', () => import('./testing/person'));

/**
 * SEED=7 gives only run 7; without it, runs 1 to 60 follow each other.
 */
const SEEDS = process.env.SEED ? [Number(process.env.SEED)] : Array.from({ length: 60 }, (_, i) => i + 1);

// Done once for the whole module, before any run signs in.
watchSignIn();
enrolPayments();
afterAll(() => void vi.restoreAllMocks());

/**
 * Serves as both the finger's prompt and the proof of consent. Since the amount is part of it, a
 * yes to "x for 500" doesn't cover x once it costs 900.
 */
const consentTo = ({ id, amountMinor }: Payment) => `${id} for ${amountMinor}`;

/**
 * The casts tell the type checker that there is something to pick from. Every world saves three
 * cards.
 */
const choose = (payment: Payment, { network, cards }: PayingWorld) => ({
  route: network.pick(visibleRoutes(payment) as [PaymentRoute]).kind,
  paymentMethodId: network.pick(cards as [string]),
});

type Act = (shown: Payment, life: PayingWorld) => Promise<unknown>;

/**
 * Choice and consent both come from the copy on the screen, even if the price has changed at the
 * server since.
 */
const payIt: Act = (shown, life) => pay(shown, choose(shown, life), consentTo(shown));

/** What can be done to a payment, by how it is shown. */
const ACTS = new Map<string, [Act, ...Act[]]>([
  ['proposed', [payIt, payIt, payIt, declinePayment]],
  ['requires_action', [continueAtBank, continueAtBank, declinePayment]],
  ['authorized', [cancelPayment]],
  ['succeeded', [refundPayment]],
]);

/** The other one has only the client, and the same rules. */
function secondPhone(life: PayingWorld) {
  const { http, clock } = life.network;
  // Made once per phone, so that signing in again is still the same device.
  const key = deviceKeyFromSeed(randomBytes(32));
  const client = new OstrelClient({
    apiUrl: 'https://api.test',
    edgeUrl: 'https://edge.test',
    store: memoryStore(),
    deviceKey: async () => key,
    device: { name: 'Second phone', platform: 'ios' },
    fetch: http,
    clock,
    peerHost: {},
  });
  // The vault is its own, but every vault writes its prompts to the same consents, so check covers
  // both phones.
  const keys = createPaymentKeys({
    vault: newVault(),
    meta: memoryStore(),
    random: randomBytes,
    register: (publicKey) => client.registerPaymentKey(publicKey),
    deviceId: () => client.deviceId,
  });
  const signIn = () => client.login(ANN.email, ANN.password);
  // Survives between visits. The first visit finds it empty and only loads the list.
  let shown: Payment[] = [];
  return async () => {
    if (!client.signedIn) await signIn();
    const now = clock.now();
    // Has to be picked before the list is loaded anew, or this phone would never act on an
    // outdated price.
    const open = shown.find((payment) => isAwaitingUser(payment, now));
    // Whoever looks at an old list approves what it says.
    shown = await client.payments();
    if (!open) return;
    const context = {
      client,
      userId: life.account.id,
      now: () => clock.now(),
      prove: async ({ approvalString }: { approvalString: string }) => ({
        kind: 'device',
        sig: await keys.sign(approvalString, consentTo(open)),
      }),
      handleNextAction: async ({ nextAction }: Payment) => {
        // The simulated bank step looks only at the secret and ignores the config.
        await stripeHandleNextAction(
          { processor: 'stripe', publishableKey: '' },
          nextAction?.clientSecret ?? '',
        );
        return undefined;
      },
    };
    await approvePayment(context, open, choose(open, life));
  };
}

/**
 * Runs after each moment, so a broken rule is caught close to where it broke.
 */
function check({ said }: PayingWorld, seed: number) {
  const approved = said.filter(({ status }) => status === 'authorized');
  // A payment may be announced as authorized just once. Three such copies with two different ids
  // give 2 against 3 and fail.
  expect(new Set(approved.map(({ id }) => id)).size, `paid twice, seed ${seed}`).toBe(approved.length);
  const unseen = approved.filter((payment) => !consents.has(consentTo(payment)));
  expect(unseen, `paid unseen, seed ${seed}`).toEqual([]);
  for (const shown of getState().payments) {
    // The last match counts, because two changes can fall on the same simulated time. Without a
    // match, copy is undefined and the comparison fails.
    const copy = said.findLast(({ id, updatedAt }) => id === shown.id && updatedAt === shown.updatedAt);
    expect(shown, `shown but never said, seed ${seed}`).toEqual(copy);
  }
}

async function liveThrough(seed: number) {
  // Comes before any sign-in, as it replaces the clock, the randomness and the WebSocket that the
  // app is going to use.
  const life = new PayingWorld(seed);
  const { network, account } = life;
  const { clock } = network;
  liveOn(network);
  live(network, life.hearBank);
  /** Lets time pass until the work is done. */
  const during = async (work: Promise<unknown>) => {
    let done = false;
    void work.finally(() => {
      done = true;
    });
    // Whatever waits on the simulated clock would never settle if nobody moved it.
    while (!done) await clock.advance(network.between(1, 1500));
  };
  const signIn = async (): Promise<void> => {
    // A login that the network loses is tried again until one gets through.
    await ostrel.login(ANN.email, ANN.password).catch(() => signIn());
    afterSignIn();
  };
  const signOutAndIn = async () => {
    await during(signOut());
    // Gives the sign-out ten simulated seconds to clear up before what is left gets counted.
    await clock.advance(10_000);
    // Counts the keys in the app's vault plus the stored note about them. Either one alone fails
    // the run.
    expect(
      biometricVault.items.size + Number(secrets.has(PAYMENT_KEY_META)),
      `a key is left, seed ${seed}`,
    ).toBe(0);
    await during(signIn());
  };

  await during(signIn());
  const second = secondPhone(life);
  // The chances are drawn separately, so one moment can bring a proposal, a new price and a visit
  // from the second phone.
  for (let moment = 0; moment < 40; moment++) {
    if (network.strikes(0.25)) life.propose();
    if (network.strikes(0.15)) life.raisePrice();
    // Not awaited, so that both phones can be busy with the same payment. Refusals and lost calls
    // are part of the game, so rejections are dropped.
    if (network.strikes(0.3)) void second().catch(() => {});
    if (network.strikes(0.03)) await signOutAndIn();
    // The list may be empty despite the cast; then no act is found and the moment passes.
    const shown = network.pick(getState().payments as [Payment]);
    const acts = ACTS.get(shown?.status);
    if (acts)
      void network
        .pick(acts)(shown, life)
        .catch(() => {});
    // No time at all makes acts overlap, while up to 30 seconds lets many of them finish.
    await clock.advance(network.pick([0, 300, network.between(0, 30_000)]));
    check(life, seed);
  }

  // From here on the phone has no excuse: after a new sign-in and a reload, its list must equal
  // the account's records, order included.
  network.unlucky = false;
  await signOutAndIn();
  await clock.advance(60_000);
  await during(refreshAll());
  check(life, seed);
  expect(getState().payments, `seed ${seed}`).toEqual(recordsOf(account));
  // A fresh payment must still go through after all that, here by a route that takes no saved
  // card.
  const { record } = life.propose();
  await during(pay(record, { route: 'merchant_account', paymentMethodId: null }, consentTo(record)));
  expect(getState().payments[0], `seed ${seed}`).toMatchObject({ id: record.id, status: 'authorized' });
  await signOutAndIn();
  await during(signOut());
  // Ten minutes pass, so that timers due by then fire before the next seed's world takes over the
  // clock.
  await clock.advance(600_000);
}

test('nobody pays twice, nothing shows as paid that isn’t, and no key outlives its sign-in', async () => {
  // One after another, because the runs share the app's store, the consents and the replaced
  // globals.
  for (const seed of SEEDS) await liveThrough(seed);
});
