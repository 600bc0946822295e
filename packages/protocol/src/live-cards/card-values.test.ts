/*
 * Puts small cards through the steps between what a card says and what a press sends:
 * defaultValues, then mergeValues with somebody's edits, then coerceValues or valuesToSend, while
 * formErrors judges values on the side. Most results are compared as the JSON of valuesText,
 * because text also shows the order of the members. The helpers build a new card per call, so the
 * test that pushes to a body touches just its own.
 */
import { expect, test } from 'vitest';
import type { CardNode, CardSpec, FormField } from './card-spec';
import { coerceValues, defaultValues, mergeValues, valuesText, valuesToSend } from './card-values';
import { formErrors } from './form-errors';

const card = (...body: CardNode[]): CardSpec => ({ schema: 'ruvo-ui/1', title: 'T', summary: 'S', body });
const form = (...fields: Omit<FormField, 'label'>[]) =>
  card({ type: 'form', id: 'form', fields: fields.map((field) => ({ label: 'L', ...field })) });

const options = [{ id: 'a', label: '' }];

// These ids would go wrong as keys of a plain object: assigning "__proto__" adds no member, and
// "2" would move ahead of "10". Without a value, the slider starts at its min, 3, and the stepper
// at 0, while the number field leaves no entry. A diff without picks is left out as a whole.
test('a card brings values of its own, in its order and whatever its ids are', () => {
  const spec = card(
    { type: 'section', children: [{ type: 'choice', id: '__proto__', options, value: 'a' }] },
    {
      type: 'form',
      id: 'f',
      fields: [
        { id: '10', kind: 'slider', label: '', min: 3, max: 9 },
        { id: 'constructor', kind: 'text', label: '', value: ' hi ' },
        { id: '2', kind: 'stepper', label: '' },
        { id: 'empty', kind: 'number', label: '' },
      ],
    },
    {
      type: 'diff',
      id: 'd',
      file: 'a',
      hunks: [
        { id: '1', ours: [], theirs: [], choice: 'ours' },
        { id: '2', ours: [], theirs: [], choice: 'edit', lines: ['x', null] },
        { id: '3', ours: [], theirs: [] },
      ],
    },
    { type: 'diff', id: 'open', file: 'b', hunks: [{ id: '1', ours: [], theirs: [] }] },
  );
  const own = '"__proto__":"a","10":3,"constructor":" hi ","2":0';
  const picks = '"d":{"1":"ours","2":{"choice":"edit","lines":["x",""]}}';
  expect(valuesText(defaultValues(spec))).toBe(`{${own},${picks}}`);
  // Setting a key that the map already holds keeps its place, so the edited "2" stays behind
  // "constructor".
  const merged = mergeValues(spec, new Map([['2', '4.50']]));
  expect(valuesText(coerceValues(spec, merged))).toBe(
    `{${own.replace(' hi ', 'hi').replace(':0', ':4.5')},${picks}}`,
  );
});

const spots = [
  { id: '1', label: 'A' },
  { id: '2', label: 'B' },
];

// A value that its input can't show is dropped, not replaced: of ['3', '1'] only '1' stays. In the
// last row the typed '3' has already taken the place of the card's own '1', so dropping it leaves
// nothing.
test.each<[string, CardSpec, unknown, string]>([
  ['on or off', form({ id: 'x', kind: 'toggle', value: true }), undefined, '{"x":true}'],
  [
    'a text with a gap',
    form({ id: 'x', kind: 'text', value: `Ann${'\u00a0'.repeat(99)}I allow it` }),
    undefined,
    '{"x":"Ann [99 × ␣] I allow it"}',
  ],
  [
    'a text with hidden letters',
    form({ id: 'x', kind: 'date', value: '2027\u200b-01-07\u{e0041}\u202e 👩‍💻' }),
    undefined,
    '{"x":"2027-01-07 👩‍💻"}',
  ],
  ['a toggle of another kind', form({ id: 'x', kind: 'toggle', value: 'yes' }), undefined, '{}'],
  ['an option', form({ id: 'x', kind: 'select', options: spots, value: '2' }), undefined, '{"x":"2"}'],
  ['no option', form({ id: 'x', kind: 'select', options: spots, value: '3' }), undefined, '{}'],
  ['a choice of no option', card({ type: 'choice', id: 'x', options: spots, value: '3' }), undefined, '{}'],
  [
    'an option by its number',
    card({ type: 'choice', id: 'x', options: spots, value: 2 }),
    undefined,
    '{"x":"2"}',
  ],
  [
    'options, of which one is none',
    card({ type: 'choice', id: 'x', options: spots, multi: true, value: ['3', '1'] }),
    undefined,
    '{"x":["1"]}',
  ],
  ['an object as text', form({ id: 'x', kind: 'text', value: { a: 1 } }), undefined, '{}'],
  ['a number as text', form({ id: 'x', kind: 'text', value: 30 }), undefined, '{"x":30}'],
  ['what was typed into a field that is gone', form({ id: 'y', kind: 'text' }), 'Ann', '{}'],
  ['an option that is gone', card({ type: 'choice', id: 'x', options: spots, value: '1' }), '3', '{}'],
])('a press takes along only what the inputs can show: %s', (_, spec, typed, sent) => {
  const edits = new Map(typed === undefined ? [] : [['x', typed]]);
  expect(valuesText(coerceValues(spec, mergeValues(spec, edits)))).toBe(sent);
});

