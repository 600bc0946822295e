// The tunnel between the edge and a user's own instance. One HTTP exchange shares an `id`: "req" opens it,
// "res" and "data" answer, and "end", "err" or "cancel" closes it.

import { z } from 'zod';

const Headers = z.record(z.string(), z.string());

export const TunnelFrame = z.discriminatedUnion('t', [
  z.object({
    t: z.literal('req'),
    id: z.string(),
    method: z.string(),
    path: z.string(),
    headers: Headers,
    body: z.string().optional(),
  }),
  z.object({ t: z.literal('res'), id: z.string(), status: z.int(), headers: Headers }),
  z.object({ t: z.literal('data'), id: z.string(), b64: z.string() }),
  z.object({ t: z.literal('end'), id: z.string() }),
  z.object({ t: z.literal('err'), id: z.string(), message: z.string() }),
  z.object({ t: z.literal('cancel'), id: z.string() }),
  z.object({
    t: z.literal('hands'),
    to: z.string().optional(),
    from: z.string().optional(),
    frame: z.unknown(),
  }),
  z.object({ t: z.literal('ping') }),
  z.object({ t: z.literal('pong') }),
  z.object({ t: z.literal('refresh'), what: z.enum(['work', 'settings']) }),
  z.object({ t: z.literal('event'), kind: z.string().min(1).max(60), body: z.unknown() }),
]);
export type TunnelFrame = z.infer<typeof TunnelFrame>;

/** The kinds that travel in "event" frames. */
export const TUNNEL_EVENT_KINDS = ['swarm.event'] as const;
