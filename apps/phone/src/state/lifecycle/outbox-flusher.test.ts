/*
 * Holds a message back with a refusal on a scripted network and clock, then checks that the news
 * of a running instance delivers it ahead of its own retry time.
 */
import '#/state/testing/mock-phone';
import { refusal, reply } from '@ruvo/client/testing/scripted-fetch';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { outbox } from '#/state/outbox/outbox';
import { newEntry } from '#/state/outbox/outbox-rules';
import { liveOn } from '#/state/testing/phone';
import { startOutboxFlusher } from './outbox-flusher';
import { onFrame } from './realtime';

test('a message that waits for the instance goes out with the news that it runs', async () => {
  let status = 'provisioning';
  const answer = vi.fn((url: string) => {
    if (!url.endsWith('/chat/stream')) return reply({});
    if (status === 'running') return new Response('event: run.completed\ndata: {}\n\n');
    return refusal(429, 'instance_unavailable', { 'retry-after': '60' });
  });
  const network = new UnluckyNetwork(1, false, answer);
  liveOn(network);
  beginAccount();
  const end = startOutboxFlusher();
  void outbox.enqueue(newEntry({ id: 'm', sessionId: 'chat', text: 'Hi' }));
  await network.clock.advance(60_000);
  const [waiting] = outbox.all();
  // Shows that the delivery below is owed to the news: the next try is more than five seconds off,
  // and only two will pass.
  expect(waiting?.nextAt).toBeGreaterThan(network.clock.now() + 5000);

  status = 'running';
  // `onFrame` puts the instance into the store. The flusher, subscribed there, sees the status
  // turn to `running`, lifts the hold and wakes the outbox.
  onFrame({ ch: 'presence', kind: 'instance', body: { status } });
  await network.clock.advance(2000);
  expect(outbox.all()).toEqual([]);
  expect(ostrel.instanceHoldUntil).toBe(0);
  end();
});
