/*
 * Runs `recordLoad` against fetches whose outcome the tests decide. The first test settles
 * overlapping loads by hand, in an order of its own, to show which one may write to the state. The
 * second lets the network's clock run, to show that a failed load is repeated until `end()` is
 * called.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { expect, test } from 'vitest';
import { beginAccount } from './account/account-signal';
import { recordLoad } from './record-load';
import { liveOn } from './testing/phone';

const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);
beginAccount();

test('the latest load wins, and a failure leaves what was loaded', async () => {
  // One entry for each call of `fetch`, so the index is the number of the load, counted from 0.
  const answers: { resolve: (data: string) => void; reject: (error: Error) => void }[] = [];
  const fetch = () => new Promise<string>((resolve, reject) => answers.push({ resolve, reject }));
  const load = recordLoad(fetch, "Couldn't open this plan.");
  const loads = [load.reload(true), load.reload(true)];
  answers[1]!.resolve('newer');
  await loads[1];
  // This load has number 1 while the latest is 2, so its answer changes neither the data nor
  // `loading`.
  answers[0]!.resolve('older');
  await loads[0];
  expect(load.state.getState()).toMatchObject({ data: 'newer', loading: false });

  const failing = load.reload(true);
  answers[2]!.reject(new TypeError('Network request failed'));
  await failing;
  expect(load.state.getState()).toMatchObject({
    data: 'newer',
    error: "Can't reach Ruvo AI. Check your connection.",
  });

  // Where nobody knows why, it says what failed.
  const odd = load.reload(true);
  answers[3]!.reject(new OstrelApiError(500, 'http_500', 'Internal Server Error'));
  await odd;
  expect(load.state.getState().error).toBe("Couldn't open this plan.");

  // What a change was answered with is newer than a load that began before it.
  const slow = load.reload(true);
  // Raises the count from 5 to 6, so the fifth load no longer counts when it answers. `setData`
  // has to clear `loading` itself, as that load won't.
  load.setData('changed');
  answers[4]!.resolve('older');
  await slow;
  expect(load.state.getState()).toMatchObject({ data: 'changed', error: null, loading: false });
  load.edit((latest) => `${latest} twice`);
  expect(load.state.getState().data).toBe('changed twice');
});

test('what couldn’t be loaded is loaded again while somebody looks at it', async () => {
  const answers = [new TypeError('Network request failed'), new TypeError('Network request failed')];
  const load = recordLoad(async () => {
    const error = answers.shift();
    if (error) throw error;
    return 'there';
  });
  await load.reload();
  expect(load.state.getState().error).not.toBeNull();
  load.end();
  await network.clock.advance(600_000);
  // The first load used up one error. A retry after `end()` would have taken the other.
  expect(answers).toHaveLength(1);

  await load.reload();
  // The second error went to the reload above, so only a retry can bring 'there'.
  await network.clock.advance(60_000);
  expect(load.state.getState()).toMatchObject({ data: 'there', error: null });
});
