/*
 * Checks how files are sorted into kinds, found by search words and given a readable size. Search
 * depends on the kinds, since a query may match the words for a kind as well as the name.
 */
import { expect, test } from 'vitest';
import { fileKindLabel, fileKindOf, KIND_EXTENSIONS } from './file-kinds';
import { fileMatchesQuery, fileQueryTerms } from './file-search';
import { formatBytes } from './format-bytes';

// A known extension beats the MIME type, so index.ts is code although its type says video.
// "constructor" must not be found as an inherited property.
test.each([
  ['table.CSV', 'text/plain', 'spreadsheet'],
  ['index.ts', 'video/mp2t', 'code'],
  ['README', 'text/csv', 'spreadsheet'],
  ['feed', 'text/xml; charset=utf-8', 'data'],
  ['book', 'application/epub+zip', 'document'],
  ['a.unknown', ' application/PDF ', 'pdf'],
  ['a.constructor', 'application/octet-stream', 'other'],
  ['a.', undefined, 'other'],
])('%s of type %s is of kind %s', (name, mime, kind) => {
  expect(fileKindOf(name, mime)).toBe(kind);
});

// The lookup by extension keeps the last entry, so a repeated extension would silently move to the
// later kind.
test('no extension belongs to two kinds', () => {
  const all = Object.values(KIND_EXTENSIONS).join(' ').trim().split(' ');
  expect(new Set(all).size).toBe(all.length);
});

test('kinds that the app does not know are files', () => {
  expect(['image', 'hologram', 'toString', null].map(fileKindLabel)).toEqual([
    'Image',
    'File',
    'File',
    'File',
  ]);
});

// "deck" comes from the words for presentations and "plan" from the name; "plans" is in neither,
// so that query fails. Accents are folded, but Thai tone marks and Japanese voicing marks make
// different words and must stay.
test.each([
  ['Crème brûlée.jpg', 'image', 'CREME photo', true],
  ['Straße.pdf', 'pdf', 'strasse', true],
  ['Işık.pdf', 'pdf', 'ışık', true],
  ['Łódź, Đà Nẵng, Tromsø', 'text', 'lodz da nang tromso', true],
  ['أَحمد', 'text', 'احمد', true],
  ['مدرســة لیلی ۲۰۲۶', 'text', 'مدرسه ليلى 2026', true],
  ['फ़ाइल', 'text', 'फाइल', true],
  ['ข่าว', 'text', 'ข้าว', false],
  ['バス', 'text', 'パス', false],
  ['plan.pptx', 'presentation', 'deck plan', true],
  ['plan.pptx', 'presentation', 'deck plans', false],
  ['plan.pptx', 'presentation', ' \n', true],
  ['plan.pptx', 'presentation', ['plan'], true],
])('%s (%s) is found by %j: %s', (name, kind, query, found) => {
  expect(fileMatchesQuery(name, kind, query)).toBe(found);
});

test('a query is read up to a limit', () => {
  // 199 spaces leave room for one more character within the limit of 200, so only "a" is read.
  expect(fileQueryTerms(`${' '.repeat(199)}abc`)).toEqual(['a']);
});

// One byte below a megabyte rounds to 1024 KB and doesn't move up a unit. Beyond TB there is no
// larger unit.
test.each([
  [0, '0 B'],
  [1023, '1023 B'],
  [1024, '1 KB'],
  [1536, '1.5 KB'],
  [10 * 1024, '10 KB'],
  [1024 ** 2 - 1, '1024 KB'],
  [536_870_912, '512 MB'],
  [3000 * 1024 ** 4, '3000 TB'],
  [-1, ''],
  [Number.NaN, ''],
  [undefined, ''],
])('%s bytes read as %j', (bytes, text) => {
  expect(formatBytes(bytes)).toBe(text);
});
