import { settingsOf } from '../settings';
import type { Account } from '../world';

/** Does something by the clocks of a time zone. All of the process has one zone: so there must be no wait in it. */
export function inZone<T>(zone: string | null | undefined, work: () => T): T {
  const { TZ } = process.env;
  if (!zone || zone === TZ) return work();
  process.env.TZ = zone;
  try {
    return work();
  } finally {
    if (TZ === undefined) delete process.env.TZ;
    else process.env.TZ = TZ;
  }
}

/** By the clocks where the account's user is, as their app has told. */
export const inZoneOf = <T>(account: Account, work: () => T): T => inZone(settingsOf(account).timeZone, work);
