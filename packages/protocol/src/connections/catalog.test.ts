import { expect, test } from 'vitest';
import { CONNECTIONS, catalogEntry } from './catalog';

const count = (test: (entry: (typeof CONNECTIONS)[number]) => unknown) => CONNECTIONS.filter(test).length;

test('every service that app and server agree on is there once, with what its kind needs', () => {
  expect(new Set(CONNECTIONS.map(({ id }) => id)).size).toBe(92);
  expect(CONNECTIONS[42]?.id).toBe('shopify');
  expect(CONNECTIONS[83]?.id).toBe('expedia');
  expect({
    oauth: count(({ auth, scopes }) => auth === 'oauth' && scopes),
    sites: count(({ auth, sites, help }) => auth === 'site_account' && sites && help),
    forms: count(({ fields }) => fields),
    withAccess: count(({ access }) => access),
    implies: count(({ implies }) => implies),
    requires: count(({ requires }) => requires),
    help: count(({ help }) => help),
  }).toEqual({ oauth: 37, sites: 33, forms: 12, withAccess: 15, implies: 5, requires: 39, help: 36 });
});

test('a service is found by its own id alone', () => {
  expect(catalogEntry('google')?.name).toBe('Google');
  expect(catalogEntry('constructor')).toBeUndefined();
});
