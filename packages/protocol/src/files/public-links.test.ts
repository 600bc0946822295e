/*
 * Holds the clock at a fixed NOW and checks how a link's state is judged, which MIME types may be
 * shown in place, and what becomes of a tool's result that lacks a proper link.
 */
import { expect, test } from 'vitest';
import { fileLinkPreviewable, fileLinkState, publicLinkOf } from './public-links';

const NOW = Date.parse('2030-01-08T00:00:00Z');
const link = { id: 'l1', url: 'https://ruvo.example/f/1', expiresAt: '2030-01-09T00:00:00Z' };

// A link that ends exactly at NOW has expired, and the date is judged before the list. An
// unreadable date parses to NaN, which is never <= NOW, so such a link stays live.
test.each([
  ['2030-01-08T00:00:00Z', [], 'expired'],
  ['2030-01-09T00:00:00Z', [], 'stopped'],
  ['2030-01-09T00:00:00Z', [{ id: 'l1' }], 'live'],
  ['2030-01-09T00:00:00Z', undefined, 'live'],
  ['some day', null, 'live'],
])('a link until %s, among %j, is %s', (expiresAt, live, state) => {
  expect(fileLinkState({ ...link, expiresAt }, live, NOW)).toBe(state);
});

test.each([
  [' Image/PNG; charset=binary', true],
  ['audio/vnd.wave', true],
  ['application/pdf', true],
  ['image/svg+xml', false],
  ['text/plain', false],
  [undefined, false],
])('a page shows %j in place: %s', (mime, shown) => {
  expect(fileLinkPreviewable(mime)).toBe(shown);
});

test('a shared file gives its link', () => {
  const fileId = 'f_abcdefghij2345672345';
  // The result is built from named members, so the token is dropped.
  expect(publicLinkOf({ id: fileId, link: { ...link, token: 'x' } })).toEqual({ ...link, fileId });
  expect(publicLinkOf({ id: 'f_1', link })).toEqual(link);
  const none = [
    { link: { ...link, url: 'http://ruvo.example' } },
    { link: { id: 'l1', url: link.url } },
    link,
    null,
  ];
  expect(none.map(publicLinkOf)).toEqual(none.map(() => null));
});
