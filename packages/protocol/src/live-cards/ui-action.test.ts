/*
 * Checks that a press on a card survives the trip through one line of message text: parseUiAction
 * reads such lines, uiActionText writes them, and the last test feeds a written line back to the
 * reader. Lines that only resemble a press must come back as null.
 */
import { expect, test } from 'vitest';
import { parseUiAction, uiActionText } from './ui-action';

test('a press on a card is read with what was filled in', () => {
  expect(parseUiAction(' [card trip-1 v12] user pressed "Book it" (book.now) with {"seat":\n"4a"} ')).toEqual(
    {
      type: 'ui_action',
      card_id: 'trip-1',
      version: 12,
      action_id: 'book.now',
      label: 'Book it',
      values: { seat: '4a' },
    },
  );
  expect(parseUiAction('[card a v1] user pressed "" (b)')).toMatchObject({ label: '', values: {} });
});

test.each([
  'Why does "[card a v1] user pressed" stand there?',
  '[card a v1234567] user pressed "Yes" (b)',
  `[card ${'a'.repeat(65)} v1] user pressed "Yes" (b)`,
  '[card a v1] user pressed "Yes" (b) with [1]',
  '[card a v1] user pressed "Yes" (b) with {oops}',
  '[card a v1] user pressed "Yes" (b) and more',
])('an ordinary message is no press: %s', (text) => expect(parseUiAction(text)).toBeNull());

test('a press is written as it is read', () => {
  const press = { card_id: 'pending:t-1', version: 3, action_id: 'go' };
  const values = new Map<string, unknown>([
    ['z', 'é'],
    ['10', new Map([['h', 'ours']])],
    ['gone', undefined],
  ]);
  // Each double quote and the newline turn into ', so the start takes 9 units and 51 of the 70 x
  // fill the label up to 60. The map keeps z before 10, and the undefined entry drops out.
  const line = uiActionText({ ...press, label: `Say "hi"\n${'x'.repeat(70)}`, values });
  expect(line).toBe(
    `[card pending:t-1 v3] user pressed "Say 'hi''${'x'.repeat(51)}" (go) with {"z":"é","10":{"h":"ours"}}`,
  );
  expect(parseUiAction(line)).toMatchObject({ ...press, values: { z: 'é', 10: { h: 'ours' } } });
  expect(uiActionText({ ...press, label: 'Go', values: new Map() })).toBe(
    '[card pending:t-1 v3] user pressed "Go" (go)',
  );
});
