/*
 * Narrows the client to the calls that a phone makes, and fills in the arguments that they share.
 * The methods reshape what goes in: a bare list of spaces becomes options, and a yes or no picks
 * one of two calls. Answers go back as `client.work` gives them, except in `approval`, which picks
 * one out of a list. No state is kept, and a failed call rejects to the caller.
 */
import type { DecideBody } from '@ruvo/protocol/organization/approval-decision';
import type { AgentStage } from '@ruvo/protocol/organization/teammates';
import { readRows } from '../calls/read-rows';
import { readApproval } from './read-rows';
import type { WorkApi } from './work-api';

/** The most that the service lists at once. */
const ALL_APPROVALS = 200;

/**
 * Just the part of the client that is used here, so whatever has these two members will do.
 */
interface Client {
  readonly work: WorkApi;
  ssoDiscover(email: string): Promise<{ sso: boolean; startUrl?: string }>;
}

/** What the phone asks of an organization. */
export const workApi = (client: Client) => ({
  currentOrg: () => client.work.currentOrg(),
  leaveOrg: () => client.work.leaveOrg(),

  acceptInvite: (token: string) => client.work.acceptInvite(token),
  myInvites: () => client.work.myInvites(),
  acceptMyInvite: (id: string) => client.work.acceptMyInvite(id),
  resendInvite: (id: string) => client.work.resendInvite(id),

  answer: (question: string, spaceIds?: string[]) =>
    client.work.answer(question, { spaceIds, channel: 'mobile' }),
  search: (text: string, spaceIds?: string[], limit = 20) => client.work.search(text, { spaceIds, limit }),
  requestAccess: (documentId: string, reason: string) => client.work.requestAccess(documentId, reason),
  spaces: () => client.work.spaces(),
  spaceIdsFor: (memberId: string) => client.work.spaceIdsFor(memberId),

  // 'all' isn't sent as a status but becomes a flag of its own. Without an argument the pending
  // ones are asked for.
  approvals: (status = 'pending') => client.work.approvals(status === 'all' ? { all: true } : { status }),
  async approval(id: string) {
    // One approval is found by listing those of every status and comparing ids. The result is
    // undefined when the id isn't among the rows that came back.
    const all = readRows(await client.work.approvals({ all: true, limit: ALL_APPROVALS }), readApproval);
    return all.find((approval) => approval.id === id);
  },
  // The type keeps `approve` out of `extra`, which is spread last and could otherwise reverse the
  // decision.
  decide: (id: string, approve: boolean, extra: Omit<DecideBody, 'approve'> = {}) =>
    client.work.decideApproval(id, { approve, ...extra }),

  agents: () => client.work.agents(),
  agent: (id: string) => client.work.agent(id),
  setAgentSpaces: (id: string, spaceIds: string[]) => client.work.updateAgent(id, { spaceIds }),
  setStage: (id: string, stage: AgentStage, reason?: string) =>
    client.work.setStage(id, stage, reason ? { reason } : {}),
  scorecard: (id: string) => client.work.scorecard(id),
  delegations: (agentId: string) => client.work.delegations(agentId),
  tasks: (id: string, filter: object = {}) => client.work.tasks(id, filter),
  // `input` is added only for a task on somebody's behalf. Otherwise it is left to `createTask` of
  // the teammates' calls, which sends an empty one.
  createTask: (id: string, title: string, { onBehalfOf }: { onBehalfOf?: string } = {}) =>
    client.work.createTask(id, {
      title: title.trim(),
      source: 'mobile',
      ...(onBehalfOf && { input: { onBehalfOf } }),
    }),
  decideProposal: (id: string, taskId: string, accept: boolean, note?: string) =>
    accept ? client.work.acceptTask(id, taskId, note) : client.work.rejectTask(id, taskId, note),

  ssoDiscover: (email: string) => client.ssoDiscover(email),
});
