/*
 * Feeds cleanAsk texts as a link could bring them, and compares the whole result, so that both
 * what must go and what must stay are held.
 */
import { expect, test } from 'vitest';
import { cleanAsk } from './ask-links';

// Each row is a name, the text and what remains; the name fills the title's %s.
test.each([
  ['blank lines', `Hi${'\n'.repeat(60)}and\r\n\u00a0\n\t\n\u2800\u2028\u200b\u2029more`, 'Hi\n\nand\n\nmore'],
  ['blanks that fill lines', 'a\u00a0\u3000\u2800b', 'a   b'],
  ['characters without width', 'a\u200bb\u200dc\u2060d\ufeffe\u3164f\u00adg', 'abcdefg'],
  ['directions', '\u202eevil\u202c \u2067text\u2069', 'evil text'],
  ['letters that nobody sees', 'a\u{E0062}\u{E0063}\u0007b\ufe0f\u{E0101}', 'ab'],
  ['bytes behind an emoji', '🙂\ufe00\ufe05\u{E0110}!', '🙂!'],
  [
    'what shapes the text',
    'می\u200cخواهم ❤\ufe0f\u200d🔥\n\tx  =  1',
    'می\u200cخواهم ❤\ufe0f\u200d🔥\n\tx  =  1',
  ],
])('a question of a link holds only what can be seen: %s', (_, text, question) => {
  expect(cleanAsk(text)).toBe(question);
});
