/*
 * Runs validateCard on small cards and compares the complete list of errors, so a missing error,
 * an extra one or a changed order fails a test. Most cases start from one minimal valid card and
 * override a few members through inCard or inBody, which turn each error into one line of text.
 * The tests go from size and shape to the head, the actions, the limits on nodes and nesting, and
 * last a table with one node per case.
 */
import { expect, test } from 'vitest';
import { NODE_KINDS, UI_GLYPHS } from './ui-words';
import { validateCard } from './validate-card';

/**
 * Pure ASCII, so its JSON has as many bytes as characters; the size test counts on that.
 */
const small = { schema: 'ruvo-ui/1', title: 'T', summary: 'S', body: [{ type: 'divider' }] };
/**
 * A fault of the whole spec has an empty path, which leaves the blank before the colon in "too_big
 * : spec is".
 */
const errorsOf = (spec: unknown) =>
  validateCard(spec).map(({ code, path, message }) => `${code} ${path}: ${message}`);
const inCard = (more: object) => errorsOf({ ...small, ...more });
const inBody = (...body: unknown[]) => inCard({ body });

test('the smallest card is valid', () => {
  expect(errorsOf(small)).toEqual([]);
  // Each emoji is two UTF-16 code units, so 60 of them fill the title's 120 exactly. A null
  // subtitle counts as absent, and an unknown member is let through.
  expect(inCard({ done: true, subtitle: null, title: '🎉'.repeat(60), other: {} })).toEqual([]);
});

test('the size counts the bytes of the whole card', () => {
  // What is left for the value of "more" once its key, quotes and comma are counted.
  const room = 32768 - JSON.stringify({ ...small, more: '' }).length;
  expect(inCard({ more: 'x'.repeat(room) })).toEqual([]);
  // The é is one character but two bytes, which makes 32769. The number as title goes unreported,
  // because a card that is too big is not looked at further.
  expect(inCard({ more: `${'x'.repeat(room - 1)}é`, title: 777 })).toEqual([
    'too_big : spec is 32769 bytes; the limit is 32768. Put long content in a file and link it.',
  ]);
});

const cycle: unknown[] = [];
cycle.push(cycle);

// The cycle and the bigint make JSON.stringify throw. The list, null and undefined get past the
// size check and fail only for not being an object.
test.each([
  [[], 'spec must be an object'],
  [null, 'spec must be an object'],
  [undefined, 'spec must be an object'],
  [cycle, 'spec must be plain JSON'],
  [{ ...small, more: 1n }, 'spec must be plain JSON'],
])('what is no card: %#', (spec, message) => expect(errorsOf(spec)).toEqual([`bad_schema : ${message}`]));

test('what is wrong with a whole card, in order', () => {
  // The 121 blanks are reported twice, as empty and as too long, while the blank summary gets one
  // error because its length rule is skipped. "constructor" is a name every plain object inherits,
  // so a lookup by bare key would wrongly find it. A null tone is an error although a null
  // subtitle is not.
  const broken = {
    schema: 'ruvo-ui/2',
    title: ' '.repeat(121),
    subtitle: 7,
    glyph: 'constructor',
    state: 'x'.repeat(25),
    tone: null,
    summary: ' ',
    done: 1,
  };
  const head = [
    'bad_schema schema: schema must be "ruvo-ui/1"',
    'bad_schema title: must not be empty',
    'text_too_long title: at most 120 characters (got 121)',
    'bad_schema subtitle: must be a string',
    `bad_value glyph: glyph must be one of ${UI_GLYPHS.join(', ')}`,
    'text_too_long state: at most 24 characters (got 25)',
    'bad_value tone: tone must be neutral, working, success, warning or danger',
    'missing_summary summary: summary (one plain line that stands in for the card) is required',
    'bad_value done: done must be a boolean',
  ];
  // An empty body ends the check, so the empty actions list, an error elsewhere, is not mentioned
  // here.
  expect(errorsOf({ ...broken, body: [], actions: [] })).toEqual([
    ...head,
    'bad_schema body: body must be a non-empty array of nodes',
  ]);
  const primary = { style: 'primary', label: 'Go' };
  // String() would throw on an object whose toString is 1, yet the message must still name it.
  // "later" is no error although the row naming it comes before its definition. The buttons node
  // claims "a" first, so the card's own "a" is the duplicate.
  const rest = {
    title: 'A Practice test for Friday',
    body: [
      { type: 'row', title: 'R', action: { toString: 1 } },
      { type: 'row', title: 'R', action: 'later' },
      { type: 'buttons', actions: [{ id: 'a', ...primary }] },
    ],
    actions: [{ id: 'later', ...primary }, { id: 'a', ...primary, disabled: true }, 7],
  };
  // The order follows the passes: the card's actions, then unresolved references, then the count
  // of primaries, and the title last.
  expect(inCard(rest)).toEqual([
    'duplicate_id actions[1].id: action id "a" is used twice',
    'bad_schema actions[2]: action must be an object',
    'bad_ref body[0].action: action "[object Object]" is not defined; add it to actions (card or a buttons node)',
    'multiple_primary actions: one primary action at a time; make the others secondary',
    'use_prebuilt title: approvals, permissions, quizzes and flashcards have built-in cards: call their tool (make_quiz, make_flashcards) or just run the action and let the approval card ask',
  ]);
});

