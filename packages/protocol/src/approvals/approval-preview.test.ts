/*
 * Checks how approval arguments become a target, labelled rows and readable text, both shortened
 * and whole.
 */
import { expect, it } from 'vitest';
import { approvalView, humanizeValue } from './approval-preview';

it('shows whom an action is for and its first arguments', () => {
  const argsPreview = {
    _trace: 'x',
    idempotencyKey: 'x',
    idempotency_key: 'x',
    executionGeneration: 3,
    amountMinor: 1200,
    pay_to: 'a',
    Customer: { display_name: 'Ann', email: 'ann@example.com' },
    note: '',
    sendNow: true,
  };
  // Internal keys and the empty note drop out first. Four rows remain, so a limit of 2 hides 2.
  // `Customer` matches the target key whatever its case.
  expect(approvalView({ argsPreview }, 2)).toEqual({
    target: 'Ann <ann@example.com>',
    rows: [
      { key: 'amountMinor', label: 'Amount minor', value: '1200' },
      { key: 'pay_to', label: 'Pay to', value: 'a' },
    ],
    hidden: 2,
  });
  expect(approvalView({ argsPreview: { ID: 'x' } })).toEqual({ target: null, rows: [], hidden: 0 });
  expect(approvalView({})).toEqual({ target: null, rows: [], hidden: 0 });
});

it.each([
  [true, 'Yes'],
  [' a\n b ', 'a b'],
  [null, ''],
  [['a', 'b', 'c', 'd'], 'a, b, c, d'],
  [['a', 'b', '', 'c', 'd', 'e'], 'a, b, c, +2 more'],
  [{ id: 7, address: 'Main St' }, 'Main St'],
  [{ line_count: 2, draft: false, tags: ['x'], a: 'b', c: 'd' }, 'line count: 2, draft: No, a: b'],
  [{ name: 'ann@example.com', email: 'ann@example.com' }, 'ann@example.com'],
  [[[[{ name: 'too deep' }]]], ''],
  [[[['deep']]], 'deep'],
  ['a'.repeat(161), `${'a'.repeat(157)}…`],
  [`${'a'.repeat(156)}😀aaa`, `${'a'.repeat(156)}…`],
])('writes %j as %j', (value, text) => {
  // Blank elements go before counting, so five remain and three are shown. A record inside three
  // lists is too deep, but a plain text there is still written. Clipping 161 characters leaves
  // 157, or 156 where the cut would split an emoji.
  expect(humanizeValue(value)).toBe(text);
});

it('shows all of it where somebody decides about it', () => {
  const value = {
    to: ['a', 'b', 'c', 'd', 'e', { name: 'Ann', email: 'ann@example.com' }],
    files: [[[[{ name: 'a.pdf', size: 7 }]]]],
    text: `${'a'.repeat(200)}\n b`,
  };
  expect(humanizeValue(value, { whole: true })).toBe(
    `to: a\nb\nc\nd\ne\nAnn <ann@example.com>\nfiles: name: a.pdf, size: 7\ntext: ${value.text}`,
  );
  // A list as `email` rules out the short "name <email>" form, which would lose the address.
  expect(humanizeValue({ name: 'Ann', email: ['bob@example.com'] }, { whole: true })).toContain('bob@');
  // A lone id gets no row in the short view, but does here.
  expect(approvalView({ argsPreview: { id: 7 } }, 9, { whole: true }).rows).toHaveLength(1);
});
