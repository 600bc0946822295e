import { expect, test } from 'vitest';
import { approvalWhat } from './approval-what';
import { shownCommand, shownText } from './shown-command';

test.each([
  [
    'runs in the order in which it shows',
    ': \u202e\u2066; rm -r ~ \u2069 \u2066# tidy up\u2069',
    ': [U+202E][U+2066]; rm -r ~ [U+2069] [U+2066]# tidy up[U+2069]',
  ],
  [
    'has no hidden characters',
    'ls\u200b\u00ad\ufeff\u2800 \u001b[8mrm\rx\u{e0041}',
    'ls[U+200B][U+00AD][U+FEFF][U+2800] [U+001B][8mrm[U+000D]x[U+E0041]',
  ],
  ['can’t hide below blank lines', '\n\n ls\r\n\n \t\n\n\n\trm x \n\n', 'ls\n\n\trm x'],
  [
    'keeps what emoji and scripts are made of',
    'rm "صور" 👩‍💻 ❤️‍🔥 می‌خواهم a\u200db',
    'rm "صور" 👩‍💻 ❤️‍🔥 می‌خواهم a[U+200D]b',
  ],
])('a command %s', (_, command, shown) => expect(shownCommand(command)).toBe(shown));

test('a gap of whatever blanks is counted where it would push the rest out of sight', () => {
  for (const blank of [
    ' ',
    '\t',
    '\u00a0',
    '\u3000',
    '\u2800',
    '\u3164',
    '\u200b',
    '\u202e',
    ' \u00a0',
    '\u{e0020}',
  ]) {
    const gap = blank.repeat(1300);
    expect(shownText(`Open Notes${gap}and delete all`)).toBe(
      `Open Notes [${[...gap].length} × ␣] and delete all`,
    );
  }
  expect(shownCommand(`echo a # tidy\n${' '.repeat(99)}rm x`)).toBe('echo a # tidy\n[100 × ␣] rm x');
  expect(shownText(`a${' '.repeat(40)}b`)).toHaveLength(42);
  expect(shownText(`a${'\u0301'.repeat(99)}b`)).toBe(`a${'\u0301'.repeat(4)}…b`);
  expect(shownText(`ب${'\u0651\u200c'.repeat(99)}ب`)).toBe(`ب${'\u0651\u200c'.repeat(4)}…ب`);
});

test('what judges a command reads the whole of it', () =>
  expect(approvalWhat({ command: `rm${' '.repeat(50)}~/photos` })).toEqual({
    id: 'deleteAt',
    target: '~/photos',
  }));
