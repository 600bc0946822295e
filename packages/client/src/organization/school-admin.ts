import type { OrgMembership } from '@ruvo/protocol/organization/work-records';

const ADMINS: readonly string[] = ['owner', 'admin', 'school_admin'];

/** Whether somebody looks after a whole school. */
export const isSchoolAdmin = (org: OrgMembership | null | undefined): boolean =>
  org?.org.kind === 'school' && ADMINS.includes(org.membership.role);
