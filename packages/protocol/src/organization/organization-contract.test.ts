/*
 * Holds the organization's schemas and helpers to their promises by running small values through
 * them. Two tables carry most cases: one pins the exact text and place of a problem, the other
 * only whether a value is taken. The remaining tests cover defaults, role permissions, domain
 * proof, the text to sign, and channels. One test changes the shared permission table and doesn't
 * restore it, so tests added after it see the change.
 */
import { expect, test } from 'vitest';
import type { z } from 'zod';
import { approvalProofString, DecideBody } from './approval-decision';
import { AuditQuery } from './audit';
import { txtProvesDomain } from './domain-proof';
import { DomainName, InviteBody, PatchOrgBody } from './organization-bodies';
import { EvaluateBody, KillBody } from './policies';
import { hasPermission, mergeRolePermissions, permissionsFor, roleAllowedFor } from './roles';
import { OidcSsoConfig, PutSsoBody } from './single-sign-on';
import { CreateSpaceBody, classificationRank, isGroupChannel } from './spaces';
import { AgentSchedule, CreateAgentBody, PatchAgentBody } from './teammates';

const ID = '7b3cf2d1-94d6-4f1c-9a54-0a1f5be8c1ab';
/**
 * Turns each problem into "path: message", with nested keys joined by dots. A schema that isn't an
 * object has an empty path, hence the expected text ": a domain like acme.com". A value that
 * passes gives an empty list.
 */
const problemsOf = (schema: z.ZodType, value: unknown) =>
  schema.safeParse(value).error?.issues.map(({ path, message }) => `${path.join('.')}: ${message}`) ?? [];

test('a body takes on its defaults, and a patch none', () => {
  expect(InviteBody.parse({ emails: [' Ana@Example.com '] })).toEqual({
    emails: ['ana@example.com'],
    role: 'member',
    groupIds: [],
  });
  expect(CreateAgentBody.parse({ name: 'Ledger', extra: 1 })).toEqual({ name: 'Ledger', spaceIds: [] });
  // A default such as `spaceIds: []` must not appear here, or a mere change of name would also
  // carry an empty list of spaces.
  expect(PatchAgentBody.parse({ name: 'Ledger' })).toEqual({ name: 'Ledger' });
  // `context` was left out altogether, yet its inner defaults appear: `prefault({})` sends the
  // empty object through the inner schema, where `default({})` would return it as it is.
  expect(EvaluateBody.parse({ tool: 'pay' }).context).toEqual({
    tainted: false,
    taintReasons: [],
    runRef: {},
    recipients: [],
  });
  expect(AuditQuery.parse({ cursor: '5' })).toEqual({ cursor: 5, limit: 100 });
});

test.each<[z.ZodType, unknown, string]>([
  [InviteBody, { emails: ['a@b.co'], role: 'owner' }, "role: owners can't be invited"],
  [KillBody, { target: 'agent' }, 'id: id is required for agent, workflow and connector'],
  [
    OidcSsoConfig,
    { issuer: 'https://a.co', clientId: 'a', defaultRole: 'owner' },
    "defaultRole: owner can't be the default role",
  ],
  [
    AgentSchedule,
    { cron: '0 9 * *' },
    'cron: cron must be 5 fields like "0 9 * * 1-5" (minute hour day month weekday)',
  ],
  [DomainName, 'acme', ': a domain like acme.com'],
])('what is wrong is said where it is: %#', (schema, value, problem) => {
  // Compares the whole list, so a second, unexpected problem fails the test as well.
  expect(problemsOf(schema, value)).toEqual([problem]);
});

test.each<[z.ZodType, unknown, boolean]>([
  [KillBody, { target: 'org' }, true],
  [PatchOrgBody, { plan: 'free' }, false],
  [PatchOrgBody, { settings: { meetings: {} } }, false],
  [PutSsoBody, { kind: 'saml', config: {} }, true],
  [PutSsoBody, { kind: 'oidc', config: {} }, false],
  [CreateSpaceBody, { name: 'Mine', kind: 'personal' }, false],
  [DecideBody, { approve: true, proof: { kind: 'device', sig: 'x'.repeat(9), ts: 1 } }, false],
  [DecideBody, { approve: true, proof: { kind: 'device', sig: 'x'.repeat(86), ts: 1.5 } }, false],
  [DecideBody, { approve: false }, true],
  [DomainName, 'a.-b.co', true],
  [DomainName, '-a.co', false],
  [DomainName, 'a..co', false],
])('what is taken and what isn’t: %#', (schema, value, isTaken) => {
  expect(schema.safeParse(value).success).toBe(isTaken);
});

test('roles keep lists of their own', () => {
  // Works because `permissionsFor` returns a copy. If it handed out the table's own list, `before`
  // would change along with it and the comparison below could never fail.
  const before = permissionsFor('school_admin');
  mergeRolePermissions({ admin: ['test.only'] });
  expect(hasPermission('admin', 'test.only')).toBe(true);
  expect(permissionsFor('school_admin')).toEqual(before);
  expect(hasPermission('admin', 'billing.manage')).toBe(false);
  expect(roleAllowedFor('teacher', 'company')).toBe(false);
});

test('a record proves a domain however it was cut', () => {
  // The pieces of one record are joined before they are compared: "ruvo-ver" and "ify=t1 " make a
  // match, even with the space at the end, and the unrelated record "x" doesn't get in the way.
  expect(txtProvesDomain([['x'], ['ruvo-ver', 'ify=t1 ']], 't1')).toBe(true);
  expect(txtProvesDomain([['morvane-verify=t1']], 't1')).toBe(true);
  expect(txtProvesDomain([['see ruvo-verify=t1'], ['RUVO-VERIFY=t1']], 't1')).toBe(false);
});

test('what the phone signs', () => {
  expect(approvalProofString('A', ID, 1_700_000_000)).toBe(`approval:v1:A:${ID}:approve:1700000000`);
});

test('levels and channels', () => {
  // "secret" is no level, so `indexOf` gives -1, which is raised to 0, the same rank as "public".
  expect(['confidential', 'secret', ''].map(classificationRank)).toEqual([2, 0, 0]);
  expect(['slack_dm', 'teams_private', ''].map(isGroupChannel)).toEqual([false, true, false]);
});
