import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { expect, test } from 'vitest';
import { recordLoad } from './record-load';

test('the latest load wins, and a failure leaves what was loaded', async () => {
  const answers: { resolve: (data: string) => void; reject: (error: Error) => void }[] = [];
  const fetch = () => new Promise<string>((resolve, reject) => answers.push({ resolve, reject }));
  const load = recordLoad(fetch, new ManualClock());
  const loads = [load.reload(true), load.reload(true)];
  answers[1]!.resolve('newer');
  await loads[1];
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

  // What a change was answered with is newer than a load that began before it.
  const slow = load.reload(true);
  load.setData('changed');
  answers[3]!.resolve('older');
  await slow;
  expect(load.state.getState()).toMatchObject({ data: 'changed', error: null, loading: false });
});
