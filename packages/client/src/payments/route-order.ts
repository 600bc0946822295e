// The order in which the user prefers the ways to pay.

import {
  DEFAULT_ROUTE_ORDER,
  type RouteKind,
  RouteKindSchema,
  RouteOrder,
} from '@ruvo/protocol/payments/payment-routes';
import { listOf } from '@ruvo/protocol/values/json-record';

/** The stored order without what this version doesn't know, or the default when it isn't whole. */
export function routeOrderOf(stored: unknown): RouteOrder {
  const kinds = listOf(stored).filter((kind) => RouteKindSchema.safeParse(kind).success);
  return RouteOrder.safeParse(kinds).data ?? [...DEFAULT_ROUTE_ORDER];
}

/** Trades places with the neighbour before (-1) or after (+1) it, if there is one. */
export function moveRoute(order: readonly RouteKind[], kind: RouteKind, step: -1 | 1): RouteOrder {
  const moved = [...order];
  const from = moved.indexOf(kind);
  const neighbour = moved[from + step];
  if (from === -1 || neighbour === undefined) return moved;
  moved[from] = neighbour;
  moved[from + step] = kind;
  return moved;
}
