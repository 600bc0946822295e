// The roles of an organization's members and what each may do.

import { z } from 'zod';
import { USAGE_ROLE_PERMISSIONS } from '../account/usage';
import { EDU_PERMISSIONS, EDU_ROLE_PERMISSIONS } from '../learning/school-records';

export const COMPANY_ROLES = [
  'owner',
  'admin',
  'security_admin',
  'billing_admin',
  'member',
  'guest',
  'viewer',
] as const;
export const SCHOOL_ROLES = ['school_admin', 'teacher', 'student', 'guardian'] as const;
export const ROLES = [...COMPANY_ROLES, ...SCHOOL_ROLES] as const;
export type Role = (typeof ROLES)[number];
export const RoleSchema = z.enum(ROLES);

export const ORG_KINDS = ['company', 'school'] as const;
export type OrgKind = (typeof ORG_KINDS)[number];
export const OrgKindSchema = z.enum(ORG_KINDS);

export const PERMISSIONS = [
  'org.manage',
  'members.manage',
  'members.read',
  'billing.manage',
  'audit.read',
  'policy.manage',
  'spaces.create',
  'agents.create',
  'agents.manage',
  'workflows.create',
  'workflows.read',
  'knowledge.ask',
  'chat.personal',
] as const;

const allButBilling = () => PERMISSIONS.filter((permission) => permission !== 'billing.manage');

/** Every role's permissions. Areas such as usage add their own below. */
export const ROLE_PERMISSIONS: Record<Role, string[]> = {
  owner: [...PERMISSIONS],
  admin: allButBilling(),
  security_admin: [
    'members.read',
    'audit.read',
    'policy.manage',
    'workflows.read',
    'knowledge.ask',
    'chat.personal',
  ],
  billing_admin: ['members.read', 'billing.manage', 'knowledge.ask', 'chat.personal'],
  member: [
    'members.read',
    'spaces.create',
    'agents.create',
    'workflows.create',
    'workflows.read',
    'knowledge.ask',
    'chat.personal',
  ],
  guest: ['knowledge.ask', 'chat.personal'],
  viewer: ['knowledge.ask'],
  school_admin: allButBilling(),
  teacher: ['knowledge.ask', 'chat.personal', 'spaces.create', 'agents.create'],
  student: ['knowledge.ask', 'chat.personal'],
  guardian: ['knowledge.ask'],
};

/** Appends to each role's list, in place, the permissions that it doesn't hold yet. */
export function mergeRolePermissions(additions: Partial<Record<Role, readonly string[]>>): void {
  for (const [role, added] of Object.entries(additions)) {
    const held = ROLE_PERMISSIONS[role as Role];
    for (const permission of added) if (!held.includes(permission)) held.push(permission);
  }
}

// Merged here, not where the additions stand, so that no reader can see the table without them.
mergeRolePermissions(USAGE_ROLE_PERMISSIONS);
mergeRolePermissions({ ...EDU_ROLE_PERMISSIONS, owner: EDU_PERMISSIONS, admin: EDU_PERMISSIONS });

export const permissionsFor = (role: Role): string[] => [...ROLE_PERMISSIONS[role]];

export const hasPermission = (role: Role, permission: string) => ROLE_PERMISSIONS[role].includes(permission);

/** A school has the company's roles, too. */
export const roleAllowedFor = (role: Role, kind: OrgKind) =>
  kind === 'school' || COMPANY_ROLES.some((known) => known === role);
