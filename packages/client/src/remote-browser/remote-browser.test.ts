/*
 * Checks the viewer of a remote browser: the state and order of its tabs, the drawn cursor,
 * touches and keys turned into input for the page, and the stream that reconnects. The first
 * groups call plain functions with made-up tabs, boxes and texts. The stream tests run against a
 * fake client and a hand-driven clock, so time passes only when a test advances it, and each must
 * abort its signal before it awaits the end.
 */
import { type BrowserFrame, EMPTY_BROWSER_VIEW } from '@ruvo/protocol/computers/remote-browser';
import { expect, test } from 'vitest';
import { ManualClock } from '../testing/manual-clock';
import { runBrowserStream } from './browser-stream';
import { cursorFor, easeStep } from './cursor';
import { keyToInput, typedInputs } from './key-input';
import {
  type KnownTab,
  mergeClosed,
  needsAttention,
  pickActive,
  shownTabs,
  tabStatus,
  visibleTabs,
} from './tabs';
import { classifyGesture, scaleToFrame, scrollInput, tapInput } from './touch-input';

/**
 * `more` is spread last, so a test names only the fields it is about.
 */
const tab = (id: string, more?: Partial<KnownTab>): KnownTab => ({
  id,
  title: '',
  url: '',
  active: false,
  loading: false,
  busy: false,
  openedBy: 'agent',
  handoff: null,
  lastActivityAt: 1,
  ...more,
});
const handoff = (at: number) => ({ handoff: { message: 'Sign in', at } });
const ids = (tabs: (KnownTab | null)[]) =>
  tabs.map((one) => (one ? one.id + (one.closed ? ' closed' : '') : null));

// Loading counts as work only during a run, busy counts after it too, and closed wins over busy.
test.each<[Partial<KnownTab>, string, string]>([
  [{ loading: true }, 'working', 'finished'],
  [{ busy: true }, 'working', 'working'],
  [{ busy: true, closed: true }, 'closed', 'closed'],
  [handoff(1), 'waiting', 'waiting'],
  [{}, 'idle', 'finished'],
])('a tab with %j is %s during a run, and %s after it', (more, during, after) => {
  expect([tabStatus(tab('a', more), true), tabStatus(tab('a', more), false)]).toEqual([during, after]);
});

test('tabs are remembered, ordered and picked', () => {
  // The second list is the current one: its order leads, and a tab found only in the first is kept
  // at the end as closed.
  expect(ids(mergeClosed([tab('a'), tab('b')], [tab('b'), tab('c')]))).toEqual(['b', 'c', 'a closed']);
  const [old, late, early, gone] = [
    tab('old', { active: true }),
    tab('late', { lastActivityAt: 9, ...handoff(5) }),
    tab('early', { lastActivityAt: 2, ...handoff(5) }),
    tab('gone'),
  ];
  const tabs = visibleTabs([old, late, early, gone], new Set(['gone']));
  // Waiting tabs precede the active one. Their hand-offs are equally old, and the one with the
  // earlier activity comes first.
  expect(ids(tabs)).toEqual(['early', 'late', 'old']);
  expect(
    ids([
      pickActive(tabs, 'old'),
      pickActive(tabs, 'gone'),
      pickActive([gone, old], null),
      pickActive([], 'a'),
    ]),
  ).toEqual(['old', 'early', 'old', null]);
  expect(ids(shownTabs(tabs, early, true))).toEqual(['early', 'late']);
  // A hand-off is known by tab and time, so having seen the one of 4 doesn't silence the one of 5.
  expect(needsAttention(tabs, new Set(['early:5', 'late:4']))).toEqual(['late']);
});

test("the assistant's cursor goes when it rests, and the user's never shows", () => {
  const pointer = {
    tab: 'a',
    x: 1,
    y: 1,
    w: 2,
    h: 2,
    kind: 'move' as const,
    seq: 1,
    at: 1000,
    source: 'agent' as const,
  };
  const shown = (now: number, streaming = false, source: 'agent' | 'user' = 'agent') =>
    cursorFor({ ...EMPTY_BROWSER_VIEW, pointer: { ...pointer, source } }, tab('a'), streaming, now) !== null;
  // The pointer moved at 1000, so at 21000 the 20 seconds are full and it is gone. Streaming keeps
  // it however old it is, but never shows the user's.
  expect([shown(20_999), shown(21_000), shown(99_000, true), shown(1000, true, 'user')]).toEqual([
    true,
    false,
    true,
    false,
  ]);
  // Elapsed time is capped at 50 ms, so even a huge gap covers only about 54% of the way.
  expect(easeStep(0, 1, 1e9)).toBeLessThan(1);
  // What is left is under 0.0005, so it snaps to the goal instead of creeping towards it.
  expect(easeStep(0.9999, 1, 16)).toBe(1);
});

