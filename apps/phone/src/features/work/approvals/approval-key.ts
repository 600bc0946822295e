import type { WorkApproval } from '@ruvo/protocol/organization/work-records';

/** What a card shows of the question. When it changes, whatever was begun to answer it ends. */
export const approvalKey = ({ status: _status, expiresAt: _expiresAt, ...asked }: WorkApproval) =>
  JSON.stringify(asked);
