/*
 * Checks that a stored message is split into what the person typed and the files listed in its
 * block, with picture lines taken out. One template wraps the lines under test, and a time limit
 * guards the patterns against slow input.
 */
import { expect, it } from 'vitest';
import { parseAttachments } from './attachments';

const ID = 'f_abcdefghij2345672345';
const LINK = `ostrel-file:${ID}`;
/**
 * "lost" stands after the block to show that text there is not returned.
 */
const message = (...lines: string[]) =>
  `See these\n\n<attachments>\n${lines.join('\n')}\n</attachments>\nlost`;

it.each([
  [
    `- a | b.txt | short | /files/b.txt | ${LINK}`,
    { name: 'a | b.txt', summary: 'short', path: '/files/b.txt' },
  ],
  [`-  | short | /files/b.txt | ${LINK}`, { name: 'b.txt', summary: 'short', path: '/files/b.txt' }],
  [`- b.txt | /files/b.txt | ${LINK}`, { name: 'b.txt', summary: '', path: '/files/b.txt' }],
  [`- b.txt | ${LINK}`, { name: 'b.txt', summary: '', path: '' }],
  [`- b\u202etxt.exe | ${LINK}`, { name: 'btxt.exe', summary: '', path: '' }],
  [`- ${LINK}`, { name: LINK, summary: '', path: '' }],
])('reads %s', (line, file) => {
  // The line without a link is skipped, and the last one repeats the id and is dropped, because
  // the first entry for an id wins.
  const twice = message(line, '- no link | x', `- again | ${LINK}`);
  expect(parseAttachments(twice)).toEqual({ text: 'See these', files: [{ id: ID, ...file }] });
  expect(parseAttachments(twice.replaceAll('\n', '\r\n')).files).toHaveLength(1);
});

it('leaves a message alone that holds no block', () => {
  const text = 'I wrote <attachments>\nand no list\n</attachments> \n';
  expect(parseAttachments(text)).toEqual({ text, files: [] });
});

it('takes out the lines that stand for pictures', () => {
  const picture = '[Image attached at: /tmp/a.png]';
  expect(parseAttachments(`${picture}\n\none \n\n${picture}\n \n${picture}  \ntwo`).text).toBe('one\n\ntwo');
  expect(parseAttachments(`${picture}\n${picture}`).text).toBe('');
});

it('stays quick on a long text of openings', () => {
  const begun = performance.now();
  parseAttachments('<attachments>\n- a\n'.repeat(10_000));
  parseAttachments('[Image attached: /'.repeat(10_000));
  expect(performance.now() - begun).toBeLessThan(3000);
});
