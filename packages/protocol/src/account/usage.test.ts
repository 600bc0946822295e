/*
 * Checks how usage queries are written and which roles may read usage.
 */
import { expect, it } from 'vitest';
import { mergeRolePermissions, ROLE_PERMISSIONS } from '../organization/roles';
import { USAGE_READ, type UsageQuery, usageQueryString } from './usage';

it.each<[UsageQuery, string]>([
  [{}, ''],
  [{ limit: 0, tz: '' }, ''],
  [{ limit: 50, range: '7d' }, '?range=7d&limit=50'],
  [{ tz: 'America/New_York', cursor: 'a b&c' }, '?tz=America%2FNew_York&cursor=a+b%26c'],
])('writes %o as %s', (query, text) => {
  // Falsy values are left out, even a limit of 0, and the order is fixed: `range` precedes `limit`
  // however the caller wrote them.
  expect(usageQueryString(query)).toBe(text);
});

it('lets four roles read usage, and adds a permission to a role only once', () => {
  const readers = Object.entries(ROLE_PERMISSIONS).filter(([, held]) => held.includes(USAGE_READ));
  expect(readers.map(([role]) => role)).toEqual(['owner', 'admin', 'billing_admin', 'school_admin']);
  // The copy is needed because comparing the table with itself would hide a change made in place.
  const before = structuredClone(ROLE_PERMISSIONS);
  mergeRolePermissions({ admin: [USAGE_READ, 'org.manage'] });
  expect(ROLE_PERMISSIONS).toEqual(before);
});
