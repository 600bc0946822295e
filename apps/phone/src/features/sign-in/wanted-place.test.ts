/*
 * Checks which links are kept as the place to go on to after signing in, how they are cleaned up,
 * and when a kept one no longer counts.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { forgetPlace, wantPlace, wayOn } from './wanted-place';

beforeEach(forgetPlace);

test.each([
  ['learn/join', '/learn/join'],
  ['?ask=What%20now', '/?ask=What%20now'],
  ['/work/join?token=welcome-1', '/work/join?token=welcome-1'],
  // Another site
  ['//example.com/inbox', '/example.com/inbox'],
  ['/\\example.com', '/example.com'],
  // No place to go on to
  ['', '/inbox'],
  ['/', '/inbox'],
  ['sign-in', '/inbox'],
  ['/auth/callback?exchange=a', '/inbox'],
  ['/creating', '/inbox'],
])('after the inbox, %s leads to %s', (link, place) => {
  // Kept first, so that a refused link shows: it must leave `/inbox` standing instead of clearing
  // it.
  wantPlace('/inbox');
  wantPlace(link);
  expect(wayOn()).toBe(place);
});

test('a place is forgotten after a while, and whoever else signs in is led home', () => {
  wantPlace('/inbox', 'robin');
  // Nobody is signed in yet, so a place kept for `robin` isn't given out.
  expect(wayOn()).toBe('/');
  ostrel.user = { id: 'robin', email: 'robin@example.com' };
  expect(wayOn()).toBe('/inbox');
  // One minute past the limit of 30 minutes.
  const later = clock.now() + 31 * 60_000;
  vi.spyOn(clock, 'now').mockReturnValue(later);
  expect(wayOn()).toBe('/');
});
