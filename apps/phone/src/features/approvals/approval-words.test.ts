/*
 * Checks the words in which an approval is asked for, what is told of it afterwards, and what it
 * costs. Each test hands a small request or state to a pure function and compares the text, mostly
 * with input that could hide something: invisible characters, long gaps, paths that turn the
 * reading direction.
 */
import type { ChatApproval } from '@ruvo/client/chats/chat-events';
import { expect, test } from 'vitest';
import { setLocale } from '#/i18n/lookup';
import { approvalResultText } from './approval-results';
import { commandOf, descriptionOf, subjectOf, titleOf } from './approval-words';
import { costText } from './cost-text';

const asked = (change: Partial<ChatApproval>) => ({ command: '', description: '', ...change });

// The order of the patterns decides: `sudo rm` is a deletion before it is a system setting. They
// are case-sensitive, and `apt` needs a space after it, so `RM` and `apt-get` fall through. A
// zero-width space is spelled out and thus counts as a command, while plain blanks are trimmed to
// none.
test.each([
  ['sudo rm -rf build', 'Delete files'],
  ['docker run --rm web', 'Delete files'],
  ['curl -O https://example.com', 'Use the network'],
  ['sudo reboot', 'Change system settings'],
  ['pnpm  add zod', 'Install software'],
  ['apt-get install git', 'Run a command'],
  ['RM file', 'Run a command'],
  [`npm${' '.repeat(50)}install zod`, 'Install software'],
  [' \u200b', 'Run a command'],
  [' \n ', 'Ruvo needs your OK'],
])('%j is titled %j', (command, title) => expect(titleOf(asked({ command }))).toBe(title));

test('a change of instructions shows no command, unless one would run', () => {
  const change = asked({
    command: '<write to AGENTS.md>',
    what: { id: 'changeInstructions', target: 'AGENTS.md' },
  });
  expect(titleOf(change)).toBe('Changes Ruvo’s instructions — needs your answer');
  expect(descriptionOf(change)).toBe('Edit AGENTS.md');
  expect(commandOf(change)).toBe('');
  // The `;` and `#` aren't among the signs that a mere file name may have, so the whole command is
  // shown.
  const more = '<write to x; rm -r ~ #>';
  expect(commandOf({ ...change, command: more })).toBe(more);
  // A target that ends in … was cut short, so the command has to show the rest.
  expect(commandOf({ ...change, what: { id: 'changeInstructions', target: 'AGENTS…' } })).toBe(
    change.command,
  );
});

test.each([
  ['plain words', { what: { id: 'deleteAt', target: '~/a\u202eb' } }, 'Delete ~/a[U+202E]b'],
  ['the request’s own where there are none', { what: { id: 'constructor' } }, 'recursive delete'],
  ['a request on one line', { description: '\n\n\n recursive\u200b\n delete ' }, 'recursive[U+200B] delete'],
])('says what is asked in %s', (_, change, text) => {
  // Every plain object inherits `constructor`, so that id must not pass for one with words of its
  // own.
  const request = { command: 'rm -r a', description: 'recursive delete', ...change } as ChatApproval;
  expect(descriptionOf(request)).toBe(text);
});

test('a path stays whole among words that run from the right', async () => {
  await setLocale('ar');
  // The target's own control character is spelled out first; the isolating pair is put around it
  // afterwards and stays as it is.
  expect(descriptionOf(asked({ what: { id: 'deleteAt', target: '~/\u202e*' } }))).toBe(
    'حذف \u2066~/[U+202E]*\u2069',
  );
  // The locale outlives the test, and those below expect English.
  await setLocale('en');
});

test('a button names the command where nothing else says what it allows', () => {
  expect(subjectOf(asked({ command: 'make\n  install' }))).toBe('make install');
  expect(subjectOf(asked({ command: 'x'.repeat(200) }))).toHaveLength(120);
});

test.each([
  [{ state: 'approved' }, 'Allowed once'],
  [{ state: 'approved', scope: 'session' }, 'Allowed for this chat'],
  [{ state: 'auto', scope: 'session' }, 'Allowed by Auto'],
  [{ state: 'timer' }, 'Allowed automatically after 20 s'],
  [{ state: 'timer', timerAfter: 45 }, 'Allowed automatically after 45 s'],
  [{ state: 'sending' }, null],
] as const)('%o reads %j', (state, text) => expect(approvalResultText(state)).toBe(text));

test('a cost names its price, and what the chat has spent', () => {
  const cost = { low: 2, high: 2, unit: 'Credits', spent: 1234.567, limit: null, over: false };
  expect(costText(cost)).toBe('This costs 2 credits · chat total 1,234.57 credits');
  expect(costText({ ...cost, low: 1.5, high: 3, unit: 'GPU h', limit: 20, over: true })).toBe(
    'This costs 1.5–3 GPU h · chat total 1,234.57 of 20 GPU h',
  );
});
