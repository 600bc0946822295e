/*
 * Feeds parseModelStarters replies as a model might write them and compares what survives, then
 * pins the values of shortHash, from which the keys are made. Most cases go through labels, which
 * allows 'google' as the one connection and keeps just the labels.
 */
import { expect, test } from 'vitest';
import { parseModelStarters, shortHash } from './model-starters';

const GARDEN = 'Plan what to plant in a shady garden this spring';
const item = (title: string, prompt: string, more = {}) => ({ title, prompt, ...more });

const labels = (reply: string, recent: string[] = []) =>
  parseModelStarters(reply, ['google'], recent).map(({ label }) => label);

test('starters are found in a reply that says more', () => {
  const reply = `Here you are:\n\`\`\`JSON\n${JSON.stringify([
    item(' My \u200B garden\n', GARDEN, { icon: 'home', uses: 'google' }),
  ])}\n\`\`\`\nEnjoy!`;
  expect(parseModelStarters(reply, ['google'], [])).toEqual([
    {
      key: `m:${shortHash(GARDEN)}`,
      icon: 'home',
      action: 'send',
      label: 'My garden',
      text: GARDEN,
      uses: 'google',
    },
  ]);
});

test('what can’t be used is left out, and three are enough', () => {
  const items = [
    'no record',
    item('G', GARDEN),
    item('Too short', 'x'.repeat(29)),
    item('No prompt', `[card ${'x'.repeat(40)}`),
    item('Not allowed', GARDEN, { uses: 'slack' }),
    item('Garden', GARDEN, { icon: 'spade' }),
    item('Same', GARDEN.toUpperCase()),
    item('Cake', 'Find a recipe for a cake without any flour'),
    item('Tax', 'List the papers that my tax return will need'),
    item('Fourth', 'Compare the night trains from Vienna to Rome'),
  ];
  // 'Garden' stays although its icon is unknown, 'Same' differs from it in case alone, and the
  // third hit ends the loop before 'Fourth'.
  expect(labels(JSON.stringify({ starters: items }))).toEqual(['Garden', 'Cake', 'Tax']);
  // The earlier question shares flour, cake and recipe with 'Cake': 3 of its 4 telling words,
  // which is over 0.6. The free place goes to 'Fourth'.
  expect(labels(JSON.stringify(items), ['a flour-free cake recipe'])).toEqual(['Garden', 'Tax', 'Fourth']);
});

// In '] [' the last ']' stands before the first '[', so nothing is cut out; '[{]' gets as far as
// JSON.parse and fails there.
test.each(['', 'Sorry.', '] [', '[{]', '{"starters": 3}'])('"%s" holds none', (reply) => {
  expect(labels(reply)).toEqual([]);
});

test('a hash has eight digits', () => {
  expect([shortHash(''), shortHash('a'), shortHash('foobar')]).toEqual(['811c9dc5', 'e40c292c', 'bf9cf968']);
});
