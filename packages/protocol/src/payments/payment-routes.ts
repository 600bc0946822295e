import { z } from 'zod';

/** The ways to pay a merchant, in the order that is tried unless the user prefers another. */
export const DEFAULT_ROUTE_ORDER = ['network_token', 'merchant_api', 'merchant_account'] as const;

export const RouteOrder = z
  .array(z.enum(DEFAULT_ROUTE_ORDER))
  .length(DEFAULT_ROUTE_ORDER.length)
  .refine((order) => new Set(order).size === order.length, 'each route exactly once');
export type RouteOrder = z.infer<typeof RouteOrder>;
