/*
 * Checks that an allowed prefix counts only up to a path boundary, and that ".." is refused
 * anywhere, even in the query or percent-encoded in either case.
 */
import { expect, it } from 'vitest';
import { edgePathAllowed } from './edge-paths';

it.each([
  ['/api/sessions', true],
  ['/api/sessions/1/messages', true],
  ['/api/sessions?limit=1', true],
  ['/api/sessionsx', false],
  ['/ostrel-cloud/nodes', true],
  ['/ostrel-cloud', false],
  ['/admin', false],
  ['/api/sessions/../admin', false],
  ['/api/sessions?from=..', false],
  ['/api/sessions/%2E%2e/%2e./admin', false],
])('%s: %s', (path, allowed) => {
  expect(edgePathAllowed(path)).toBe(allowed);
});
