// What every way of signing in ends with: an account, this device in it, and its tokens.

import { randomUUID } from 'node:crypto';
import type { DeviceInfo } from '@ruvo/protocol/account/device';
import { z } from 'zod';
import { companyOf } from './company/company';
import { startInstance } from './instance';
import type { Account, Device, World } from './world';

export const Email = z.string().trim().toLowerCase().pipe(z.email().max(254));
export const Password = z.string().min(8).max(200);

export function createAccount(world: World, email: string, name: string): Account {
  const account = world.addAccount(email, name);
  companyOf(world).invite(email);
  void startInstance(world, account, 'provisioning');
  return account;
}

export const nameIn = (email: string) => email.slice(0, email.indexOf('@'));

/** The answer to every sign-in. A device keeps its id from one to the next. */
export function signInAs(world: World, account: Account, info: DeviceInfo, notice?: string) {
  const device = knownDevice(account, info);
  return {
    ...world.signIns.open(account, device),
    device: { id: device.id },
    user: account.user,
    ...(notice && { notice }),
  };
}

function knownDevice(account: Account, info: DeviceInfo): Device {
  const known = account.devices.find(({ publicKey }) => publicKey === info.publicKey);
  if (known) return Object.assign(known, info, { revokedAt: undefined });
  const now = new Date().toISOString();
  const device: Device = { ...info, id: randomUUID(), createdAt: now, lastSeenAt: now };
  account.devices.push(device);
  return device;
}
