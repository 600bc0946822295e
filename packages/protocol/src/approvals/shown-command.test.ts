import { expect, test } from 'vitest';
import { shownCommand } from './shown-command';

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
