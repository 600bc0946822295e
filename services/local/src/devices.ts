// The devices of an account, its paired computers included.

import { randomBytes, randomUUID } from 'node:crypto';
import { EDGE_CLOSE } from '@ruvo/protocol/server/edge-close';
import { z } from 'zod';
import type { App, Call } from './app';
import { readBody } from './read-body';
import { notFound } from './refusal';
import type { Account, Device, World } from './world';

/** A device that has a place in the account without having signed in here. */
export function addDevice(account: Account, info: Pick<Device, 'name' | 'platform' | 'os'>): Device {
  const now = new Date().toISOString();
  // 32 random bytes give 43 characters. A key of its own keeps this device apart from the others,
  // since signing in recognises a device by its public key.
  const publicKey = randomBytes(32).toString('base64url');
  const device = { ...info, id: randomUUID(), publicKey, createdAt: now, lastSeenAt: now };
  account.devices.push(device);
  return device;
}

export function devices(app: App, world: World) {
  app.get('/v1/devices', (c) => {
    const all = c.req.query('include') === 'revoked';
    // Revoked devices stay in the account's list and are only filtered out here, unless the query
    // asks for them.
    const listed = c.var.account.devices.filter(({ revokedAt }) => all || !revokedAt);
    // Compares objects, not ids, so the call's device has to be the very object in the account's
    // list.
    return c.json(listed.map((device) => ({ ...device, current: device === c.var.device })));
  });

  app.patch('/v1/devices/:id', async (c) => {
    // Trimming comes before the length checks, so a name of blanks only is refused.
    const { name } = await readBody(c, z.object({ name: z.string().trim().min(1).max(80) }));
    return c.json(Object.assign(deviceIn(c), { name }));
  });

  app.delete('/v1/devices/:id', (c) => {
    const device = deviceIn(c);
    // Marked, not removed: when the same public key signs in again, the entry is found, keeps its
    // id and loses this mark.
    device.revokedAt = new Date().toISOString();
    world.signIns.close(device);
    c.var.account.disconnect(EDGE_CLOSE.revoked, device);
    return c.body(null, 204);
  });

  app.post('/v1/devices/:id/push-token', async (c) => {
    // Called for its refusal alone: an unknown id ends in a 404 before the body is read.
    deviceIn(c);
    const provider = z.enum(['fcm', 'apns', 'web']);
    const record = z.object({
      token: z.string().min(1),
      provider,
      localEventReminders: z.boolean().optional(),
    });
    // The body is checked, but nothing of it is kept.
    await readBody(c, record);
    return c.body(null, 204);
  });

  app.delete('/v1/devices/:id/push-token', (c) => {
    deviceIn(c);
    return c.body(null, 204);
  });
}

function deviceIn(c: Call): Device {
  const device = c.var.account.devices.find(({ id }) => id === c.req.param('id'));
  if (!device) throw notFound('device');
  return device;
}
