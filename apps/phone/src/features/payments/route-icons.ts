/*
 * Gives each payment route its icon; a route kind without one fails type checking.
 */
import type { RouteKind } from '@ruvo/protocol/payments/payment-routes';
import type { IconName } from '#/design/icons/Icon';

export const ROUTE_ICONS: Record<RouteKind, IconName> = {
  network_token: 'card-outline',
  merchant_api: 'airplane-outline',
  merchant_account: 'storefront-outline',
};
