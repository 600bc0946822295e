// Saved cards. Their processor is simulated: nobody types a number, and each card does what its name says.

import { randomUUID } from 'node:crypto';
import type { CardSetup } from '@ruvo/client/account/account-types';
import type { PaymentMethod } from '@ruvo/protocol/payments/payment';
import { z } from 'zod';
import type { App, Call } from './app';
import { ownState } from './own-state';
import { readBody } from './read-body';
import { notFound } from './refusal';
import type { Account } from './world';

const LAST_DIGITS = { visa: '4242', visa_3ds: '3184', declined: '0002' };
/**
 * The schema and its type share one name: the value checks request bodies, the type serves the
 * signatures.
 */
const TestCard = z.enum(['visa', 'visa_3ds', 'declined']);
type TestCard = z.infer<typeof TestCard>;

export interface SavedCard {
  readonly id: string;
  readonly kind: TestCard;
}

/**
 * Cards stay in the order in which they were added, which decides the next default when the
 * present one is deleted.
 */
const walletOf = ownState((_account: Account) => ({
  cards: [] as SavedCard[],
  defaultId: '',
  /** Cards that are being added. */
  setups: new Set<string>(),
}));

/**
 * Sync passes its own id, derived from the setup, so that it can find the card again; other
 * callers may leave it to chance.
 */
export function saveCard(account: Account, kind: TestCard, id = `pm_${randomUUID()}`): SavedCard {
  const wallet = walletOf(account);
  const card = { id, kind };
  wallet.cards.push(card);
  // The first card becomes the default, and later ones leave that choice alone.
  wallet.defaultId ||= id;
  account.announce('payment_method', { id });
  return card;
}

export const cardOf = (account: Account, id: string | null): SavedCard | undefined =>
  walletOf(account).cards.find((card) => card.id === id);

/**
 * Built anew at each reading, so isDefault follows the wallet and the expiry stays three years
 * ahead: 2033 when read in 2030.
 */
export const cardRecord = (account: Account, { id, kind }: SavedCard): PaymentMethod => ({
  id,
  brand: 'visa',
  last4: LAST_DIGITS[kind],
  wallet: null,
  isDefault: walletOf(account).defaultId === id,
  expMonth: 3,
  expYear: new Date().getFullYear() + 3,
});

const cardRecords = (account: Account) => walletOf(account).cards.map((card) => cardRecord(account, card));

export function paymentCards(app: App) {
  app.get('/v1/payment-methods', (c) => c.json(cardRecords(c.var.account)));

  app.post('/v1/payment-methods/setup', async (c) => {
    await readBody(c, z.object({ surface: z.enum(['mobile', 'web']), usage: z.string().optional() }));
    const { account } = c.var;
    const setupIntentId = `seti_${randomUUID()}`;
    // Sync accepts only ids noted here, in the same account's wallet.
    walletOf(account).setups.add(setupIntentId);
    const setup: CardSetup = {
      customerId: `cus_${account.id}`,
      ephemeralKey: null,
      clientSecret: `${setupIntentId}_secret`,
      setupIntentId,
    };
    return c.json(setup);
  });

  app.post('/v1/payment-methods/sync', async (c) => {
    const { account } = c.var;
    const record = z.object({ setupIntentId: z.string(), fakeCard: TestCard.default('visa') });
    const { setupIntentId, fakeCard } = await readBody(c, record);
    // The id is not taken out of the set afterwards, or a repeated request would end here with a
    // 404.
    if (!walletOf(account).setups.has(setupIntentId)) throw notFound('card setup');
    // Whoever asks again, because an answer got lost, gets the same card.
    const id = setupIntentId.replace('seti', 'pm');
    // The setup 'seti_abc' gives the card 'pm_abc'. A repeat finds that card and returns it with
    // its first kind, even if it names another fakeCard.
    return c.json(cardRecord(account, cardOf(account, id) ?? saveCard(account, fakeCard, id)));
  });

  app.post('/v1/payment-methods/:id/default', (c) => {
    const { account } = c.var;
    const { id } = cardIn(c);
    walletOf(account).defaultId = id;
    account.announce('payment_method', { id });
    // Answers with the whole list, because changing the default alters isDefault on two cards.
    return c.json(cardRecords(account));
  });

  app.delete('/v1/payment-methods/:id', (c) => {
    const { account } = c.var;
    const wallet = walletOf(account);
    const { id } = cardIn(c);
    wallet.cards = wallet.cards.filter((card) => card.id !== id);
    // Runs after the filter, so the first entry is the oldest card that remains.
    if (wallet.defaultId === id) wallet.defaultId = wallet.cards[0]?.id ?? '';
    account.announce('payment_method', { id });
    return c.body(null, 204);
  });
}

/**
 * Looks in the caller's own wallet, so the id of another account's card is simply not found.
 */
function cardIn(c: Call): SavedCard {
  const card = cardOf(c.var.account, c.req.param('id') ?? null);
  if (!card) throw notFound('card');
  return card;
}
