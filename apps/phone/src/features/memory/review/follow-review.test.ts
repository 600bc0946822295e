/*
 * Runs followReview on a simulated clock and counts its asks per stretch of time, in front and out
 * of sight.
 */
import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { expect, test, vi } from 'vitest';
import { liveOn, setForeground } from '#/state/testing/phone';
import { followReview } from './follow-review';

test('a review is asked for less often after a minute, and never out of sight', async () => {
  const network = new UnluckyNetwork(1, false, () => new Response());
  liveOn(network);
  const ask = vi.fn(async () => {});
  const asks = async (minutes: number) => {
    ask.mockClear();
    await network.clock.advance(minutes * 60_000);
    return ask.mock.calls.length;
  };
  const end = followReview(ask);
  // In the first minute it asks every 1.5 seconds: 60 000 / 1500 = 40.
  expect(await asks(1)).toBe(40);
  expect(await asks(9)).toBeLessThan(25);
  expect(await asks(50)).toBeLessThan(10);
  setForeground(false);
  expect(await asks(60)).toBe(0);
  setForeground(true);
  // Coming back to the front asks at once, without waiting for a timer.
  expect(ask).toHaveBeenCalledTimes(1);
  end();
  expect(await asks(60)).toBe(0);
});
