import { recordOf } from '@ruvo/protocol/values/json-record';
import { findAddress as findOnPhone } from '#/platform/location';
import type { Point } from '#/platform/phone-data';
import { cacheStore } from '#/state/storage/local-stores';
import { askPhone } from './find-phone';
import { placesSignal } from './places-store';

const KEY = 'morvane.places.geocache.v1';
const KNOWN_MAX = 200;

/** Where an address is. What was found once, and what wasn't, is known from then on. */
export async function findAddress(address: string): Promise<Point | null> {
  const signal = placesSignal();
  const known = new Map(Object.entries(recordOf(await cacheStore.get(KEY))));
  if (known.has(address)) return known.get(address) as Point | null;
  try {
    const point = await askPhone(() => findOnPhone(address));
    if (signal.aborted) return null;
    const [oldest = ''] = known.keys();
    if (known.size > KNOWN_MAX) known.delete(oldest);
    await cacheStore.set(KEY, Object.fromEntries(known.set(address, point)));
    return point;
  } catch {
    // Perhaps there is no signal. The next time it is asked for again.
    return null;
  }
}
