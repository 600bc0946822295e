/*
 * Checks the guess at a file's kind from its first bytes, and the warning when its name promises
 * another kind.
 */
import { expect, test } from 'vitest';
import { contentMismatch, sniffContent } from './content-kind';

/**
 * One byte for each character, so '\xff' stands for byte 255.
 */
const bytes = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0));
const OLE = '\xd0\xcf\x11\xe0\xa1\xb1\x1a\xe1';

// A PDF header may start as late as offset 1024. "BMW and others" is long enough for a bitmap but
// lacks the four zero bytes at offset 6. Two odd control characters pass as text; three in so
// short a head don't.
test.each([
  ['', 'unknown'],
  [`${'\0'.repeat(1024)}%PDF-1.7`, 'pdf'],
  [`${'\0'.repeat(1025)}%PDF-1.7`, 'binary'],
  ['%PDF-', 'pdf'],
  ['\x89PNG\r\n', 'image'],
  ['\xff\xd8\xff\xe0', 'image'],
  ['RIFF????WEBP', 'image'],
  ['BM????\0\0\0\0????', 'image'],
  ['BMW and others', 'text'],
  ['II*\0', 'image'],
  ['????ftypavif', 'image'],
  ['????ftypheic', 'media'],
  ['PK\x05\x06', 'zip'],
  [OLE, 'ole'],
  ['RIFF????WAVE', 'media'],
  ['\xff\xfb\x90', 'media'],
  ['\xff\xfeh\0', 'text'],
  ['gr\xc3\xbc\xc3\x9fe', 'text'],
  ['cut off \xe2\x82', 'text'],
  ['latin gr\xfc\xdfe', 'binary'],
  ['\xe2\x28\xa1', 'binary'],
  ['a\0b', 'binary'],
  ['\x01\x02\t\n\x1b[0m', 'text'],
  ['\x01\x02\x03', 'binary'],
])('%j looks like %s', (head, kind) => {
  expect(sniffContent(bytes(head))).toBe(kind);
});

// No warning comes for .txt, which promises nothing, or for an empty head, which tells nothing.
test('a name can promise something else', () => {
  expect(contentMismatch('a.PNG', bytes('%PDF-1'))).toEqual({ ext: 'png', expected: 'image', actual: 'pdf' });
  expect(contentMismatch('a.docx', bytes(OLE))?.actual).toBe('ole');
  expect(contentMismatch('a.txt', bytes('%PDF-1'))).toBeNull();
  expect(contentMismatch('a.pdf', bytes('%PDF-1'))).toBeNull();
  expect(contentMismatch('a.pdf', bytes(''))).toBeNull();
});
