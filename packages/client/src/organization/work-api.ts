import type { DecideBody } from '@ruvo/protocol/organization/approval-decision';
import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { query } from '../calls/query-string';
import { del, path, post, put } from '../calls/request-options';
import { WorkflowsApi } from './workflows-api';

/** None is missing. */
export const PENDING_WORK_METHODS: readonly string[] = [];

/** Whether an answer only says what would have happened. */
export const isDryRun = (answer: unknown) => recordOf(answer).dryRun === true;

interface ApprovalFilter {
  status?: string;
  all?: boolean;
  limit?: number;
}

/** All calls of an organization. What governs its teammates stands here, the rest in what it builds on. */
export class WorkApi extends WorkflowsApi {
  policies(scope?: string, scopeId?: string): Promise<unknown[]> {
    return this.rows(`/v1/policies${query({ scope, scopeId })}`, 'policies');
  }

  savePolicy(body: object): Promise<unknown> {
    return this.api('/v1/policies', put(body));
  }

  approvals(filter: ApprovalFilter = {}): Promise<WorkApproval[]> {
    return this.rows(`/v1/approvals${query(filter)}`, 'approvals');
  }

  approvalPasskeyOptions(id: string): Promise<unknown> {
    return this.api(path`/v1/approvals/${id}/passkey-options`, post());
  }

  decideApproval(id: string, body: DecideBody): Promise<unknown> {
    return this.api(path`/v1/approvals/${id}/decide`, post(body));
  }

  audit(filter: object = {}): Promise<unknown> {
    return this.api(`/v1/orgs/current/audit${query(filter)}`);
  }

  async auditEvidence(id: string): Promise<Blob> {
    return (await this.download(path`/v1/orgs/current/audit/evidence/${id}`)).blob();
  }

  auditExports(): Promise<unknown[]> {
    return this.rows('/v1/audit/exports', 'exports');
  }

  addAuditExport(body: object): Promise<unknown> {
    return this.api('/v1/audit/exports', post(body));
  }

  removeAuditExport(id: string): Promise<unknown> {
    return this.api(path`/v1/audit/exports/${id}`, del());
  }

  analytics(from?: string, to?: string): Promise<unknown> {
    return this.api(`/v1/analytics/overview${query({ from, to })}`);
  }
}
