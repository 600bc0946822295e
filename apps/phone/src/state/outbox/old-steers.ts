// What earlier versions of the app kept apart for each chat: messages that were written while a run went on.

import { restoreSteers } from '@ruvo/client/transcript/steer-queue';
import { parseJson } from '@ruvo/protocol/values/json-record';
import { keyValueStore } from '#/platform/key-value-store';
import { accountSignal } from '#/state/account/account-signal';
import { cacheStore } from '#/state/storage/local-stores';
import { outbox } from './outbox';
import { newEntry } from './outbox-rules';

const PREFIX = 'ostrel.steers.';

/** They wait with all others now. Under the ids that they have, none is sent twice if the app ends meanwhile. */
export async function takeUpOldSteers(): Promise<void> {
  const account = accountSignal();
  const keys = (await keyValueStore.keys()).filter((key) => key.startsWith(PREFIX));
  for (const key of keys) {
    // Not from the cache: there, what couldn't be read counts as missing, and would be removed.
    const steers = restoreSteers(parseJson((await keyValueStore.get(key)) ?? ''));
    if (account.aborted) return;
    const stored = steers.map(({ id, sessionId, text, sentAt, ...steer }) =>
      outbox.enqueue(newEntry({ id, sessionId, text, now: sentAt, steer })),
    );
    await Promise.all(stored);
    if (!account.aborted) await cacheStore.remove(key);
  }
}
