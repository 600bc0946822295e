/*
 * Builds the requests for an organization's policies, approvals, audit records and analytics, and
 * hands them to the calls in OrgCalls. Nothing is kept between calls. Lists go through `rows`
 * together with a name for the list, the evidence file through `download`, and the rest through
 * `api`, with answers typed as unknown. Paths carry /v1 themselves, unlike those given to
 * EduCalls, which adds it.
 */
import type { DecideBody } from '@ruvo/protocol/organization/approval-decision';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { query } from '../calls/query-string';
import { del, path, post, put } from '../calls/request-options';
import type { OrgCalls } from './org-calls';
import { readApproval } from './read-rows';

interface ApprovalFilter {
  status?: string;
  all?: boolean;
  limit?: number;
}

/** What governs an organization's teammates: policies and approvals, and what they did. */
export const governanceApi = ({ api, rows, download }: OrgCalls) => ({
  policies(scope?: string, scopeId?: string): Promise<unknown[]> {
    return rows(`/v1/policies${query({ scope, scopeId })}`, 'policies');
  },

  savePolicy(body: object): Promise<unknown> {
    return api('/v1/policies', put(body));
  },

  approvals(filter: ApprovalFilter = {}): Promise<WorkApproval[]> {
    // The one list here that is given a reader for its rows; policies and exports come back as
    // unknown.
    return rows(`/v1/approvals${query(filter)}`, 'approvals', readApproval);
  },

  approvalPasskeyOptions(id: string): Promise<unknown> {
    return api(path`/v1/approvals/${id}/passkey-options`, post());
  },

  decideApproval(id: string, body: DecideBody): Promise<unknown> {
    return api(path`/v1/approvals/${id}/decide`, post(body));
  },

  audit(filter: object = {}): Promise<unknown> {
    return api(`/v1/orgs/current/audit${query(filter)}`);
  },

  async auditEvidence(id: string): Promise<Blob> {
    // The download has to be awaited first, since the Blob is read from its result.
    return (await download(path`/v1/orgs/current/audit/evidence/${id}`)).blob();
  },

  auditExports(): Promise<unknown[]> {
    return rows('/v1/audit/exports', 'exports');
  },

  addAuditExport(body: object): Promise<unknown> {
    return api('/v1/audit/exports', post(body));
  },

  removeAuditExport(id: string): Promise<unknown> {
    return api(path`/v1/audit/exports/${id}`, del());
  },

  analytics(from?: string, to?: string): Promise<unknown> {
    return api(`/v1/analytics/overview${query({ from, to })}`);
  },
});
