/*
 * Puts the input queue and the press sight in front of a make-believe shop, on a clock that the
 * tests move forward by hand. `shopBehind` delays inputs and pictures separately, and `got` notes
 * each input with the page it landed on. The tests press before and after the next page can be
 * seen, then compare `got` with what should have come through.
 */
import '#/state/testing/mock-phone';
import { every } from '@ruvo/client/clock';
import type { KnownTab } from '@ruvo/client/remote-browser/tabs';
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import type { BrowserFrame, BrowserInput } from '@ruvo/protocol/computers/remote-browser';
import { expect, test, vi } from 'vitest';
import { createStore } from 'zustand/vanilla';
import { createInputQueue } from './input-queue';
import { newPane } from './pane-state';
import { createPressSight } from './press-sight';

const press: BrowserInput = { tab: 't', type: 'click', button: 'left', x: 1, y: 1, w: 9, h: 9 };
const enter: BrowserInput = { tab: 't', type: 'key', key: 'Enter' };
const text: BrowserInput = { tab: 't', type: 'text', text: 'a' };

/** A shop whose first press leads on to its till, if `leadsOn`. What is sent takes `ms` to get there, and pictures twice as long. */
function shopBehind(ms: number, leadsOn: boolean, pictureMs = 2 * ms) {
  const clock = new ManualClock();
  const after = (wait: number) => new Promise<void>((resolve) => void clock.after(wait, resolve));
  const state = createStore(newPane);
  const frames = createStore<ReadonlyMap<string, BrowserFrame>>(() => new Map());
  const shop = { id: 't', url: 'shop', lastActivityAt: 0 } as KnownTab;
  const got: string[] = [];

  async function tell(wait: number) {
    // Tab and time are noted before the wait, so a picture tells how things stood when it was
    // taken, not when it arrives.
    const [tab, at] = [{ ...shop }, clock.now()];
    await after(wait);
    const known = state.getState().known[0];
    // Late news must not undo newer ones: at 400 ms, a picture travels for 800, but the answer to
    // a look only 400.
    if (!known || known.lastActivityAt <= tab.lastActivityAt) state.setState({ known: [tab] });
    return { tab: 't', id: 1, w: 9, h: 9, data: '', at };
  }
  every(clock, 100, async () => {
    const frame = await tell(pictureMs);
    // The tab's news are in `state` by now, so a listener can judge the picture by them. `true`
    // replaces the value, as merging would turn the Map into a plain object.
    frames.setState(new Map([['t', frame]]), true);
  });
  async function send(input: BrowserInput) {
    await after(ms);
    // Noted before the url changes, so the press that leads on counts for the shop.
    got.push(`${input.type} ${shop.url}`);
    shop.lastActivityAt = clock.now();
    if (leadsOn && input.type !== 'text') shop.url = 'till';
    await after(ms);
  }
  const look = () => after(ms).then(() => tell(ms));
  const sight = createPressSight({ state, frames, look, clock });
  const queue = createInputQueue(send, vi.fn(), (answer, onShown) => sight.ofPress('t', answer, onShown));
  return { clock, queue, got };
}

test.each<[string, BrowserInput[]]>([
  ['a second press', [press, press]],
  ['nor an Enter, with what follows it', [press, enter, text]],
  ['nor one after an Enter', [enter, press]],
])('on a bad line, no press lands on a page that nobody has seen: %s', async (_, inputs) => {
  const { clock, queue, got } = shopBehind(400, true);
  await clock.advance(2000);
  // What was typed just before is told of only after the press.
  queue.add(text);
  // The text lands at 2400, and a picture that shows it comes at 3200 at the earliest. The press
  // is added in between, at 2800.
  await clock.advance(800);
  for (const input of inputs) {
    queue.add(input);
    await clock.advance(100);
  }
  expect(queue.clicks.getState()).toHaveLength(inputs.filter(({ type }) => type === 'click').length);
  const [first] = inputs;
  const whole = queue.settled();
  while (queue.losses.getState() === 0) await clock.advance(50);
  // The till has just come into sight, under a finger that is on its way.
  expect(queue.clicks.getState()).toEqual([]);
  queue.add(press);
  await clock.advance(1000);
  // Even the press added right after the loss is gone, because `ofPress` pauses once more after
  // `onShown`.
  expect(got).toEqual(['text shop', `${first?.type} shop`]);
  expect(await whole).toBe(true);
  queue.add(press);
  await clock.advance(1000);
  expect(got.slice(2)).toEqual(['click till']);
});

test.each([
  ['seen long after it was reached', 300, 7000],
  ['in sight before the answer comes', 1500, 200],
])('the next page is pressed once it is seen: %s', async (_, ms, pictureMs) => {
  const { clock, queue, got } = shopBehind(ms, true, pictureMs);
  await clock.advance(8000);
  queue.add(press);
  // With 300 and 7000, the first press lands at 8300 and the till shows from about 15300. The
  // second press, at 15100, is too early; the third, at 16100, counts.
  await clock.advance(ms + pictureMs - 200);
  queue.add(press);
  await clock.advance(1000);
  queue.add(press);
  await clock.advance(9000);
  expect(got).toEqual(['click shop', 'click till']);
});

test('on the same page, every press counts', async () => {
  const { clock, queue, got } = shopBehind(300, false);
  await clock.advance(2000);
  queue.add(press, press, press, press, press);
  await clock.advance(6000);
  expect(got).toEqual(Array(5).fill('click shop'));
  expect([queue.clicks.getState(), queue.losses.getState()]).toEqual([[], 0]);
});
