/*
 * Checks which type a blob gets from a file's name and its claimed type, and whether a tab then
 * shows it.
 */
import { expect, test } from 'vitest';
import { blobTypeOf, opensInTab } from './blob-type';

const TEXT = 'text/plain;charset=utf-8';

// A known ending outweighs the claim: `report.pdf` stays a PDF though it is called HTML. Pages and
// scripts open as plain text.
test.each([
  ['report.pdf', 'text/html', 'application/pdf'],
  ['photo', 'image/png', 'image/png'],
  ['page.html', 'text/html', TEXT],
  ['page', 'text/html; charset=utf-8', TEXT],
  ['script.js', 'application/javascript', TEXT],
])('%s that is said to be %s opens as %s', (name, mime, type) => {
  expect(blobTypeOf(name, mime)).toBe(type);
  expect(opensInTab(name, mime)).toBe(true);
});

test.each([
  ['drawing.svg', ''],
  ['drawing', 'image/svg+xml'],
  ['page.xml', 'application/xhtml+xml'],
  ['letter.docx', ''],
  ['unknown', 'multipart/related'],
])('%s that is said to be %s is only saved', (name, mime) => {
  expect(opensInTab(name, mime)).toBe(false);
});
