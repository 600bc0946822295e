// The education service. What a school does stands here, the rest in what it builds on.

import type { SchoolOverview } from '@ruvo/protocol/learning/class-answers';
import { query } from '../calls/query-string';
import { del, patch, path, post } from '../calls/request-options';
import type { EduClient } from './edu-calls';
import { GradingApi } from './grading-api';

export class EduApi extends GradingApi {
  profile(): Promise<unknown> {
    return this.api('/edu/profile');
  }

  updateProfile(changes: object = {}): Promise<unknown> {
    return this.api('/edu/profile', patch(changes));
  }

  school(): Promise<SchoolOverview> {
    return this.api('/edu/school');
  }

  updateSchoolPolicy(changes: object = {}): Promise<unknown> {
    return this.api('/edu/school/policy', patch(changes));
  }

  schoolClasses(): Promise<unknown> {
    return this.api('/edu/school/classes');
  }

  schoolPeople(kind: 'teachers' | 'students', q: string): Promise<unknown> {
    return this.api(`/edu/school/${kind}${query({ q })}`);
  }

  setUnder13(studentId: string, under13: boolean): Promise<unknown> {
    return this.api(path`/edu/school/students/${studentId}`, patch({ under13 }));
  }

  schoolAudit(limit = 50): Promise<unknown> {
    return this.api(`/edu/school/audit${query({ limit })}`);
  }

  schoolExport(): Promise<unknown> {
    return this.api('/edu/school/export');
  }

  // Guardians

  guardians(): Promise<unknown> {
    return this.api('/edu/school/guardians');
  }

  addGuardian(studentId: string, email: string): Promise<unknown> {
    return this.api('/edu/school/guardians', post({ studentId, email }));
  }

  resendGuardian(id: string): Promise<unknown> {
    return this.api(path`/edu/school/guardians/${id}/resend`, post());
  }

  removeGuardian(id: string): Promise<unknown> {
    return this.api(path`/edu/school/guardians/${id}`, del());
  }

  guardianDigestPreview(id: string): Promise<unknown> {
    return this.api(path`/edu/school/guardians/${id}/digest`);
  }

  verifyGuardian(token: string): Promise<unknown> {
    return this.api('/edu/guardians/verify', post({ token }));
  }

  guardianSummary(): Promise<unknown> {
    return this.api('/edu/guardian/summary');
  }

  // A school is an organization

  orgCurrent(): Promise<unknown> {
    return this.api('/orgs/current');
  }

  createSchool(name: string, domain?: string): Promise<unknown> {
    return this.api('/orgs', post({ name, kind: 'school', ...(domain && { domain }) }));
  }

  inviteToSchool(emails: readonly string[], role: string): Promise<unknown> {
    return this.api('/orgs/current/invites', post({ emails, role, groupIds: [] }));
  }

  setSchoolRole(memberId: string, role: string): Promise<unknown> {
    return this.api(path`/orgs/current/members/${memberId}`, patch({ role }));
  }
}

export const eduApi = (client: EduClient): EduApi => new EduApi(client);
