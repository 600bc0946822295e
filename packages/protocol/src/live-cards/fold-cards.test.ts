/*
 * Folds short lists of calls into cards and compares each card as one line of text, then patches
 * cards directly with applyPatch. The show and update helpers make calls with or without a result,
 * since a call without one still counts as asked for. foldCards remembers its work by call object,
 * so a test that looks at identity has to pass the same objects again.
 */
import { expect, test } from 'vitest';
import { applyPatch } from './apply-patch';
import type { CardSpec } from './card-spec';
import { type CardCall, cardIndex, foldCards } from './fold-cards';
import { cardActions } from './walk-nodes';

const spec = (title: string, more = {}) =>
  ({ schema: 'ruvo-ui/1', title, summary: 'S', body: [{ type: 'divider' }], ...more }) as CardSpec;
const show = (id: string, title: string, json?: object): CardCall => ({
  id,
  name: 'ui_show',
  args: { spec: spec(title) },
  ...(json && { result: { json } }),
});
const update = (id: string, args: object, json?: object): CardCall => ({
  id,
  name: 'ui_update',
  args: { card_id: 'c', ...args },
  ...(json && { result: { json } }),
});
/**
 * A line reads id, version, title, state, showing call, changing calls; a missing state leaves no
 * gap.
 */
const folded = (...calls: CardCall[]) =>
  [...foldCards(calls).values()].map(({ cardId, version, spec: { title, state }, callId, updates }) =>
    [cardId, `v${version}`, title, state, callId, ...updates].filter(Boolean).join(' '),
  );

test('a card waits for its name', () => {
  const late = update('2', { state: 'new' });
  // Without a card_id in the result the card is filed under "pending:1", so the update for "c"
  // finds no card and is passed over.
  expect(folded(show('1', 'A'), late)).toEqual(['pending:1 v1 A 1']);
  expect(folded(show('1', 'A', {}), late)).toEqual(['pending:1 v1 A 1']);
  expect(folded(show('1', 'A', { card_id: 'c', version: 4 }), late)).toEqual(['c v4 A new 1 2']);
  const text = JSON.stringify({ card_id: 'c', spec: spec('B') });
  // The result may come as text. Its spec, "B", wins over the "A" in the arguments.
  expect(folded({ ...show('1', 'A'), result: { text } })).toEqual(['c v1 B 1']);
});

test('failed calls and what is no card leave nothing', () => {
  const shown = show('1', 'A', { card_id: 'c' });
  expect(folded(show('1', 'A', { ok: false, card_id: 'c' }), update('2', { state: 'new' }))).toEqual([]);
  expect(
    folded({ id: '1', name: 'ui_show', args: null }, { id: '2', name: 'ui_show', args: { spec: [] } }),
  ).toEqual([]);
  expect(folded(shown, update('2', { state: 'new' }, { ok: false }))).toEqual(['c v1 A 1']);
  expect(folded(shown, { ...shown, id: '2', name: 'terminal' })).toEqual(['c v1 A 1']);
});

test('each change makes the next version', () => {
  const shown = show('1', 'A', { card_id: 'c', version: 1 });
  // Only a whole spec in the result moves the version. Call 2 brings one without a version, so 1
  // becomes 2. Call 3 brings none, so its 9 is ignored and its patch and state are shown as asked
  // for. Call 4 has no text as card_id in its arguments, so the result's "c" counts, and its spec
  // "D" replaces the base along with the state "new".
  const calls = [
    shown,
    update('2', {}, { spec: spec('B') }),
    update('3', { patch: [{ id: '$card', set: { title: 'C' } }], state: 'new' }, { version: 9 }),
    update('4', { card_id: 7, spec: spec('D') }, { card_id: 'c' }),
  ];
  expect(folded(...calls)).toEqual(['c v2 D 1 2 3 4']);
  expect(folded(...calls.slice(0, 3))).toEqual(['c v2 C new 1 2 3']);
  expect(folded(...calls, show('5', 'E', { card_id: 'c' }))).toEqual(['c v1 E 5']);
  const { byCall, hidden } = cardIndex(foldCards(calls));
  expect([...byCall.keys()]).toEqual(['1']);
  expect([...hidden]).toEqual(['2', '3', '4']);
});

