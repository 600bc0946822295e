// A member's answer to what a teammate or the assistant asks.

import { z } from 'zod';

/** How long an approval stays open, unless the organization says otherwise. */
export const APPROVAL_TTL_HOURS = 24;

export const DecideBody = z.object({
  approve: z.boolean(),
  note: z.string().max(1000).optional(),
  proof: z
    .discriminatedUnion('kind', [
      z.object({ kind: z.literal('passkey'), response: z.record(z.string(), z.unknown()) }),
      z.object({ kind: z.literal('device'), sig: z.string().min(10).max(200), ts: z.int() }),
    ])
    .optional(),
});
export type DecideBody = z.infer<typeof DecideBody>;

/** What the phone signs to approve, with the time in whole seconds. A denial is never signed. */
export const approvalProofString = (approvalId: string, userId: string, ts: number) =>
  `approval:v1:${approvalId}:${userId}:approve:${ts}`;