const box = { width: 100, height: 50 };
const frame = { w: 1000, h: 500 };
test('a press lands under the finger, and the page follows it', () => {
  // The frame is ten times the box: 10.004 becomes 100 after rounding, and 60, below the box, is
  // held at the edge of 500.
  expect(tapInput('t', { x: 10.004, y: 60 }, box, frame)).toEqual({
    tab: 't',
    type: 'click',
    x: 100,
    y: 500,
    ...frame,
    button: 'left',
  });
  expect(scaleToFrame({ offsetX: 1, offsetY: 1 }, { width: 0, height: 1 }, frame)).toBeNull();
  expect(scrollInput('t', { x: 1, y: 1 }, box, frame, { dx: 0, dy: 3 })).toMatchObject({
    dx: 0,
    dy: -30,
    x: 10,
  });
  // 0.04 is 0.4 of a pixel in the frame, too little to send.
  expect(scrollInput('t', { x: 1, y: 1 }, box, frame, { dx: 0.04, dy: 0 })).toBeNull();
  expect([classifyGesture(8, 0), classifyGesture(8, 1)]).toEqual(['tap', 'scroll']);
});

const told = (inputs: object[]) =>
  inputs.map((input) => ('text' in input ? `"${input.text}"` : 'key' in input && input.key));
// Only what follows the common start is deleted and typed again. The two thumbs share their first
// UTF-16 unit, so comparing by unit would split them; the heart, the joined emoji and the flag
// take one Backspace each.
test.each([
  ['hello', 'help', ['Backspace', 'Backspace', '"p"']],
  ['abc', '', ['Backspace', 'Backspace', 'Backspace']],
  ['', 'hi', ['"hi"']],
  ['a👍', 'a👎', ['Backspace', '"👎"']],
  ['I ❤️👩🏽‍💻🇩🇪', 'I ', ['Backspace', 'Backspace', 'Backspace']],
  ['same', 'same', []],
])('from %j to %j', (before, after, inputs) => expect(told(typedInputs('t', before, after))).toEqual(inputs));

test('keys keep what was held with them', () => {
  const press = (key: string, held = {}) => keyToInput('t', { key, ...held });
  expect(press('a')).toMatchObject({ type: 'text', text: 'a' });
  // Modifiers are joined in a fixed order, not in the order given, and a held one turns a letter
  // from text into a key.
  expect(press('x', { altKey: true, metaKey: true })).toMatchObject({ key: 'Meta+Alt+x' });
  expect(press('Shift')).toBeNull();
});

test('the stream comes back, and asks for what is wanted then', async () => {
  const clock = new ManualClock();
  const end = new AbortController();
  const asked: string[][] = [];
  const frames: BrowserFrame[] = [];
  let front = 'a';
  const picture = { tab: 'a', id: 1, w: 1, h: 1, at: 1, data: '' };
  const done = runBrowserStream(
    {
      browserStream: async ({ tabs, onFrame }) => {
        asked.push(tabs);
        // The first connection ends normally and the later ones fail; both have to lead to another
        // try.
        if (asked.length === 1) onFrame(picture);
        else throw new TypeError('offline');
      },
    },
    {
      watch: () => [front],
      signal: end.signal,
      onView: () => {},
      onFrame: (one) => frames.push(one),
      clock,
      random: () => 0.5,
      kicks: null,
    },
  );
  await clock.advance(1);
  front = 'b';
  await clock.advance(500);
  expect([asked, frames.length]).toEqual([[['a'], ['b']], 1]);
  await clock.advance(10_000);
  expect(asked.length).toBeGreaterThan(3);
  end.abort();
  await done;
});

test('on a line that is too slow for all pictures, people see how the page looks now', async () => {
  const clock = new ManualClock();
  const end = new AbortController();
  const lags: number[] = [];
  // Pictures arrive every 2000 ms but are stamped 100 ms apart, so the lag grows by 1900 each
  // time: 2000, 3900, 5800. The third is 3800 above the least, over the limit of 3000, and a new
  // connection starts from the present.
  const browserStream: Parameters<typeof runBrowserStream>[0]['browserStream'] = async (stream) => {
    // Ten are sent in a second, and each takes two.
    for (let at = clock.now(); !stream.signal.aborted; at += 100) {
      await new Promise<void>((arrive) => void clock.after(2000, arrive));
      stream.onFrame({ tab: 'a', id: at, w: 1, h: 1, at, data: '' });
    }
  };
  const onFrame = ({ at }: BrowserFrame) => lags.push(clock.now() - at);
  const options = { watch: () => ['a'], signal: end.signal, onView: () => {}, onFrame, clock, kicks: null };
  const done = runBrowserStream({ browserStream }, options);
  await clock.advance(60_000);
  end.abort();
  // The fake may still be waiting for its last picture; this lets that timer run out so that its
  // loop sees the abort.
  await clock.advance(2000);
  await done;
  // Reconnecting must not cost so much that hardly any pictures get through.
  expect(lags.length).toBeGreaterThan(25);
  expect(Math.max(...lags)).toBeLessThan(8000);
});
