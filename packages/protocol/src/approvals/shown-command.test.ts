import { expect, test } from 'vitest';
import { shownCommand } from './shown-command';

test('a command shows in the order in which it runs', () => {
  const command = ': \u202e\u2066; rm -r ~ \u2069 \u2066# tidy up\u2069';
  expect(shownCommand(command)).toBe(': [U+202E][U+2066]; rm -r ~ [U+2069] [U+2066]# tidy up[U+2069]');
  expect(shownCommand('rm "صور" 👩‍💻')).toBe('rm "صور" 👩‍💻');
});
