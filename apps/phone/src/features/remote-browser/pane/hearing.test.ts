/*
 * Takes one hearing through a press with news and a press with silence, on a clock moved by hand.
 */
import '#/state/testing/mock-phone';
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { expect, test, vi } from 'vitest';
import { createHearing } from './hearing';

test('a press is followed by news, or soon by a new connection and by word that none comes', async () => {
  const clock = new ManualClock();
  const { listen, heard, kicks, isSilent } = createHearing(clock);
  const reconnect = vi.fn();
  const end = kicks(reconnect);
  const waits = async (ms: number) => {
    await clock.advance(ms);
    return [reconnect.mock.calls.length, isSilent.getState()];
  };
  listen();
  await clock.advance(1000);
  heard();
  expect(await waits(9000)).toEqual([0, false]);
  listen();
  // Whoever goes on typing isn't told later for that.
  await clock.advance(1500);
  listen();
  // The second press starts no new timer. The first one's ends 2000 ms after it, within these
  // 3000, and word follows at 4000.
  expect(await waits(1500)).toEqual([1, false]);
  expect(await waits(1000)).toEqual([1, true]);
  heard();
  expect(isSilent.getState()).toBe(false);
  end();
});
