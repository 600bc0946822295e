// Computers and browsers that show a code and wait to be taken into an account.

import type { PairInfo } from '@ruvo/client/computers/pair-facts';
import { z } from 'zod';
import type { App } from './app';
import { connectComputer } from './computers';
import { ownState } from './own-state';
import { readBody } from './read-body';
import { notFound, Refusal } from './refusal';
import type { World } from './world';

/** One that waits, and one that somebody was quicker with. */
export const PAIR_CODES = { good: 'ABCD-2345', used: 'WXYZ-6789' };

interface Waiting extends PairInfo {
  isUsed?: boolean;
}

const requester = { ip: '203.0.113.7', agent: 'ruvo-app/2.3.0' };

/**
 * One map for each world, shared by the three routes. Approving marks an entry and keeps it, so a
 * second try gets a conflict; denying removes it, so the code is then unknown.
 */
const waitingIn = ownState(
  (_world: World) =>
    new Map<string, Waiting>([
      [PAIR_CODES.good, { name: 'Attic', os: 'Windows 10.0.22631', platform: 'node', requester }],
      [PAIR_CODES.used, { name: 'Library', os: 'Linux 6.1', platform: 'node', requester, isUsed: true }],
    ]),
);

const Code = z.object({ code: z.string() });

export function pairing(app: App, world: World) {
  const find = (code: string | undefined) => {
    const waiting = waitingIn(world).get(code ?? '');
    if (!waiting) throw notFound('code');
    return waiting;
  };

  app.get('/v1/nodes/pair/info', (c) => {
    // The mark is dropped from the answer, so a used code still shows its computer here and is
    // refused only on approval.
    const { isUsed: _, ...info } = find(c.req.query('code'));
    return c.json(info);
  });

  app.post('/v1/nodes/pair/approve', async (c) => {
    const waiting = find((await readBody(c, Code)).code);
    if (waiting.isUsed) throw new Refusal(409, 'conflict', 'This code was already used.');
    // Set with no await since the check above, so of two approvals at the same time just one
    // connects the computer.
    waiting.isUsed = true;
    const { id, name } = connectComputer(c.var.account, waiting.name, { os: waiting.os ?? undefined });
    return c.json({ name, deviceId: id });
  });

  app.post('/v1/nodes/pair/deny', async (c) => {
    // Denying an unknown code also answers 204, which makes repeating it harmless.
    waitingIn(world).delete((await readBody(c, Code)).code);
    return c.body(null, 204);
  });
}
