/*
 * Checks which of the server's suggestions are kept, and in which places they show once newer ones
 * arrive.
 */
import { expect, test } from 'vitest';
import { inTheirPlaces, readStarters } from './starter-answer';

const starter = (key: string, more = {}) => ({
  key,
  icon: 'spade',
  action: 'send',
  label: key,
  text: `The ${key}`,
  ...more,
});

test('what can’t be shown is left out', () => {
  const mail = starter('mail', { connect: { id: 'google', name: 'Google' } });
  // In turn: no label or text, no record at all, and a service without a name.
  const odd = [{ key: 'odd' }, null, starter('post', { connect: { id: 'google' } })];
  const answer = { starters: [starter('garden'), mail, ...odd], refreshing: true };
  expect(readStarters(answer)).toEqual({ starters: [starter('garden'), mail], refreshing: true });
});

test.each([null, 'Sorry', { starters: {} }])('%j suggests nothing', (answer) => {
  expect(readStarters(answer)).toEqual({ starters: [], refreshing: false });
});

// Each letter is a key. In the first row a and b keep their places, while x and y fill those of c
// and d. In the second, two places stay empty and close up. In the third, c and d find no free
// place and go to the end.
test.each([
  ['abcd', 'xbya', 'abxy'],
  ['abcd', 'xy', 'xy'],
  ['ab', 'cbad', 'abcd'],
])('of "%s" and then "%s", "%s" show', (shown, next, expected) => {
  const starters = (keys: string) =>
    readStarters({ starters: [...keys].map((key) => starter(key)) }).starters;
  expect(
    inTheirPlaces(starters(shown), starters(next))
      .map(({ key }) => key)
      .join(''),
  ).toBe(expected);
});
