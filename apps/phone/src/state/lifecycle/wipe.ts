// Deletes what the phone keeps of an account. The phone's own preferences and its device key stay.

import { clock } from '#/platform/clock';
import { deletePhotos } from '#/platform/kept-photos';
import { clearNotifications } from '#/platform/notifications';
import { ostrel } from '#/state/connection/ostrel';
import { enrolled } from '#/state/registries';
import { DEVICE_PREF_KEYS } from '#/state/storage/device-keys';
import { cacheStore } from '#/state/storage/local-stores';
import { clearTrustData } from '#/state/storage/trust-stores';

type Step = () => unknown;

/** A step that hangs must not keep anybody from signing in again. */
const STEP_LIMIT_MS = 10_000;

/** What the user wrote and did, and the note of whose it is. */
const WRITTEN = /^ostrel\.(?:cards|deeds|drafts|outbox|owner|skills|steers|trustlog)\./;

/** Returns the names of the steps that failed. Never fails itself. */
export async function wipeAllLocalData(mayWrittenStay: () => Promise<boolean>): Promise<string[]> {
  const failed = await runWipe([['session', () => ostrel.clear()]]);
  // Another tab has signed in meanwhile: what is stored belongs to its account.
  if (ostrel.replaced) return failed;
  return [...failed, ...(await wipeStoredData(await mayWrittenStay()))].sort();
}

/** Everything but the sign-in itself, and but what the user wrote when that is to stay. */
export async function wipeStoredData(writtenStays = false): Promise<string[]> {
  const features = [...enrolled.signOuts].map((step): [string, Step] => [step.name, step]);
  const failed = await runWipe([
    ...features,
    ['notifications', clearNotifications],
    ...(writtenStays ? [] : WRITTEN_STEPS),
  ]);
  const stays = (key: string) => DEVICE_PREF_KEYS.includes(key) || (writtenStays && WRITTEN.test(key));
  // Last, because the other steps may still have been writing.
  const clearStorage = async () => {
    await cacheStore.clearExcept(stays);
    // A document that could not be removed at first may have been read and written again since.
    if (failed.includes('trust')) await clearTrustData();
  };
  return [...failed, ...(await runWipe([['storage', clearStorage]]))];
}

const WRITTEN_STEPS: [string, Step][] = [
  ['trust', clearTrustData],
  ['photos', deletePhotos],
];

/** Runs the steps all at once. Returns the names of those that failed. */
export async function runWipe(steps: [name: string, step: Step][]): Promise<string[]> {
  const ends = await Promise.all(steps.map(([, step]) => bestEffort(async () => step(), STEP_LIMIT_MS)));
  return steps
    .filter((_, index) => ends[index] !== 'ok')
    .map(([name]) => name)
    .sort();
}

/** Waits for the work, but no longer than the limit. Never fails. */
export function bestEffort(
  run: () => Promise<unknown>,
  limitMs: number,
): Promise<'ok' | 'failed' | 'timeout'> {
  return new Promise((resolve) => {
    const cancel = clock.after(limitMs, () => resolve('timeout'));
    run()
      .then(
        () => resolve('ok'),
        () => resolve('failed'),
      )
      .finally(cancel);
  });
}
