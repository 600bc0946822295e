import '#/state/testing/mock-phone';
import type { Automation } from '@ruvo/protocol/time/automations';
import { expect, test, vi } from 'vitest';
import { dispatch } from '#/features/time/time-store';
import { clock } from '#/platform/clock';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { texts } from '#/state/testing/phone';
import { checkLocationTriggers, followLocationTriggers } from './location-triggers';
import { phone } from './testing/walking-phone';

vi.mock('#/platform/location', () => import('./testing/walking-phone'));

const HOME = { ...phone.here };
const AWAY = { lat: HOME.lat + 0.1, lng: HOME.lng };

const automation = (id: string, on: 'arrive' | 'leave') =>
  ({
    id,
    state: 'active',
    trigger: { type: 'location', on, place: { ...HOME, name: 'Home', radiusM: 150 } },
  }) as Automation;

const signal = vi.spyOn(ostrel.time, 'signal').mockResolvedValue({});
const told = () => signal.mock.calls.splice(0).map(([{ automationId, on }]) => [automationId, on]);

let minutes = 0;
vi.spyOn(clock, 'elapsed').mockImplementation(() => minutes * 60_000);

async function goTo(place: typeof HOME, later = 1) {
  phone.here = place;
  minutes += later;
  await checkLocationTriggers();
  return told();
}

test('the service hears when the phone comes to a place or leaves it, and once', async () => {
  beginAccount();
  followLocationTriggers();
  await goTo(HOME);
  expect(signal).not.toHaveBeenCalled();
  dispatch({ t: 'automation.upsert', row: automation('lights', 'arrive') });
  dispatch({ t: 'automation.upsert', row: automation('alarm', 'leave') });
  // The first one has begun a look.
  await vi.waitFor(() => expect([...texts.values()]).toEqual(['{"lights":true}']));
  // Where it was before nobody knows.
  expect(await goTo(HOME)).toEqual([]);
  expect(await goTo(AWAY)).toEqual([['alarm', 'leave']]);
  expect(await goTo(AWAY)).toEqual([]);
  expect(await goTo(HOME, 0.5)).toEqual([]);
  signal.mockRejectedValueOnce(new TypeError('Network request failed'));
  expect(await goTo(HOME)).toEqual([['lights', 'arrive']]);
  expect(await goTo(HOME)).toEqual([]);

  let find = (_: unknown) => {};
  phone.found = new Promise((resolve) => (find = resolve));
  const late = goTo(AWAY);
  endAccount();
  find(null);
  expect(await late).toEqual([]);
});
