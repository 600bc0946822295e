import { SHOPIFY_LISTS } from '@ruvo/client/stores/store-state';
import { onAccountEvent, onFirstLoad, onSignOut } from '#/state/registries';
import { forgetStores, refreshShopifyApprovals, refreshStores, tellOf } from './stores-state';

export function enrolStores() {
  onFirstLoad(() => Promise.all([refreshStores(), refreshShopifyApprovals()]));
  onAccountEvent(SHOPIFY_LISTS.keys(), (body, kind) => tellOf(kind, body));
  onSignOut(forgetStores);
}