// Whole words count, in any position: "Approved" and "Allowance" pass, while "Don't allow" and a
// label with blanks in front are still caught.
test.each([
  ['Approved', true],
  ['Allowance', true],
  ['  approve all', false],
  ["Don't allow", false],
  ['Grant access', false],
])('a button may be called %j: %s', (label, fine) => {
  const errors = validateCard({ ...small, actions: [{ id: 'a', label }] });
  expect(errors.map(({ code, path }) => `${code} ${path}`)).toEqual(
    fine ? [] : ['use_prebuilt actions[0].label'],
  );
});

test('what must be held says what is consented to', () => {
  const label = 'Delete';
  // One action more than allowed. The fifth is not taken in, so the row that names it gets a
  // bad_ref as well. A hold of "yes" does not count as true, and a consent of one blank counts as
  // empty even where the style is not destructive.
  const actions = [
    { id: 'a', label, style: 'destructive', hold: 'yes' },
    { id: 'b', label, hold: true, consent: ' ' },
    { id: 'c', label, style: 'loud' },
    { label },
    { id: 'fifth', label },
  ];
  expect(inCard({ body: [{ type: 'row', title: 'R', action: 'fifth' }], actions })).toEqual([
    'too_many actions: at most 4 actions',
    'destructive_needs_hold actions[0].hold: a destructive action needs hold: true and a consent line',
    'bad_schema actions[1].consent: must not be empty',
    'bad_value actions[2].style: style must be primary, secondary or destructive',
    'bad_value actions[3].id: action id is required (1-40 chars of letters, digits, _ . : -)',
    'bad_ref body[0].action: action "fifth" is not defined; add it to actions (card or a buttons node)',
  ]);
  // Leaving actions out is fine, as in the smallest card; an empty list is not.
  expect(inCard({ actions: [] })).toEqual(['bad_schema actions: actions must be a non-empty array']);
});

test('no more than 200 nodes and 20 errors', () => {
  // Index 200 is the 201st node. The four after it add no errors of their own.
  expect(inBody(...Array(205).fill({ type: 'divider' }))).toEqual([
    'too_many_nodes body[200]: at most 200 nodes',
  ]);
  // Each of the 25 nodes is wrong, but the list stops at 20. As text the type is 7, nothing for
  // null, then "x," for the inner list with its empty list, which joins to "7,,x,".
  const errors = inBody(...Array(25).fill({ type: [7, null, ['x', []]] }));
  expect(errors).toHaveLength(20);
  expect(errors[19]).toBe(
    `unknown_type body[19].type: unknown node type "7,,x,"; use one of ${NODE_KINDS.join(', ')}`,
  );
  // At two brackets a level this is about 10,000 bytes, well within the size limit, so it reaches
  // the node check and must give one error instead of overflowing the stack.
  let deep: unknown[] = [];
  for (let depth = 0; depth < 5000; depth++) deep = [deep];
  expect(inBody({ type: deep })).toHaveLength(1);
});

const section = (child: unknown): unknown => ({ type: 'section', children: [child] });

test('containers nest four deep', () => {
  // Four sections around the node, so a divider inside is still allowed and a section inside is
  // the fifth.
  const nested = (node: unknown) => section(section(section(section(node))));
  expect(inBody(nested({ type: 'divider' }))).toEqual([]);
  const at = 'body[0].children[0].children[0].children[0].children[0]';
  // The fifth section has its own title checked, but its children are not entered: the null child
  // gives no error.
  expect(inBody(nested({ type: 'section', title: 7, children: [null] }))).toEqual([
    `bad_schema ${at}.title: must be a string`,
    `too_deep ${at}: sections nest at most 4 deep`,
  ]);
});

/**
 * Carries both label and title, so it serves choices, comparisons and checklists alike. In the
 * choice [null, a, a] the first entry lacks label and id, and the last is reported because its id
 * is already taken.
 */
const option = (id: unknown, more = {}) => ({ id, label: 'L', title: 'T', ...more });
/**
 * The extra members are spread last, so an id of undefined removes "f". Field ids share one space
 * with node ids, which is why a field called "form" collides with its own form. The slider given
 * only a max fails for want of a min, and its null value is judged as a value, not as absent.
 */
