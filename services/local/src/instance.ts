// The cloud instance on which an account's assistant lives: it takes a while to be made and to wake.

import type { Instance } from '@ruvo/client/account/account-types';
import { z } from 'zod';
import type { App, Middleware } from './app';
import { ownState } from './own-state';
import { readBody } from './read-body';
import { Refusal } from './refusal';
import type { Account, World } from './world';

/** What an instance goes through before it runs, and how long each takes. */
const START = [
  ['provisioning', 4000],
  ['waking', 2500],
] as const;

export const instanceOf = ownState((_account: Account): Instance => ({ status: 'running' }));

export function setInstance(account: Account, { status, queue = null }: Instance) {
  const instance = Object.assign(instanceOf(account), { status, queue });
  account.send({ ch: 'presence', kind: 'instance', body: instance });
}

/** Makes a new account's instance, or wakes the one that is there. */
export async function startInstance(world: World, account: Account, from: 'provisioning' | 'waking') {
  for (const [status, ms] of START.slice(from === 'waking' ? 1 : 0)) {
    setInstance(account, { status });
    await world.pause(ms).catch(() => {});
    // The world has ended, or somebody sent the instance elsewhere, be it only into the line.
    const now = instanceOf(account);
    if (world.ended.aborted || now.status !== status || now.queue) return;
  }
  setInstance(account, { status: 'running' });
}

export function instance(app: App, world: World) {
  app.get('/v1/instance', (c) => c.json(instanceOf(c.var.account)));

  app.post('/v1/instance/wake', (c) => {
    const { account } = c.var;
    const { status } = instanceOf(account);
    if (status === 'asleep' || status === 'error') void startInstance(world, account, 'waking');
    return c.json(instanceOf(account));
  });

  app.post('/v1/instance/sleep', async (c) => {
    await readBody(c, z.object({ force: z.boolean() }));
    setInstance(c.var.account, { status: 'asleep' });
    return c.json(instanceOf(c.var.account));
  });
}

/** Everything under "/u" is answered by the instance. A request wakes it, unless it asks not to. */
export const onlyAwake =
  (world: World): Middleware =>
  async (c, next) => {
    const { account } = c.var;
    const { status, queue } = instanceOf(account);
    if (status === 'running') return next();
    if (queue) {
      throw new Refusal(429, 'instance_unavailable', 'Ruvo AI is busy right now.', { retryAfterS: 15 });
    }
    if (status !== 'asleep') throw new Refusal(503, 'instance_unavailable', 'Ruvo is still waking up.');
    if (c.req.header('x-ostrel-no-wake')) throw new Refusal(503, 'asleep', 'Ruvo is asleep.');
    void startInstance(world, account, 'waking');
    throw new Refusal(503, 'instance_asleep', 'Ruvo is asleep. Waking it now.');
  };
