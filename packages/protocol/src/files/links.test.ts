/*
 * Covers two kinds of link in a reply: `ostrel-file:` links that carry a stored file's id, and
 * MEDIA lines that become Markdown links leading back to a path. Text that is still growing has
 * its unfinished link hidden.
 */
import { expect, it, test } from 'vitest';
import { hideIncompleteLink, MEDIA_SCHEME, mediaPathOf, mediaPaths, replySource } from './media-links';
import { ostrelFileId, ostrelFileIds } from './stored-file-link';

test('a link to a stored file names its id', () => {
  const id = 'f_abcdefghij2345672345';
  const link = `ostrel-file:${id}`;
  expect(ostrelFileId(`${link}?page=2#x`)).toBe(id);
  expect([`${link}a`, id, 'ostrel-file:f_1', '', undefined, 7].map(ostrelFileId)).toEqual(
    Array(6).fill(null),
  );
  // An id with a letter too many is skipped, not shortened, and a repeated one is listed once.
  expect(ostrelFileIds(`(${link}) ${link}a ${link}? ostrel-file:f_2222222222222222222z.`)).toEqual([
    id,
    'f_2222222222222222222z',
  ]);
});

it('gives a media line a paragraph and a link that leads back to its path', () => {
  const path = '/home/u/out/[re]port (final).pdf';
  const source = replySource(`Here:\n  MEDIA: ${path} \r\nMEDIA:/tmp/\nMEDIA: relative`, false);
  // The parentheses are encoded too, which encodeURIComponent alone would not do; a bare one could
  // end the Markdown target early.
  const target = `${MEDIA_SCHEME}%2Fhome%2Fu%2Fout%2F%5Bre%5Dport%20%28final%29.pdf`;
  expect(source).toBe(
    `Here:\n\n[report (final).pdf](${target})\n\n\n[file](${MEDIA_SCHEME}%2Ftmp%2F)\n\nMEDIA: relative`,
  );
  expect(mediaPathOf(target)).toBe(path);
  // The mark counts only at the start of a line, after optional blanks.
  expect(mediaPaths(`MEDIA:/a b \r\nMEDIA: /a b\n and MEDIA:/c\n\tMEDIA:/`)).toEqual(['/a b', '/']);
  expect(['ostrel-media:%E0%A4%A', 'ostrel-media:tmp', 'https://a', null].map(mediaPathOf)).toEqual(
    Array(4).fill(null),
  );
});

test('half a character in a path breaks nothing', () => {
  // encodeURIComponent throws on a lone surrogate, so U+FFFD has to take its place first.
  expect(replySource('MEDIA:/a\uD83D.png', false)).toContain('%2Fa%EF%BF%BD.png');
});

test.each([
  ['see [the d', 'see '],
  ['see ![a](https://exam', 'see '],
  ['see [1]', 'see '],
  ['see [a \\[b\\] c](d', 'see '],
  ['see \\[a\\] b', 'see \\[a\\] b'],
  ['see [a](b) and [c](d)', 'see [a](b) and [c](d)'],
  ['see [a](b c', 'see [a](b c'],
  ['in $[0, 1)$ or \\(]0, 1[\\), so', 'in $[0, 1)$ or \\(]0, 1[\\), so'],
  [`see [${'a'.repeat(201)}`, `see [${'a'.repeat(201)}`],
])('while it grows, %j shows as %j', (text, shown) => {
  expect(hideIncompleteLink(text)).toBe(shown);
  // With true as the second argument the text stays as it is, MEDIA line included.
  expect(replySource(`${text}\nMEDIA:/tmp/a`, true)).toBe(`${text}\nMEDIA:/tmp/a`);
});

it('stays quick on a media line of blanks', () => {
  const begun = performance.now();
  // Long runs of blanks would make a backtracking pattern take quadratic time.
  mediaPaths(`MEDIA:/${'a \t'.repeat(50_000)}\n`.repeat(3));
  expect(performance.now() - begun).toBeLessThan(3000);
});
