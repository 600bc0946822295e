// The two ways into a store: the platform's own page, or a token of the store's own app.

import { connectFailure, hasConnected } from '@ruvo/client/stores/store-views';
import type { ShopifyStore } from '@ruvo/protocol/stores/store-records';
import { isSafePage } from '#/features/connections/open-link';
import { visitSignInPage } from '#/features/shared/visit-sign-in-page';
import { findStore, stores } from '#/features/stores/stores-state';
import { tr } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { cannotTell, sure, type Tell } from '#/state/connection/sure';

const NOT_YET =
  "The store isn't connected yet. If you finished approving in Shopify, tap Connect again to check; otherwise nothing was changed.";

/** What went wrong, in a sentence for people. */
export class ConnectError extends Error {
  override name = 'Error';
  constructor(
    message: string,
    readonly useToken = false,
  ) {
    super(tr(message));
  }
}

/** Who only looks back at the app can still finish on the platform's page. */
export class LeftUnfinished extends ConnectError {}

export const isConnected = (store: ShopifyStore, shop: string | null) =>
  store.shop === shop && store.state === 'connected';

/** Leads to the platform's page, and waits until that is left, whatever was done there. */
export async function connectAtShopify(shop: string): Promise<ShopifyStore> {
  const { url } = await told(() => ostrel.shopify.connectStart(shop));
  if (!isSafePage(url)) throw new ConnectError("The service's sign-in page isn't safe to open.");
  await visitSignInPage(url, 'shopify');
  await stores.reload();
  const { rows, failure } = stores.get();
  const store = [...rows.values()].find((known) => isConnected(known, shop));
  if (store) return store;
  throw new LeftUnfinished(failure ?? NOT_YET);
}

export const connectByToken = (shop: string, token: string, tell: Tell): Promise<ShopifyStore> =>
  told(async () => {
    const before = await findStore((store) => store.shop === shop);
    const isIt = (store: ShopifyStore) => store.shop === shop && hasConnected(before, store);
    // What looked connected before anything was sent proves nothing.
    const look = before && isIt(before) ? cannotTell : () => findStore(isIt);
    return stores.hearFrom(() => sure(() => ostrel.shopify.connectToken(shop, token), look, { tell }));
  });

async function told<T>(ask: () => Promise<T>): Promise<T> {
  try {
    return await ask();
  } catch (error) {
    const known = connectFailure(error);
    throw known ? new ConnectError(known.text, known.useToken) : error;
  }
}
