// Reads what the service tells of an organization. Null for what is none.

import type {
  AgentDelegation,
  AgentTask,
  OrgInvite,
  Space,
  WorkAgent,
  WorkApproval,
} from '@ruvo/protocol/organization/work-records';
import { rowReader } from '../calls/read-rows';

/** What is of unknown risk asks like the riskiest. */
export const readApproval = rowReader<WorkApproval>({ tool: '', risk: { score: 3 }, taintReasons: [] });
export const readAgent = rowReader<WorkAgent>({ name: '', job: '', spaceIds: [] });
export const readTask = rowReader<AgentTask>({ title: '', proposal: null, accepted: null });
export const readInvite = rowReader<OrgInvite>({ orgName: '', role: 'member' });
export const readSpace = rowReader<Space>({ name: '' });
export const readDelegation = rowReader<AgentDelegation>({ tools: [] });
