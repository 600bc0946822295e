// What a school does: its people, their guardians, and its rules.

import type { SchoolOverview } from '@ruvo/protocol/learning/class-answers';
import { query } from '../calls/query-string';
import { del, patch, path, post } from '../calls/request-options';
import type { EduCalls } from './edu-calls';
import { readAs } from './read-as';

/**
 * Spread last in eduApi, so a method here would replace one of the same name from any other topic.
 */
export const schoolApi = ({ api }: EduCalls) => ({
  profile(): Promise<unknown> {
    return api('/edu/profile');
  },

  updateProfile(changes: object = {}): Promise<unknown> {
    return api('/edu/profile', patch(changes));
  },

  school(): Promise<SchoolOverview> {
    // `counts`, `usage` and the policy's `defaults` only have to be records, and what they hold
    // goes on unchecked. If one of them is missing, the whole answer is rejected, since none is
    // marked as optional. `as const` keeps the name's type at '', as Needs demands.
    const needs = { org: { name: '' }, counts: {}, usage: {}, policy: { defaults: {} } } as const;
    return readAs(needs, api('/edu/school'));
  },

  updateSchoolPolicy(changes: object = {}): Promise<unknown> {
    return api('/edu/school/policy', patch(changes));
  },

  schoolClasses(): Promise<unknown> {
    return api('/edu/school/classes');
  },

  schoolPeople(kind: 'teachers' | 'students', q: string): Promise<unknown> {
    // `kind` becomes a segment of the path as it stands, so its two values are also the service's
    // words: 'teachers' asks /edu/school/teachers.
    return api(`/edu/school/${kind}${query({ q })}`);
  },

  setUnder13(studentId: string, under13: boolean): Promise<unknown> {
    return api(path`/edu/school/students/${studentId}`, patch({ under13 }));
  },

  schoolAudit(limit = 50): Promise<unknown> {
    return api(`/edu/school/audit${query({ limit })}`);
  },

  schoolExport(): Promise<unknown> {
    return api('/edu/school/export');
  },

  // Guardians

  guardians(): Promise<unknown> {
    return api('/edu/school/guardians');
  },

  addGuardian(studentId: string, email: string): Promise<unknown> {
    return api('/edu/school/guardians', post({ studentId, email }));
  },

  resendGuardian(id: string): Promise<unknown> {
    return api(path`/edu/school/guardians/${id}/resend`, post());
  },

  removeGuardian(id: string): Promise<unknown> {
    return api(path`/edu/school/guardians/${id}`, del());
  },

  guardianDigestPreview(id: string): Promise<unknown> {
    return api(path`/edu/school/guardians/${id}/digest`);
  },

  verifyGuardian(token: string): Promise<unknown> {
    return api('/edu/guardians/verify', post({ token }));
  },

  // Takes no id, so the caller can't choose here whose summary it gets.
  guardianSummary(): Promise<unknown> {
    return api('/edu/guardian/summary');
  },

  // A school is an organization

  orgCurrent(): Promise<unknown> {
    return api('/orgs/current');
  },

  createSchool(name: string, domain?: string): Promise<unknown> {
    // An undefined or empty domain spreads to nothing, so the body then has no `domain` member at
    // all, rather than an empty one.
    return api('/orgs', post({ name, kind: 'school', ...(domain && { domain }) }));
  },

  inviteToSchool(emails: readonly string[], role: string): Promise<unknown> {
    // Invitations from here never name a group: the list is sent, but empty.
    return api('/orgs/current/invites', post({ emails, role, groupIds: [] }));
  },

  setSchoolRole(memberId: string, role: string): Promise<unknown> {
    return api(path`/orgs/current/members/${memberId}`, patch({ role }));
  },
});
