/*
 * Drives `startNetWatch` with a fake clock, network reports and a server whose health check
 * answers with `status`. The online flag and the network are shared by the tests, so each test
 * starts its own watch and `afterEach` puts the rest back.
 */
import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { afterEach, expect, test, vi } from 'vitest';
import { liveOn, reportNetwork, setForeground } from '#/state/testing/phone';
import { isOnline, markOffline, markOnline, startNetWatch, subscribeOnline } from './online';
import { setEndpoints } from './server-choice';

let status = 200;
const network = new UnluckyNetwork(1, false, () => new Response(null, { status }));
liveOn(network);
const asked = vi.spyOn(network, 'http');

let stop = () => {};
afterEach(() => {
  // The watch ends first, so that the resets below don't set off another check.
  stop();
  status = 200;
  reportNetwork({});
  setForeground(true);
  setEndpoints('https://api.test', 'https://edge.test');
  asked.mockClear();
  markOnline();
});

test('while online nothing is asked; once offline, only an answer brings it back', async () => {
  stop = startNetWatch();
  await network.clock.advance(60_000);
  expect(asked).not.toHaveBeenCalled();

  const changed = vi.fn();
  subscribeOnline(changed);
  status = 503;
  markOffline();
  markOffline();
  expect(changed).toHaveBeenCalledOnce();
  // Checks run every 5 seconds while offline, so 11 seconds hold two of them. A 503 is an answer,
  // but from 500 up it doesn't count.
  await network.clock.advance(11_000);
  expect([isOnline(), asked.mock.calls.length]).toEqual([false, 2]);

  setForeground(false);
  status = 404;
  await network.clock.advance(60_000);
  expect(isOnline()).toBe(false);
  setForeground(true);
  await network.clock.advance(1000);
  expect(isOnline()).toBe(true);
});

test('without a network the app is offline at once, unless its server is near and answers', async () => {
  stop = startNetWatch();
  reportNetwork({ connected: false });
  // No time has to pass here: a report that comes with its state is judged without waiting, and a
  // server that isn't nearby isn't probed.
  expect(isOnline()).toBe(false);
  reportNetwork({ connected: true });
  await network.clock.advance(1000);
  expect(isOnline()).toBe(true);

  setEndpoints('http://192.168.1.20:8080', 'http://192.168.1.20:8080');
  reportNetwork({ connected: true, reachable: false });
  await network.clock.advance(1000);
  expect(isOnline()).toBe(true);
  status = 500;
  reportNetwork({ connected: false });
  await network.clock.advance(1000);
  expect(isOnline()).toBe(false);
});

test('an answer from before the network went doesn’t count', async () => {
  stop = startNetWatch();
  markOffline();
  reportNetwork({ connected: true });
  // This starts a newer check, so the probe begun by the report before it finds that it is no
  // longer the latest and leaves the flag alone.
  reportNetwork({ connected: false });
  await network.clock.advance(1000);
  expect(isOnline()).toBe(false);
});