test('picks join those that a merge brings, and count before them', () => {
  const hunks = ['a', 'b', 'c'].map((id) => ({ id, ours: [], theirs: [], choice: 'theirs' as const }));
  const spec = card({ type: 'diff', id: 'd', file: 'a', hunks });
  // The edit is a map too, so the two are joined hunk by hunk; another kind of value would replace
  // all the picks. "b" takes the later entry but keeps its place.
  const merged = mergeValues(spec, new Map([['d', new Map([['b', 'ours']])]]));
  expect(valuesText(merged)).toBe('{"d":{"a":"theirs","b":"ours","c":"theirs"}}');
});

const required = true;

// A row without a third entry expects no error. Blanks count as empty in a text, which is trimmed,
// but in a number field '   ' stays as it is and fails as a number. A max of 'many' doesn't stop a
// 1, and a min of -3 doesn't let a rating be 0.
test.each<[Omit<FormField, 'id' | 'label'>, unknown, string?]>([
  [{ kind: 'text', required }, undefined, 'required'],
  [{ kind: 'text', required }, '  ', 'required'],
  [{ kind: 'text' }, '', undefined],
  [{ kind: 'text', maxLength: 2 }, 'abc', 'tooLong'],
  [{ kind: 'longtext' }, 'a'.repeat(2001), 'tooLong'],
  [{ kind: 'toggle', required }, undefined],
  [{ kind: 'toggle', required }, false],
  [{ kind: 'multiselect', options, required }, [], 'required'],
  [{ kind: 'multiselect', options }, ['a', 'b'], 'option'],
  [{ kind: 'multiselect', options }, ['a']],
  [{ kind: 'select', options }, 'b', 'option'],
  [{ kind: 'segmented', options }, 'a'],
  [{ kind: 'number' }, ' 12 '],
  [{ kind: 'number' }, '-.5e1'],
  [{ kind: 'number' }, '12abc', 'number'],
  [{ kind: 'number' }, '0x10', 'number'],
  [{ kind: 'number' }, '1e999', 'number'],
  [{ kind: 'number' }, '   ', 'number'],
  [{ kind: 'number', min: 2 }, '1', 'min'],
  [{ kind: 'stepper', max: 'many' }, 1],
  [{ kind: 'rating', min: -3 }, 0, 'min'],
  [{ kind: 'rating' }, 6, 'max'],
  [{ kind: 'rating', max: 6 }, 6],
])('%j takes %j: %s', (field, value, error) => {
  // The values skip mergeValues, so an unknown option such as 'b' reaches the check instead of
  // being dropped before it.
  const errors = formErrors(form({ id: 'constructor', ...field }), new Map([['constructor', value]]));
  expect([...errors]).toEqual(error ? [['constructor', error]] : []);
});

test('a number that somebody typed, and that may be another one where they live, is none to send', () => {
  // Both fields hold the same text, but one that equals the field's own value is never unclear, so
  // "own" becomes 1.5.
  const spec = form({ id: 'typed', kind: 'number' }, { id: 'own', kind: 'number', value: '1.500' });
  const values = mergeValues(spec, new Map([['typed', '1.500']]));
  const isUnclear = (text: string) => text === '1.500';
  expect([...formErrors(spec, values, isUnclear)]).toEqual([['typed', 'unclear']]);
  // A press that needs no check takes it along as it was typed.
  expect(valuesText(coerceValues(spec, values, isUnclear))).toBe('{"own":1.5,"typed":"1.500"}');
});

test('errors keep the order of the card', () => {
  // In a plain object "1" would come before "b". The slots node has no action, so it needs a pick
  // without being marked as required.
  const spec = form({ id: 'b', kind: 'text', required }, { id: '1', kind: 'text', required });
  spec.body.push({ type: 'calendar_slots', id: 'slot', slots: [] });
  expect([...formErrors(spec, new Map()).keys()]).toEqual(['b', '1', 'slot']);
});

test('when all values are too long for a message, those go that somebody changed', () => {
  const spec = form({ id: 'a', kind: 'text', value: 'x'.repeat(5950) }, { id: 'b', kind: 'text' });
  const sent = (text: string) => {
    const values = valuesToSend(spec, mergeValues(spec, new Map([['b', text]])));
    return values && valuesText(values);
  };
  // Names and punctuation take 15 characters, which leaves 35 for "b". With 35 the JSON is exactly
  // 6000 long and goes whole; with 36 the unchanged "a" drops out and the mark comes in.
  const room = 6000 - 5950 - '{"a":"","b":""}'.length;
  expect(sent('y'.repeat(room))).toHaveLength(6000);
  expect(sent('y'.repeat(room + 1))).toBe(`{"b":"${'y'.repeat(room + 1)}","truncated":true}`);
  expect(sent('y'.repeat(6000))).toBeNull();
});
