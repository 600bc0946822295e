// The assistant's calls to the tools of the account's phones, over the realtime socket.

import { randomUUID } from 'node:crypto';
import { setTimeout } from 'node:timers/promises';
import { isRecord, listOf, recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { z } from 'zod';
import { ownState } from './own-state';
import type { Account, AccountSocket } from './world';

export const PhoneCall = z.object({
  tool: z.string(),
  args: z.record(z.string(), z.unknown()).default({}),
  /** How long the tool may run, in seconds. */
  limit: z.number().optional(),
});

export interface PhoneAnswer {
  ok: boolean;
  result?: unknown;
  error?: string;
  /** No phone has the tool. */
  isMissing?: boolean;
}

/** The phone's owner has a minute to agree, and the tool then half a one to run. */
const PATIENCE_MS = 95_000;

const toolsOf = ownState((_socket: AccountSocket) => new Set<unknown>());
const waitingFor = ownState((_account: Account) => new Map<string, (answer: PhoneAnswer) => void>());

/** Takes what a phone says about its tools. */
export function hearPhone(
  account: Account,
  socket: AccountSocket,
  { method, params }: Record<string, unknown>,
) {
  const given = recordOf(params);
  if (method === 'node.register') {
    for (const tool of listOf(given.caps)) toolsOf(socket).add(tool);
  } else if (method === 'tool.result' && isRecord(params)) {
    waitingFor(account).get(textOf(given.call_id))?.(params as unknown as PhoneAnswer);
  }
}

export async function callPhone(account: Account, call: z.input<typeof PhoneCall>): Promise<PhoneAnswer> {
  const { tool, args, limit } = PhoneCall.parse(call);
  const socket = [...account.sockets].find((one) => toolsOf(one).has(tool));
  if (!socket) return { ok: false, error: 'No phone is connected.', isMissing: true };
  const call_id = `call_${randomUUID()}`;
  const params = { call_id, tool, args, timeout_s: limit };
  socket.send({ ch: 'hands', kind: 'rpc', body: { jsonrpc: '2.0', method: 'tool.invoke', params } });
  return Promise.race([
    new Promise<PhoneAnswer>((resolve) => waitingFor(account).set(call_id, resolve)),
    setTimeout(PATIENCE_MS, { ok: false, error: 'The phone didn’t answer.' }, { ref: false }),
  ]);
}
