// What people do to the devices of their account. Each fails with an error that `failureText` puts into words.

import type { DeviceRow } from '@ruvo/client/account/account-types';
import { ostrel } from '#/state/connection/ostrel';
import { sure, type Tell } from '#/state/connection/sure';
import { refreshComputers, refreshDevices } from './account-loads';

const find = async (id: string): Promise<DeviceRow | undefined> =>
  (await ostrel.devices()).find((device) => device.id === id);

function reload() {
  void refreshComputers();
  void refreshDevices();
}

export async function renameDevice(id: string, name: string): Promise<DeviceRow> {
  const look = async () => {
    const device = await find(id);
    return device?.name === name ? device : undefined;
  };
  const renamed = await sure(() => ostrel.renameDevice(id, name), look, { again: true });
  reload();
  return renamed;
}

/** It is signed out, and a computer stops at once. That is sent until it has arrived: `tell` hears while nobody knows. */
export async function removeDevice(id: string, tell: Tell): Promise<void> {
  const look = async () => ((await find(id)) ? undefined : true);
  try {
    await sure<unknown>(() => ostrel.revokeDevice(id), look, { again: true, tell });
  } finally {
    reload();
  }
}
