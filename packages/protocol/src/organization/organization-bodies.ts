// What the service takes to make and change an organization, its people, groups and domains.

import { z } from 'zod';
import { MEETING_AUTOJOIN_RULES } from './meetings';
import { OrgKindSchema, RoleSchema } from './roles';

export const MEMBERSHIP_STATUSES = ['active', 'invited', 'suspended'] as const;

export const DEFAULT_ORG_SETTINGS = { retentionDays: 90, allowGuest: true };

const Name = z.string().trim().min(1).max(80);
const Id = z.uuid();

/**
 * Strict at both levels, so an unknown key fails instead of being dropped. `meetings` may be left
 * out, but once given it needs its `autoJoin`: `{ meetings: {} }` is refused. The 336 hours are 14
 * days.
 */
export const PatchOrgSettings = z.strictObject({
  meetings: z.strictObject({ autoJoin: z.enum(MEETING_AUTOJOIN_RULES) }).optional(),
  allowGuest: z.boolean().optional(),
  approvalTtlHours: z.int().min(1).max(336).optional(),
  retentionDays: z.int().min(30).max(3650).optional(),
});
export type PatchOrgSettings = z.infer<typeof PatchOrgSettings>;

/**
 * Needs at least one dot, so "acme" fails, and parts of 1 to 63 characters, so "a..co" fails on
 * its empty middle. Lower-casing comes first because the pattern knows no capitals.
 */
export const DomainName = z
  .string()
  .trim()
  .toLowerCase()
  .max(253)
  .regex(/^(?!-)[a-z0-9-]{1,63}(?:\.[a-z0-9-]{1,63})+$/, 'a domain like acme.com');

export const CreateOrgBody = z.object({
  name: Name,
  domain: DomainName.optional(),
  kind: OrgKindSchema.optional(),
});

export const PatchOrgBody = z.strictObject({ name: Name.optional(), settings: PatchOrgSettings.optional() });

export const InviteBody = z.object({
  emails: z.array(z.string().trim().toLowerCase().max(254).pipe(z.email())).min(1).max(100),
  role: RoleSchema.refine((role) => role !== 'owner', "owners can't be invited").default('member'),
  groupIds: z.array(Id).max(50).default([]),
});

/**
 * Leaves out "invited" from `MEMBERSHIP_STATUSES`: a patch can suspend or reactivate a member, but
 * can't turn one back into an invitee.
 */
export const PatchMemberBody = z.object({
  role: RoleSchema.optional(),
  status: z.enum(['active', 'suspended']).optional(),
});

export const GroupBody = z.object({ name: Name, parentId: Id.nullish() });
/**
 * A `parentId` of null and one left out both pass and stay distinct in the result.
 */
export const PatchGroupBody = z.object({ name: Name.optional(), parentId: Id.nullish() });
export const GroupMembersBody = z.object({ userIds: z.array(Id).max(5000) });

/** With `autoJoin`, people of the domain join without an invite. */
export const DomainBody = z.object({ domain: DomainName, autoJoin: z.boolean().default(true) });
