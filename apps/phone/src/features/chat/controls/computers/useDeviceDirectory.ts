import type { DeviceRow } from '@ruvo/client/account/account-types';
import { useEffect } from 'react';
import { getState, useStore } from '#/state/account/account-store';
import { refreshDevices } from '#/state/lifecycle/account-loads';

/** The account's devices, the removed ones included. They are asked for when one of these ids isn't among them. */
export function useDeviceDirectory(ids: string[]): DeviceRow[] | null {
  const wanted = [...new Set(ids)].sort().join(' ');
  useEffect(() => {
    const known = new Set(getState().devices?.map(({ id }) => id));
    const missing = wanted.split(' ').filter((id) => id && !known.has(id));
    if (missing.length > 0) void refreshDevices();
  }, [wanted]);
  return useStore(({ devices }) => devices);
}