test('a card stays the same object while its calls do', () => {
  const calls = [
    show('1', 'A', { card_id: 'c' }),
    update('2', { state: 'new' }),
    show('3', 'B', { card_id: 'd' }),
  ];
  const before = foldCards(calls);
  const after = foldCards([...calls, update('4', { card_id: 'd', state: 'new' })]);
  expect(after.get('c')).toBe(before.get('c'));
  expect(after.get('d')).not.toBe(before.get('d'));
  // An equal copy of the first call is not found in the memory, so "c" is made anew, and so is
  // what builds on it.
  const [first, ...others] = calls;
  expect(foldCards([{ ...first! }, ...others]).get('c')).not.toBe(before.get('c'));
});

test('a patch reaches every part by its id', () => {
  const card = spec('T', {
    body: [
      { type: 'section', id: 's', children: [{ type: 'row', id: 'both', title: 'R' }, 7, null] },
      { type: 'form', id: 'f', fields: [{ id: 'x', label: 'X' }, 'no field'] },
      { type: 'tabs', tabs: 'none' },
    ],
    actions: [
      { id: 'both', label: 'A' },
      { id: 'go', label: 'G' },
    ],
  });
  const given = JSON.stringify(card);
  // Ops run in order, and errors name them by index. "both" reaches the row in the body, not the
  // action of the same id, and its type and id stay. Once op 1 has removed "go", op 4 finds
  // nothing under that id.
  const patched = applyPatch(card, [
    { id: 'both', set: { title: 'S', type: 'text', id: 'other', extra: [1] } },
    { id: 'go', remove: 1 },
    { id: 'x', set: { label: 'Y' } },
    { id: 's', set: ['no object'] },
    { id: 'go', set: { label: 'H' } },
    { id: 7 },
    { id: '$card', set: { schema: 'x', body: [], title: 'New' } },
    { id: '$card', remove: true },
  ]);
  expect(JSON.parse(JSON.stringify(patched))).toEqual({
    spec: {
      ...card,
      title: 'New',
      body: [
        {
          type: 'section',
          id: 's',
          children: [{ type: 'row', id: 'both', title: 'S', extra: [1] }, 7, null],
        },
        { type: 'form', id: 'f', fields: [{ id: 'x', label: 'Y' }, 'no field'] },
        { type: 'tabs', tabs: 'none' },
      ],
      actions: [{ id: 'both', label: 'A' }],
    },
    errors: [
      {
        code: 'bad_ref',
        path: 'patch[4].id',
        message: 'no node, field, step, hunk or action with id "go"',
      },
      { code: 'bad_schema', path: 'patch[5]', message: 'each op is {id, set} or {id, remove: true}' },
      { code: 'bad_value', path: 'patch[7]', message: 'the card itself cannot be removed' },
    ],
  });
  expect(JSON.stringify(card)).toBe(given);
});

test('no nesting is too deep', () => {
  let body: unknown[] = [{ type: 'buttons', actions: [{ id: 'a' }] }];
  // Each round wraps the body once more, so the button lies under 100,000 sections, where a walk
  // by recursion would overflow the stack.
  for (let depth = 0; depth < 100_000; depth++) body = [{ type: 'section', children: body }];
  const deep = spec('T', { body });
  expect(cardActions(deep)).toEqual([{ id: 'a' }]);
  const { errors, spec: same } = applyPatch(deep, [{ id: 'a', remove: true }]);
  expect(errors).toEqual([{ code: 'bad_schema', path: '', message: 'spec must be plain JSON' }]);
  expect(same).toBe(deep);
});
