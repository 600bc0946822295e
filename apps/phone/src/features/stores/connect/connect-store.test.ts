/*
 * Checks what connectByToken makes of a token call that went through while its answer was lost to
 * a 504. Each row sets what the store list held beforehand; the mocked call then puts a connected
 * store into the list and throws. Where that store was connected already, finding it again proves
 * nothing, so the error must say that the call may have gone through.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { ShopifyStore } from '@ruvo/protocol/stores/store-records';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { stores } from '#/features/stores/stores-state';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { connectByToken } from './connect-store';

vi.mock('#/design/overlays/dialog', () => ({ notice: vi.fn() }));

beforeEach(beginAccount);
afterEach(() => {
  endAccount();
  stores.reset();
});

const store = (given: Partial<ShopifyStore> = {}) =>
  ({
    id: 's',
    shop: 'acme',
    state: 'connected',
    missingScopes: [],
    needsReconnect: false,
    ...given,
  }) as ShopifyStore;

test.each([
  ['no store', [], true],
  ['a disconnected one', [store({ state: 'disconnected' })], true],
  ['one that lacks something', [store({ missingScopes: ['write_orders'] })], true],
  ['one that was connected already', [store()], false],
])('where there was %s, the answer to a token got lost', async (_, before, isKnown) => {
  // The spy is kept in a variable so that connectToken can swap its answer midway, between the
  // look before and the look after.
  const list = vi.spyOn(ostrel.shopify, 'stores').mockResolvedValue(before);
  vi.spyOn(ostrel.shopify, 'connectToken').mockImplementation(async () => {
    list.mockResolvedValue([store()]);
    throw new OstrelApiError(504, 'http_504', 'Gateway Time-out');
  });
  const connecting = connectByToken('acme', 'token', () => {});
  if (isKnown) expect(await connecting).toMatchObject({ id: 's' });
  else await expect(connecting).rejects.toThrow('may have gone through');
});
