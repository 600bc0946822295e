/*
 * Drives ChatTeams on a clock moved by hand, against a small service whose answers take 100 ms.
 * The tests feed it events, refreshes and loads, then compare when it read, how often it loaded
 * and what it showed. Time passes only through the clock, so the expected moments follow from the
 * delays in ChatTeams.
 */
import type { SwarmSnapshot } from '@ruvo/client/helper-teams/merge-snapshot';
import { emptySwarm, type Swarm } from '@ruvo/client/helper-teams/records';
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { beforeAll, expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { ChatTeams } from './chat-teams';

/**
 * Six or more hex digits after the prefix make an id readable; with other ids no read is ever
 * scheduled.
 */
const RUN = 'run_0123456789ab';

beforeAll(beginAccount);

function begin() {
  const clock = new ManualClock();
  const began = clock.elapsed();
  const phone = { inFront: true, online: true };
  const reads: number[] = [];
  const shown: Swarm[] = [];
  let loads = 0;
  const snapshot: SwarmSnapshot = { run: { id: RUN, status: 'running', title: 'Trip' } };
  const answer = async <T>(value: T): Promise<T> => {
    // The network is checked after the wait, so a request fails by how things stand when its
    // answer is due.
    await new Promise<void>((resolve) => void clock.after(100, resolve));
    if (!phone.online) throw new TypeError('No network');
    return value;
  };
  const service = {
    run: (id: string) => {
      reads.push(clock.elapsed() - began);
      expect(id).toBe(RUN);
      return answer(snapshot);
    },
    snapshots: () => {
      loads += 1;
      // The broken snapshot comes first: the good one is merged only if the failure before it is
      // caught.
      return answer([{ run: { id: RUN }, members: {} }, snapshot]);
    },
  };
  const host = { service, clock, now: () => clock.now(), inForeground: () => phone.inFront };
  const teams = new ChatTeams(host, 'chat', (swarm) => shown.push(swarm));
  const start = (run = RUN) => teams.hear('subagent.start', { swarm_run_id: run, member_id: 'a' });
  const latest = () => shown.at(-1) ?? emptySwarm();
  return { clock, phone, service, snapshot, reads, shown, teams, start, latest, loads: () => loads };
}

test('a new run is read once the service knows it, and again while nothing is heard of it', async () => {
  const { clock, phone, snapshot, reads, start, latest } = begin();
  start();
  start();
  await clock.advance(1300);
  expect(reads.splice(0)).toEqual([1200]);
  // Events come at 1300, 2300 and so on up to 10300 ms, so no poll finds the 4000 ms of silence it
  // needs.
  for (let second = 0; second < 10; second++) {
    start();
    await clock.advance(1000);
  }
  expect(reads).toEqual([]);
  await clock.advance(10_000);
  expect(reads.splice(0)).toHaveLength(2);
  phone.inFront = false;
  await clock.advance(20_000);
  expect(reads).toEqual([]);
  phone.inFront = true;
  // The next poll reads this status, and once it is shown the polling ends: one read in a whole
  // minute.
  snapshot.run = { id: RUN, status: 'done' };
  await clock.advance(60_000);
  expect(reads).toHaveLength(1);
  expect(latest().runs.get(RUN)?.status).toBe('done');
});

test('an answer that was overtaken by a newer one doesn’t bring back what was settled', async () => {
  const { clock, service, teams, start, latest } = begin();
  const run = { id: RUN, status: 'done' };
  const late = { run, approvals: [{ request_id: 'mail' }] };
  // The first read gets the late answer, due 20 seconds after this line. The refresh reads again
  // at 1700, 4300 and 11300 ms, so the late one has been overtaken by then.
  vi.spyOn(service, 'run')
    .mockResolvedValue({ run, approvals: [] })
    .mockReturnValueOnce(new Promise((resolve) => void clock.after(20_000, () => resolve(late))));
  start();
  await clock.advance(1300);
  teams.refresh();
  await clock.advance(60_000);
  expect(latest().runs.get(RUN)).toMatchObject({ loaded: true, approvals: [] });
});

test('a run that has no name at the service is never asked for', async () => {
  const { clock, reads, teams, start, latest } = begin();
  start('run_live');
  teams.refresh();
  await clock.advance(60_000);
  expect(latest().runs.has('run_live')).toBe(true);
  expect(reads).toEqual([]);
});

test('a chat’s runs are loaded once, and again if that failed; a broken one hides no other', async () => {
  const { clock, phone, teams, latest, loads } = begin();
  phone.online = false;
  void teams.load();
  await clock.advance(1000);
  phone.online = true;
  void teams.load();
  // The first of these two calls marks the chat as loaded before it waits, so this one returns at
  // once. With the failed try that makes two loads.
  void teams.load();
  await clock.advance(1000);
  expect(loads()).toBe(2);
  expect(latest().runs.get(RUN)?.title).toBe('Trip');
});

test('many events are shown at once', async () => {
  const { clock, shown, teams, start } = begin();
  for (let event = 0; event < 500; event++) {
    start(`run_${event % 3}`);
    await clock.advance(20);
  }
  // 500 events 20 ms apart take 10 seconds; one showing per 200 ms makes 50, and one more for the
  // first.
  expect(shown.length).toBeLessThanOrEqual(51);
  teams.close();
  start();
  await clock.advance(60_000);
  expect(shown.length).toBeLessThanOrEqual(51);
});
