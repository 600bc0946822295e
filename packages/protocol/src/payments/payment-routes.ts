// The ways in which a merchant can be paid.

import { z } from 'zod';

/** In the order that is tried unless the user prefers another. */
export const ROUTE_KINDS = ['network_token', 'merchant_api', 'merchant_account'] as const;
export const DEFAULT_ROUTE_ORDER = ROUTE_KINDS;

export const RouteKindSchema = z.enum(ROUTE_KINDS);
export type RouteKind = z.infer<typeof RouteKindSchema>;

export const RouteOrder = z
  .array(RouteKindSchema)
  .length(ROUTE_KINDS.length)
  .refine((order) => new Set(order).size === order.length, 'each route exactly once');
export type RouteOrder = z.infer<typeof RouteOrder>;

export const ROUTE_NAMES: Record<RouteKind, { title: string; description: string }> = {
  network_token: {
    title: 'Ruvo saved card',
    description:
      'Your saved card, shared with the merchant as a one-time token limited to the approved amount.',
  },
  merchant_api: {
    title: 'Merchant API balance',
    description:
      'Paid from your own balance through a connected merchant API, like your Duffel balance for flights.',
  },
  merchant_account: {
    title: 'The merchant’s own saved card on its site',
    description:
      'Only when the merchant has no Ruvo route: after you approve, Ruvo checks out in your browser with the card the merchant has saved, and stops if the item or price differs.',
  },
};

/** One way to pay that is offered on a payment. */
export interface PaymentRoute {
  kind: RouteKind;
  /** Usable now. */
  available: boolean;
  label: string;
  detail?: string | null;
  /** As proposed. An approval signs all of it, also what this app doesn't know. */
  params: RouteParams;
}

export interface RouteParams {
  /** Of "merchant_account". */
  account?: string;
  /** Of "merchant_api", for a flight. */
  offer?: { slices?: FlightSlice[] };
  passengers?: { givenName: string; familyName: string }[];
  [name: string]: unknown;
}

export interface FlightSlice {
  origin: string;
  destination: string;
  segments?: { destination: string; carrier?: string; flightNumber?: string; departingAt?: string }[];
}

/** Those that the order doesn't name come last. */
export function orderRoutes(
  routes: readonly PaymentRoute[],
  order: readonly RouteKind[] = DEFAULT_ROUTE_ORDER,
): PaymentRoute[] {
  const place = ({ kind }: PaymentRoute) => (order.includes(kind) ? order.indexOf(kind) : 99);
  return [...routes].sort((a, b) => place(a) - place(b));
}

export interface RouteChoice {
  /** In the user's order; an absent list is an empty one. */
  routes?: readonly PaymentRoute[];
  /** The kind that was chosen at the approval. */
  route?: RouteKind | null;
}

/** The chosen route, else the first that works. */
export const preferredRoute = ({ routes = [], route }: RouteChoice): PaymentRoute | null =>
  routes.find(({ kind, available }) => (route ? kind === route : available)) ?? null;