const field = (more: object) => ({ type: 'form', id: 'form', fields: [{ id: 'f', label: 'L', ...more }] });
/**
 * A hunk with two empty sides is valid, and before may be left out, though a null before is an
 * error. A side of 201 lines gets one error for the side, not one for each line.
 */
const line = { ours: [], theirs: [] };

// Each row is a name, a node and its expected errors, where an empty list means the node is valid.
// The node stands alone at body[0] in a card without actions, so the choice's action "no" cannot
// resolve, and that error comes after the node's own. Where a bound is itself wrong, the check
// goes on with a usable one: seven columns are cut to 6 before the cells are counted, and a meter
// with max 0 has its value of 50 accepted. A meter without max ends at 100, so 150 fails there but
// passes with max 200.
test.each<[string, unknown, string[]]>([
  ['no object', null, ['bad_schema body[0]: node must be an object']],
  [
    'its id reserved',
    { type: 'divider', id: '$card' },
    ['duplicate_id body[0].id: id "$card" is used twice'],
  ],
  [
    'its id null',
    { type: 'divider', id: null },
    ['bad_value body[0].id: ids are 1-40 chars of letters, digits, _ . : -'],
  ],
  [
    'a choice of one',
    { type: 'choice', options: [7], action: 'no' },
    [
      'bad_value body[0].id: a choice node needs an id (its value is sent back under it)',
      'bad_schema body[0].options: options must be an array with at least 2 item(s)',
      'bad_ref body[0].action: action "no" is not defined; add it to actions (card or a buttons node)',
    ],
  ],
  [
    'a choice between no options',
    { type: 'choice', id: 'c', options: [null, option('a'), option('a')] },
    [
      'bad_schema body[0].options[0].label: label is required',
      'bad_value body[0].options[0].id: option ids must be unique (1-40 chars)',
      'bad_value body[0].options[2].id: option ids must be unique (1-40 chars)',
    ],
  ],
  [
    'a comparison',
    {
      type: 'compare',
      id: 'c',
      options: [
        option('a', { recommended: 1, url: 'ruvo-file:a', points: [null] }),
        option('b', { recommended: true, url: 'http://a.b', image: 'HTTPS://a.b' }),
      ],
    },
    [
      'bad_schema body[0].options[0].points[0]: points[0] is required',
      'bad_url body[0].options[1].url: url must be an https: URL',
      'bad_value body[0].options: at most one option is recommended',
      'bad_ref body[0].action: compare needs action: the action id sent when an option is picked',
    ],
  ],
  [
    'a table',
    { type: 'table', columns: Array(7).fill('c'), rows: [Array(6).fill(null), [7]] },
    [
      'too_many body[0].columns: at most 6 items',
      'bad_schema body[0].rows[1]: each row needs exactly 6 cells',
    ],
  ],
  [
    'a table without columns',
    { type: 'table', rows: [[], ['a']] },
    [
      'bad_schema body[0].columns: columns must be an array with at least 1 item(s)',
      'bad_schema body[0].rows[1]: each row needs exactly 0 cells',
    ],
  ],
  ['an empty graph', { type: 'graph', graph: { items: [] } }, []],
  ['a chart', { type: 'graph', graph: { type: 'bar' } }, []],
  [
    'no graph',
    { type: 'graph', graph: {} },
    [
      'bad_schema body[0].graph: graph is a ```graph spec ({items:[...]}) or a ```chart spec ({type, labels, series})',
    ],
  ],
  [
    'commits',
    {
      type: 'commit_graph',
      branches: [{ name: 'main' }],
      commits: [
        { id: 'a', branch: 0, message: 'M', parents: ['b', 7] },
        { id: 'b', branch: 1, message: 'M', parents: ['a'] },
        { id: 'b', branch: 0, message: 'M', parents: 'b' },
      ],
    },
    [
      'bad_ref body[0].commits[0].parents: parent "b" must be an earlier commit in the list (oldest first)',
      'bad_ref body[0].commits[0].parents: parent "7" must be an earlier commit in the list (oldest first)',
      'bad_ref body[0].commits[1].branch: branch is an index into branches',
      'bad_schema body[0].commits[2].parents: parents is a list of at most 2 earlier commit ids',
    ],
  ],
  [
    'a diff',
    {
      type: 'diff',
      id: 'd',
      file: 'a',
      hunks: [
        { id: 'h', ours: Array(201).fill(null), before: null, choice: 'none' },
        { ...line, id: 'h', lines: [7] },
      ],
    },
    [
      'too_many body[0].hunks[0].ours: at most 200 lines',
      'bad_schema body[0].hunks[0].theirs: theirs must be an array of lines',
      'bad_schema body[0].hunks[0].before: before must be an array of lines',
      'bad_value body[0].hunks[0].choice: choice must be ours, theirs, both or edit',
      'bad_value body[0].hunks[1].id: hunk ids must be unique (1-40 chars)',
      'bad_schema body[0].hunks[1].lines[0]: must be a string',
    ],
  ],
  [
    'figures',
    { type: 'stat', items: [{ label: 'L' }, { id: null, label: 'L', value: 'V' }] },
    [
      'bad_value body[0].items[1].id: ids must be unique (1-40 chars)',
      'bad_schema body[0].items[0].value: value is required',
    ],
  ],
  ['a meter up to 200', { type: 'meter', label: 'L', value: 150, max: 200 }, []],
  [
    'a meter that is too full',
    { type: 'meter', label: 'L', value: 150 },
    ['bad_value body[0].value: value must be a number from 0 to max'],
  ],
  [
    'a meter up to 0',
    { type: 'meter', label: 'L', value: 50, max: 0, shape: 'round' },
    [
      'bad_value body[0].max: max must be a number above 0 (100 by default)',
      'bad_value body[0].shape: shape must be bar or ring',
    ],
  ],
  [
    'prices',
    { type: 'price_breakdown', items: [{ label: 'L', amount: '1' }], total: {} },
    ['bad_schema body[0].total.amount: amount is required'],
  ],
  [
    'tabs',
    {
      type: 'tabs',
      tabs: [
        { label: 'L', children: [{}] },
        { id: 'a', label: 'L', children: [] },
      ],
      value: 'b',
    },
    [
      'bad_value body[0].tabs[0].id: ids must be unique (1-40 chars)',
      `unknown_type body[0].tabs[0].children[0].type: unknown node type "undefined"; use one of ${NODE_KINDS.join(', ')}`,
      'bad_schema body[0].tabs[1].children: children must be an array with at least 1 item(s)',
      'bad_ref body[0].value: value must be the id of one of the tabs',
    ],
  ],
  [
    'a link to a file',
    { type: 'link', url: 'ruvo-file:a', title: 'T' },
    ['bad_url body[0].url: url must be an https: URL'],
  ],
  [
    'a link in capitals',
    { type: 'link', url: 'HTTPS://a.b', title: 'T' },
    ['bad_url body[0].url: url must be an https: URL'],
  ],
  [
    'a picture',
    { type: 'image', src: 'https://me@a.b', alt: '' },
    [
      'bad_url body[0].src: src must be an https: URL or a ruvo-file:<id> ref',
      'bad_schema body[0].alt: must not be empty',
    ],
  ],
  ['a checklist', { type: 'checklist', id: 'c', items: [option('a')], value: [] }, []],
  [
    'a checklist with something else checked',
    { type: 'checklist', id: 'c', items: [option('a')], value: ['a', 'b'] },
    ['bad_ref body[0].value: value is the list of checked item ids'],
  ],
  [
    'a field without a kind',
    field({}),
    [
      'bad_value body[0].fields[0].kind: kind must be one of text, longtext, number, date, time, datetime, toggle, select, slider, rating, stepper, segmented, multiselect',
    ],
  ],
  [
    'a field without an id',
    field({ id: undefined, kind: 'text' }),
    ['bad_value body[0].fields[0].id: every field needs an id'],
  ],
  [
    'a field with the id of a node',
    field({ id: 'form', kind: 'text' }),
    ['duplicate_id body[0].fields[0].id: id "form" is used twice'],
  ],
  ['a rating', field({ kind: 'rating', max: 10 }), []],
  [
    'a rating with half a star',
    field({ kind: 'rating', max: 5.5, value: '3' }),
    [
      'bad_value body[0].fields[0].max: a rating has 3 to 10 stars (max; 5 by default)',
      'bad_value body[0].fields[0].value: a rating value is a number',
    ],
  ],
  [
    'a slider',
    field({ kind: 'slider', max: 3, step: 0, value: null }),
    [
      'bad_value body[0].fields[0].min: a slider needs numeric min and max (min < max)',
      'bad_value body[0].fields[0].step: step must be a number above 0',
      'bad_value body[0].fields[0].value: a slider value is a number',
    ],
  ],
  [
    'segments',
    field({ kind: 'segmented', options: Array(5).fill(option('a')), value: 'x'.repeat(2001) }),
    [
      'too_many body[0].fields[0].options: at most 4 items',
      'text_too_long body[0].fields[0].value: at most 2000 characters (got 2001)',
    ],
  ],
  [
    'many choices',
    field({ kind: 'multiselect', options: [option('')], value: 'a' }),
    [
      'bad_value body[0].fields[0].options[0].id: option ids are 1-40 chars',
      'bad_value body[0].fields[0].value: a multiselect value is a list of option ids',
    ],
  ],
])('a node: %s', (_, node, errors) => expect(inBody(node)).toEqual(errors));
