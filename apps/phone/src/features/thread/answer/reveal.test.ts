/*
 * Tests the pacing of revealed text in two layers: first the pure functions with worked numbers,
 * then Reveal itself with frames drawn by hand, so that no real clock or display is needed.
 */
import { expect, test } from 'vitest';
import { glideLimit, Reveal, revealStep, snapToWord } from './reveal';

// The arguments are position, target, frame time, done and time since the first text. An ordinary
// frame with 100 hidden runs at 40 + 1.5 × 100 = 190 a second, so 16 ms give 3.04. With 1000
// hidden, the 200 beyond 800 add 8 each: 3140 a second, or 50.24.
test.each([
  ['a position beyond the text comes back', [10, 5, 16, false], 5],
  ['no time has passed', [0, 100, 0, false], 0],
  ['an ordinary frame', [0, 100, 16, false], 3.04],
  ['a long frame counts as 100 ms', [0, 100, 250, false], 19],
  ['much that is hidden', [0, 1000, 16, false], 50.24],
  ['the end of a short text', [0, 10, 16, true], 4.8],
  ['at least one character', [0, 100, 1, false], 1],
  ['a first burst', [0, 400, 16, false, 0], 1],
] as const)('%s', (_, step, position) => {
  expect(revealStep(...(step as unknown as Parameters<typeof revealStep>))).toBeCloseTo(position);
});

// 400 characters over 800 ms make 500 a second, so 1 + 50 after 100 ms. For 40 that would be 50 a
// second, below the least pace of 83, so 1 + 0.4 × 83 = 34.2.
test('a first burst comes in over 800 ms, a short one at the pace of a reader', () => {
  expect(glideLimit(400, 100)).toBeCloseTo(51);
  expect(glideLimit(400, 800)).toBe(400);
  expect(glideLimit(40, 400)).toBeCloseTo(34.2);
});

// A run without spaces stops 12 places on, at 3 + 12 = 15. Among emoji of two units each, 15 would
// cut one in half, so it ends at 16.
test('words are shown whole, and no emoji in halves', () => {
  const at = (index: number) => snapToWord('hello world', index);
  expect([0, 1, 5, 6, 99].map(at)).toEqual([0, 5, 5, 11, 11]);
  expect(snapToWord('x'.repeat(28), 3)).toBe(15);
  expect(snapToWord('👍'.repeat(20), 3)).toBe(16);
});

/** Draws frames of 16 ms by hand. */
function revealing(text: string) {
  const shown = [text];
  let next: ((now: number) => void) | null = null;
  let now = 0;
  const reveal = new Reveal(text, (more) => shown.push(more), {
    request: (draw) => {
      next = draw;
      return 1;
    },
    cancel: () => {
      next = null;
    },
  });
  const drawAll = () => {
    const begun = now;
    while (next) {
      const draw = next;
      // Cleared before drawing, because draw may ask for the next frame; clearing it afterwards
      // would lose that request and end the loop early.
      next = null;
      draw((now += 16));
    }
    return now - begun;
  };
  return { reveal, shown, drawAll, last: () => shown.at(-1) };
}

const LONG = 'word '.repeat(200);

test('a text grows by whole words, to its end and never back', () => {
  const { reveal, shown, drawAll, last } = revealing('');
  reveal.follow(LONG, true);
  expect(last()).toBe('');
  expect(drawAll()).toBeGreaterThanOrEqual(800);
  expect(last()).toBe(LONG);
  const lengths = shown.map(({ length }) => length);
  expect(lengths).toEqual(lengths.toSorted((a, b) => a - b));
  expect(shown.every((text) => /(^|word|\s)$/.test(text))).toBe(true);
});

// This one doesn't begin empty, so the 800 ms limit doesn't apply. With 1000 hidden and the stream
// done, the pace starts at 4 × 1000 a second.
test('what comes with the end of the stream is shown soon', () => {
  const { reveal, drawAll, last } = revealing('Once ');
  reveal.follow(`Once ${LONG}`, false);
  expect(drawAll()).toBeLessThan(1000);
  expect(last()).toBe(`Once ${LONG}`);
});

// Neither text starts with what is shown, the second because it is shorter. follow then shows it
// directly, so no frame is drawn here.
test('a text that was replaced shows at once', () => {
  const { reveal, last } = revealing('One thing');
  reveal.follow('Another', true);
  expect(last()).toBe('Another');
  reveal.follow('Anot', true);
  expect(last()).toBe('Anot');
});
