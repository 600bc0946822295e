/*
 * Moves a test clock by hand and counts the requests of pollProcesses while the chat is quiet,
 * busy, out of sight and no longer polled.
 */
import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { expect, test, vi } from 'vitest';
import { setState } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn, setForeground } from '#/state/testing/phone';
import { pollProcesses } from './poll-processes';

const MINUTE_MS = 60_000;

test('a chat is asked about more often while something runs for it, and never out of sight', async () => {
  const network = new UnluckyNetwork(1, false, () => new Response());
  liveOn(network);
  // It belongs to another chat, so it must neither be told nor speed up the polling.
  let running = [{ id: 'other', command: 'tail', sessionId: 'elsewhere' }];
  const asked = vi.spyOn(ostrel, 'backgroundProcesses').mockImplementation(async () => running);
  const calls = async (ms: number) => {
    asked.mockClear();
    await network.clock.advance(ms);
    return asked.mock.calls.length;
  };
  const tell = vi.fn();
  const end = pollProcesses('chat', tell);
  // The first request went out before the count began; this only lets its answer arrive.
  expect(await calls(0)).toBe(0);
  expect(tell).toHaveBeenLastCalledWith([]);
  expect(await calls(4 * MINUTE_MS)).toBe(2);

  running = [...running, { id: 'ours', command: 'npm run dev', sessionId: 'chat' }];
  // The changed run state asks at once, before the count. The three that follow come after 20, 40
  // and 60 seconds.
  setState({ sessions: [{ id: 'chat', title: null, run_state: 'completed' }] });
  expect(await calls(MINUTE_MS)).toBe(3);
  expect(tell).toHaveBeenLastCalledWith([running[1]]);

  setForeground(false);
  expect(await calls(4 * MINUTE_MS)).toBe(0);
  running = [];
  // Asks at once, too. Nothing runs any more, so the next request is two minutes away.
  setForeground(true);
  expect(await calls(MINUTE_MS)).toBe(0);
  expect(tell).toHaveBeenLastCalledWith([]);

  end();
  expect(await calls(4 * MINUTE_MS)).toBe(0);
});
