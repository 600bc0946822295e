/*
 * Checks that `currentOrg` turns a null name into an empty text and absent permissions into an
 * empty list, and keeps the rest.
 */
import { expect, test } from 'vitest';
import { orgApi } from './org-api';
import type { OrgCalls } from './org-calls';

test('an organization without a name is still one', async () => {
  const answer = { org: { name: null, kind: 'company' }, membership: { role: 'member' } };
  const { currentOrg } = orgApi({ api: async () => answer } as unknown as OrgCalls);
  expect(await currentOrg()).toEqual({ ...answer, org: { name: '', kind: 'company' }, permissions: [] });
});
