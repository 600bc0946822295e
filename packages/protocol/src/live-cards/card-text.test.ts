/*
 * Checks the text form of cards together with the replies that choose from it. One card goes
 * through `cardText`, and the options that come back are then fed to `matchReply`, so the numbers
 * printed and the numbers understood are tested as a pair. A table of single nodes follows, which
 * covers `nodeText`.
 */
import { expect, test } from 'vitest';
import type { CardNode, CardSpec } from './card-spec';
import { cardText, matchReply, nodeText } from './card-text';
import { valuesText } from './card-values';

/**
 * Serves several kinds of node at once: a choice and a checklist read `label`, a compare reads
 * `title`, `price` and `recommended`.
 */
const options = [
  { id: 'a', label: 'A', title: 'A', price: '€3', recommended: true },
  { id: 'b', label: 'B', title: 'B' },
];
/**
 * "go" is held and is used by both the choice and the compare. The slots name no action, and "off"
 * is disabled.
 */
const card: CardSpec = {
  schema: 'ruvo-ui/1',
  title: 'Trip',
  state: 'booked',
  summary: 'To the sea',
  body: [
    {
      type: 'section',
      title: 'Where',
      children: [{ type: 'choice', id: 'c', options, action: 'go', multi: true }],
    },
    { type: 'compare', id: 'd', options, action: 'go' },
    { type: 'calendar_slots', id: 's', slots: [{ id: 'x', day: 'Mon', time: '9:00' }] },
    { type: 'buttons', actions: [{ id: 'go', label: 'Go', hold: true }] },
  ],
  actions: [
    { id: 'no', label: 'Cancel' },
    { id: 'off', label: 'Off', disabled: true },
  ],
};

test('a card as text with options to reply with', () => {
  const { text, options } = cardText(card);
  // The slot is a plain line because nothing can be done with it. "Go" gets no number of its own,
  // as options 1 to 4 already perform it, and "Off" is missing because it is disabled.
  expect(text.split('\n')).toEqual([
    'Trip (booked)',
    'To the sea',
    'Where:',
    '- Mon 9:00',
    '1. A (reply "1 yes" to confirm)',
    '2. B (reply "2 yes" to confirm)',
    '3. A €3 (recommended) (reply "3 yes" to confirm)',
    '4. B (reply "4 yes" to confirm)',
    '5. Cancel',
  ]);
  // A choice with `multi` sends a list, a compare a single id, and a plain button no values.
  expect(options.map(({ action_id, values }) => [action_id, values && valuesText(values)])).toEqual([
    ['go', '{"c":["a"]}'],
    ['go', '{"c":["b"]}'],
    ['go', '{"d":"a"}'],
    ['go', '{"d":"b"}'],
    ['no', undefined],
  ]);
  // A card that is done keeps its lines but offers nothing to reply with.
  expect(cardText({ ...card, state: '', summary: '', done: true })).toEqual({
    text: 'Trip\nWhere:\n- Mon 9:00',
    options: [],
  });

  for (const reply of ['2 yes', '2y', ' 2 CONFIRM! ', '2 yes.']) {
    expect(matchReply(reply, options)).toBe(options[1]);
  }
  // Option 2 is held, so its number alone isn't enough; option 5 isn't, and its number will do.
  expect(matchReply('2', options)).toBe('confirm');
  expect(matchReply('5.', options)).toBe(options[4]);
  // Three digits, another word, a spelled-out number, a number without an option, and nothing at
  // all.
  expect(['100', '2 ok', 'two', '7', ''].map((reply) => matchReply(reply, options))).toEqual(
    Array(5).fill(null),
  );
});

const hunk = { id: 'h', ours: [], theirs: [] };

// The table has 12 rows, of which 10 are shown, and its null cells become empty. The choice gives
// no text even though it names an action, because a node alone is rendered as part of a finished
// card.
test.each<[CardNode, string]>([
  [{ type: 'row', title: 'A', value: '1', detail: 'b' }, '- A: 1 (b)'],
  [{ type: 'list', items: ['a', 'b'], ordered: true }, '1. a\n2. b'],
  [{ type: 'table', columns: ['a', 'b'], rows: Array(12).fill(['1', null]) }, `a | b${'\n1 | '.repeat(10)}`],
  [{ type: 'diff', id: 'd', file: 'a', hunks: [hunk], resolved: true }, '- a: 1 conflict (resolved)'],
  [{ type: 'diff', id: 'd', file: 'a', hunks: [hunk, hunk] }, '- a: 2 conflicts'],
  [{ type: 'meter', label: 'L', value: 30 }, 'L: 30/100'],
  [
    {
      type: 'form',
      id: 'f',
      fields: [
        { id: 'a', kind: 'toggle', label: 'A', value: false },
        { id: 'b', kind: 'text', label: 'B' },
      ],
    },
    '- A: false\n- B',
  ],
  [
    { type: 'price_breakdown', items: [{ label: 'A', amount: '1' }], total: { amount: '1' } },
    'A: 1\nTotal: 1',
  ],
  [{ type: 'checklist', id: 'c', items: options, value: ['b'] }, '[ ] A\n[x] B'],
  [{ type: 'choice', id: 'c', options, action: 'go' }, ''],
  [{ type: 'divider' }, ''],
])('a node as text: %j', (node, text) => expect(nodeText(node)).toBe(text));
