/*
 * Checks how shownDiff limits the number and length of lines, and that odd answers give no lines
 * instead of an error.
 */
import { expect, test } from 'vitest';
import { shownDiff } from './shown-diff';

/**
 * Builds added lines: 2 gives "+0" and "+1", each ending in a newline.
 */
const lines = (count: number) => Array.from({ length: count }, (_, n) => `+${n}\n`).join('');

// Each row holds a name, the answer, the lines kept and whether the diff counts as cut. 400 and
// 401 stand on either side of the limit.
test.each([
  ['fits', { diff: lines(400) }, 400, false],
  ['is too long', { diff: lines(401) }, 400, true],
  ['was cut before', { diff: lines(3), truncated: true }, 3, true],
  ['has heads alone', { diff: 'diff --git a/x b/x\nindex 1..2\n--- a/x\n+++ b/x\n' }, 0, false],
  ['is empty', { diff: '' }, 0, false],
  ['is none', 'gone', 0, false],
])('a diff that %s', (_, answer, count, isCut) => {
  const shown = shownDiff(answer);
  expect([shown.lines.length, shown.isCut]).toEqual([count, isCut]);
});

// The 599 letters become 499 and an ellipsis, 500 characters in all. The plus sign has become the
// kind and isn't counted.
test('a long line loses its end', () => {
  const [line] = shownDiff({ diff: `+${'x'.repeat(599)}` }).lines;
  expect(line).toEqual({ kind: 'add', text: `+${'x'.repeat(499)}…` });
});
