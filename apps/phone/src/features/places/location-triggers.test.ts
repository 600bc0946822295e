/*
 * Walks a phone between two points and checks which arrivals and departures the service is told
 * of. `goTo` moves the phone, lets time pass, starts a look and gives the signals sent since it
 * was last asked. The tests share one clock, one storage and one spy, and run in order. The
 * account signal decides who a look belongs to, so each test begins an account of its own.
 */
import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { Automation } from '@ruvo/protocol/time/automations';
import { expect, test, vi } from 'vitest';
import { automations } from '#/features/time/automations';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn, texts } from '#/state/testing/phone';
import { checkLocationTriggers, followLocationTriggers } from './location-triggers';
import { phone } from './testing/walking-phone';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));
// The app gets the same module that `phone` is imported from, so setting `phone.here` or
// `phone.found` changes what the app finds.
vi.mock('#/platform/location', () => import('./testing/walking-phone'));

const HOME = { ...phone.here };
/**
 * A tenth of a degree of latitude is about 11 km, far outside the radius of 150 m.
 */
const AWAY = { lat: HOME.lat + 0.1, lng: HOME.lng };

const automation = (id: string, on: 'arrive' | 'leave') =>
  ({
    id,
    name: id,
    state: 'active',
    trigger: { type: 'location', on, place: { ...HOME, name: 'Home', radiusM: 150 } },
  }) as Automation;

const signal = vi.spyOn(ostrel.time, 'signal').mockResolvedValue({});
/**
 * `splice(0)` empties the list of calls, so a signal is counted in one step and not again in the
 * next.
 */
const told = () => signal.mock.calls.splice(0).map(([{ automationId, on }]) => [automationId, on]);

const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);

/**
 * One minute is exactly the gap between looks: 60 000 ms is no longer less than `GAP_MS`, so the
 * default lets a new look begin.
 */
async function goTo(place: typeof HOME, later = 1) {
  phone.here = place;
  await network.clock.advance(later * 60_000);
  // Not awaited, since a look may hang on `phone.found` until the test settles it. The second that
  // follows gives it time to finish.
  void checkLocationTriggers();
  await network.clock.advance(1000);
  return told();
}

test('the service hears when the phone comes to a place or leaves it, and once', async () => {
  beginAccount();
  followLocationTriggers();
  await goTo(HOME);
  expect(signal).not.toHaveBeenCalled();
  automations.hear(automation('lights', 'arrive'));
  automations.hear(automation('alarm', 'leave'));
  // The first one has begun a look, and the other one came in time for it.
  await network.clock.advance(1000);
  // The check for `alarm` came too soon and did nothing, yet it is recorded: the running look
  // reads the automations only after the position is found.
  expect(texts.get('ruvo.time.geo.v1')).toMatch(/^\{"lights [^,]*":true,"alarm [^,]*":true\}$/);
  // Where it was before nobody knows.
  expect(await goTo(HOME)).toEqual([]);
  expect(await goTo(AWAY)).toEqual([['alarm', 'leave']]);
  expect(await goTo(AWAY)).toEqual([]);
  // About 31 seconds after the last look there is no new one, so the return is noticed only in the
  // next step that waits a full minute.
  expect(await goTo(HOME, 0.5)).toEqual([]);
  // The place is stored before the service is told. A failed signal is therefore lost rather than
  // sent again, and the next look stays silent.
  signal.mockRejectedValueOnce(new TypeError('Network request failed'));
  expect(await goTo(HOME)).toEqual([['lights', 'arrive']]);
  expect(await goTo(HOME)).toEqual([]);

  // Paused for a trip, they aren't told of it when they go on there.
  const both = [automation('lights', 'arrive'), automation('alarm', 'leave')];
  // Pausing drops what was known of where the phone was, so being away afterwards is a new start
  // and not a departure.
  for (const one of both) automations.hear({ ...one, state: 'paused' });
  expect(await goTo(AWAY)).toEqual([]);
  for (const one of both) automations.hear(one);
  expect(await goTo(AWAY)).toEqual([]);
  expect(await goTo(HOME)).toEqual([['lights', 'arrive']]);

  let find = (_: unknown) => {};
  phone.found = new Promise((resolve) => (find = resolve));
  // The account ends while the phone is still on its way, so its departure is told to nobody.
  const late = goTo(AWAY);
  endAccount();
  find(null);
  expect(await late).toEqual([]);
});

test('one that is paused right after a look, or during it, doesn’t run when it goes on elsewhere', async () => {
  beginAccount();
  const [lights, alarm] = [automation('lights', 'arrive'), automation('alarm', 'leave')];
  for (const one of [lights, alarm]) automations.hear(one);
  const pauseAlarm = () => automations.hear({ ...alarm, state: 'paused' });
  // Whatever this look sends is ignored; it only records that the phone is at home.
  await goTo(HOME);
  pauseAlarm();
  await network.clock.advance(1000);
  automations.hear(alarm);
  expect(await goTo(AWAY)).toEqual([]);

  // Holds the position back, so that the pause falls in the middle of a look. The look then finds
  // `alarm` paused when it compares places, and only `lights` is told.
  let find = () => {};
  phone.found = new Promise<void>((resolve) => (find = resolve));
  await goTo(HOME);
  pauseAlarm();
  find();
  await network.clock.advance(1000);
  expect(told()).toEqual([['lights', 'arrive']]);
  automations.hear(alarm);
  expect(await goTo(AWAY)).toEqual([]);
});
