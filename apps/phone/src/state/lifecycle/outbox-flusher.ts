// Delivers waiting messages in the background: at start, when the network, the user or their instance is back, and every
// few seconds while some wait.

import { every } from '@ruvo/client/clock';
import { clock } from '#/platform/clock';
import { inForeground, onForegroundChange } from '#/platform/foreground';
import { accountSignal } from '#/state/account/account-signal';
import { subscribe } from '#/state/account/account-store';
import { isOnline, subscribeOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { postUnheard } from '#/state/outbox/client-delivery';
import { outbox } from '#/state/outbox/outbox';
import { flushOutbox } from '#/state/outbox/outbox-delivery';
import { deliveryFor } from './account-delivery';

const RETRY_MS = 4000;

/** The account whose messages are being delivered. */
let flushing: AbortSignal | null = null;

/** Gives how many messages were delivered; none while an earlier call is still at it. Never fails. */
export async function flushNow(): Promise<number> {
  const account = accountSignal();
  if (account.aborted || flushing === account) return 0;
  flushing = account;
  const { post, ...delivery } = deliveryFor(account);
  try {
    return await flushOutbox({ ...delivery, chat: postUnheard(post, account) });
  } catch {
    return 0;
  } finally {
    if (flushing === account) flushing = null;
  }
}

export function startOutboxFlusher(): () => void {
  const wake = async () => {
    await outbox.wake();
    await flushNow();
  };
  void flushNow();
  const ends = [
    subscribeOnline(() => isOnline() && void wake()),
    onForegroundChange((foreground) => foreground && void wake()),
    subscribe(({ instance }, before) => {
      if (instance === before.instance || instance?.status !== 'running') return;
      ostrel.clearInstanceHold();
      void wake();
    }),
    every(clock, RETRY_MS, () => outbox.all().length > 0 && inForeground() && void flushNow()),
  ];
  return () => {
    for (const end of ends) end();
  };
}
