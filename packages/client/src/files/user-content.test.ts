/*
 * Checks `userContent` on mixed parts: one with another type and no `text` is skipped, one without
 * a type counts, and of two attachments with the same id the first gives the name.
 */
import { expect, test } from 'vitest';
import { userContent } from './user-content';

const ID = 'f_abcdefghij2345672345';
const block = (name: string) => `<attachments>\n- ${name} | short | /a | ostrel-file:${ID}\n</attachments>`;

test('a message of parts gives its text, and each file once', () => {
  const parts = [
    { type: 'text', text: `one\n${block('a.png')}` },
    { type: 'image', content: 'skipped' },
    { type: 'input', text: 'two' },
    { content: 'three' },
    block('b.png'),
    null,
  ];
  expect(userContent(parts)).toEqual({
    text: 'one\ntwo\nthree',
    files: [{ id: ID, name: 'a.png', kind: 'image', summary: 'short' }],
  });
  expect(userContent(' alone ')).toEqual({ text: 'alone', files: [] });
});
