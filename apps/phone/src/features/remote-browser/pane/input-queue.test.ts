/*
 * Feeds the queue inputs and checks what reaches send, and in what order: first with answers held
 * back so that inputs pile up, then with one that fails.
 */
import type { BrowserInput } from '@ruvo/protocol/computers/remote-browser';
import { expect, test, vi } from 'vitest';
import { createInputQueue } from './input-queue';

const text = (text: string): BrowserInput => ({ tab: 't', type: 'text', text });
const enter: BrowserInput = { tab: 't', type: 'key', key: 'Enter' };
const seesAll = async () => true;
const drag = (dy: number): BrowserInput => ({ tab: 't', type: 'scroll', x: 1, y: 1, w: 9, h: 9, dx: 0, dy });

test('a page gets one input after the other, and what waits together in one', async () => {
  const answers: (() => void)[] = [];
  const sent: BrowserInput[] = [];
  const send = (input: BrowserInput) => {
    sent.push(input);
    return new Promise<void>((resolve) => answers.push(resolve));
  };
  const queue = createInputQueue(send, vi.fn(), seesAll);
  queue.add(text('a'));
  queue.add(text('b'));
  queue.add(text('c'), enter, drag(3));
  queue.add(drag(4), text('d'), drag(5), drag(-5));
  // The first input goes out within add itself. The rest waits for its answer, and only what waits
  // can be joined.
  expect(sent).toEqual([text('a')]);
  for (let n = 0; n < 5; n++) {
    answers[n]?.();
    await Promise.resolve();
  }
  // Enter keeps the drags apart from the texts. The drags of 3 and 4 make 7, and those of 5 and -5
  // leave nothing to send.
  expect(sent.slice(1)).toEqual([text('bc'), enter, drag(7), text('d')]);
});

test('no Enter follows half a password', async () => {
  const lost = new TypeError('offline');
  const send = vi.fn().mockResolvedValueOnce(null).mockRejectedValueOnce(lost).mockResolvedValue(null);
  const onFailure = vi.fn();
  const queue = createInputQueue(send, onFailure, seesAll);
  queue.add(text('se'));
  queue.add(text('cret'), enter);
  await vi.waitFor(() => expect(onFailure).toHaveBeenCalledWith(lost));
  // The Enter was dropped with the failed text.
  expect(send).toHaveBeenCalledTimes(2);
  expect(queue.losses.getState()).toBe(1);
  queue.add(text('anew'));
  expect(send).toHaveBeenLastCalledWith(text('anew'));
});
