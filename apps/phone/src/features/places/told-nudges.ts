import { recordOf } from '@ruvo/protocol/values/json-record';
import { cacheStore } from '#/state/storage/local-stores';

const KEY = 'morvane.places.nudged.v1';

/** By the key of each nudge that was planned: when its time came, or comes. */
type Told = ReadonlyMap<string, number>;

/** Nobody is told twice to leave for the same event. Keeps those whose time has come while the event lies ahead. */
export async function toldNudges(now: number): Promise<Told> {
  const stored = Object.entries(recordOf(await cacheStore.get(KEY))) as [string, number][];
  const isAhead = (key: string) => Number(key.slice(key.lastIndexOf('@') + 1)) > now;
  return new Map(stored.filter(([key, at]) => at <= now && isAhead(key)));
}

export const keepTold = (told: Told, planned: readonly { key: string; fireAt: number }[]): Promise<void> =>
  cacheStore.set(
    KEY,
    Object.fromEntries([...told, ...planned.map(({ key, fireAt }): [string, number] => [key, fireAt])]),
  );
