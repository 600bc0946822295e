/*
 * Pins down what is left of a route in a report, and from which screens a picture may go along.
 */
import { expect, test } from 'vitest';
import { screenshotAllowed, scrubRoute } from './scrub-route';

test.each([
  ['/session/3f2a9c1e-77aa-4b1c-9e55-0d2c4e6b8a10?x=1', '/session/:id'],
  ['/w/team_notes_of_robin#top', '/w/:id'],
  ['/stats/2024', '/stats/:id'],
  ['/settings/account', '/settings/account'],
  ['/session/[id]', '/session/[id]'],
  ['?ask=hello', '/'],
])('%s is reported as %s', (route, scrubbed) => {
  expect(scrubRoute(route)).toBe(scrubbed);
  // Scrubbing twice must change nothing: ":id" matches no branch of the pattern.
  expect(scrubRoute(scrubbed)).toBe(scrubbed);
});

test.each([
  ['/settings', true],
  ['', true],
  ['/Payments/history', false],
  [' /creating ', false],
  ['/sign-in?next=/', false],
])('a picture of %s may be sent: %s', (route, allowed) => expect(screenshotAllowed(route)).toBe(allowed));
