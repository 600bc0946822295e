/*
 * Runs the store against a fake server whose answers take ten milliseconds on a hand-driven clock.
 * Tests change the server's lists or take it down, advance the clock and then look at the
 * published state. Together they cover the order in which the lists show, shared loads, presence
 * against loaded data, local removal and the change of user.
 */
import { expect, test } from 'vitest';
import type { DeviceRow } from '../account/account-types';
import { ManualClock } from '../testing/manual-clock';
import type { Computer } from './computer';
import { DeviceStore } from './device-store';

const node = (id: string, online = true): Computer => ({ id, name: id, os: 'macOS', online });
const row = (id: string, more?: Partial<DeviceRow>): DeviceRow => ({
  id,
  name: id,
  platform: 'node',
  ...more,
});

function home(userId = 'robin') {
  const clock = new ManualClock();
  const server = { nodes: [node('mac')], devices: [row('mac'), row('pc')], isDown: false, loads: 0, ms: 10 };
  // The outage and the lists are looked at after the delay, so a change made while a request is
  // under way still affects its answer.
  const answer = async <T>(what: () => T) => {
    await new Promise<void>((done) => clock.after(server.ms, done));
    if (server.isDown) throw new Error('down');
    return what();
  };
  const store = new DeviceStore(
    {
      nodes: () => answer(() => server.nodes),
      devices: () => {
        // Counted when the list is asked for, not when it arrives, which makes `loads` the number
        // of rounds started.
        server.loads++;
        return answer(() => server.devices);
      },
    },
    { clock, userId },
  );
  const online = () => store.getState().computers?.map(({ id, online }) => `${id} ${online}`);
  // The refresh can't be awaited before the clock moves, as it settles through the clock. A
  // hundred milliseconds leave room for several rounds of ten.
  const load = async () => {
    void store.refresh();
    await clock.advance(100);
  };
  return { clock, server, store, online, load };
}

test('the device list shows before the nodes, and stays when the server is down', async () => {
  const { clock, server, store, online, load } = home();
  store.setInstanceRunning(false);
  await load();
  expect([store.getState().source, online()]).toEqual(['paired', ['mac false', 'pc false']]);
  // Starts a load by itself, so advancing the clock is enough.
  store.setInstanceRunning(true);
  await clock.advance(100);
  expect([store.getState().source, online()]).toEqual(['live', ['mac true', 'pc false']]);
  server.isDown = true;
  await load();
  expect(store.getState()).toMatchObject({
    source: 'live',
    error: Error('down'),
    devicesError: Error('down'),
  });
  expect(online()).toEqual(['mac true', 'pc false']);
});

test('whoever asks during a load shares one more', async () => {
  const { clock, server, store } = home();
  const loads = [store.refresh(), store.refresh(), store.refresh()];
  // The first call starts a load and the two others get its promise. Both ask for another round,
  // but that is one flag, hence two loads and not three.
  expect(new Set(loads).size).toBe(1);
  await clock.advance(100);
  expect(server.loads).toBe(2);
});

test('the newest word on a computer wins', async () => {
  const { clock, server, store, online, load } = home();
  await load();
  const at = clock.now();
  store.applyPresence({ deviceId: 'mac', online: false, at });
  // Given in seconds and five seconds older than the word before, so it must not bring the
  // computer back online.
  store.applyPresence({ deviceId: 'mac', online: true, at: at / 1000 - 5 });
  expect(online()).toEqual(['mac false', 'pc false']);
  await clock.advance(5000);
  // A listed computer that goes offline needs no reload, even after five seconds.
  expect(server.loads).toBe(1);
  store.applyPresence({ deviceId: 'new', online: false });
  // The unlisted device and the one coming online each ask for a reload, and share one timer of
  // 1200 ms.
  store.applyPresence({ deviceId: 'pc', online: true });
  await clock.advance(1300);
  expect(server.loads).toBe(2);
  // The nodes were asked for after the computer had gone.
  expect(online()).toEqual(['mac true', 'pc false']);
  expect([store.online('new'), store.online('nobody'), store.lastSeen('nobody')]).toEqual([
    false,
    undefined,
    null,
  ]);
  expect(store.lastSeen('mac')).toBe(at);
});

test('a removed computer stays hidden until the server knows', async () => {
  const { server, store, online, load } = home();
  await load();
  store.remove('pc');
  await load();
  expect(online()).toEqual(['mac true']);
  // A revoked row counts as the server knowing. That lifts the local mark, so a later row without
  // `revokedAt` shows again.
  server.devices = [row('mac'), row('pc', { revokedAt: '2030-01-01' })];
  await load();
  server.devices = [row('mac'), row('pc')];
  await load();
  expect(online()).toEqual(['mac true', 'pc false']);
});

test('answers for one person never reach the next', async () => {
  const { clock, store } = home();
  void store.refresh();
  store.setUser('kim');
  await clock.advance(100);
  // Version 1 is the change of user itself; a late answer that got through would have raised it.
  expect(store.getState()).toMatchObject({ userId: 'kim', computers: null, devices: null, version: 1 });
});
