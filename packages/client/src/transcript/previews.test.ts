/*
 * Pins the texts that the preview functions give for Markdown, reasoning and durations, and that
 * long runs of marks don't make their patterns slow.
 */
import { expect, it } from 'vitest';
import { formatDuration, plainInline, thoughtPreview } from './previews';

it.each([
  ['## 1. > **Bold** and _thin_, [a link](https://a.b/c) ![pic](x)', 'Bold and thin, a link pic'],
  ['***all*** of (*it*) ~~now~~. `2 * 3 * 4`', 'all of (it) now. 2 * 3 * 4'],
  ['[a city](https://a.b/Bath_(city)), not a tub', 'a city, not a tub'],
  ['run __init__ at 2*3*4 in snake_case_name', 'run __init__ at 2*3*4 in snake_case_name'],
  ['[![build](https://a.b/c.svg)](https://a.b) passes', 'build passes'],
  ['**use `x` here**\n  twice', 'use x here twice'],
])('makes %j plain', (markdown, plain) => {
  expect(plainInline(markdown)).toBe(plain);
});

it('previews the first line that says something, whole words at a time', () => {
  expect(thoughtPreview('\n```js\n**Plan**\nmore')).toBe('Plan');
  // The cut leaves 11 characters, "one two thr". Without the broken word 7 remain, more than half
  // of 12, so whole words win. In the next case only "a" would remain, so the long word is broken
  // instead.
  expect(thoughtPreview('one two three four', 12)).toBe('one two…');
  expect(thoughtPreview('a incomprehensibilities', 12)).toBe('a incompreh…');
  expect(thoughtPreview('')).toBe('');
});

it('stays quick on a long text of marks', () => {
  const begun = performance.now();
  for (const marks of ['*a ', '[', '[x](', '`', '__', '> ', ' '])
    thoughtPreview(marks.repeat(100_000 / marks.length));
  expect(performance.now() - begun).toBeLessThan(3000);
});

// Seconds are rounded before the unit is chosen: 59,500 ms become 60 seconds and so a full minute.
it.each([
  [0, '0.1s'],
  [440, '0.4s'],
  [960, '1s'],
  [59_499, '59s'],
  [59_500, '1m 00s'],
  [185_000, '3m 05s'],
  [75 * 60_000, '75m 00s'],
  [-1, ''],
  [undefined, ''],
])('says %j ms as %j', (ms, text) => {
  expect(formatDuration(ms)).toBe(text);
});
