// The organization that the user belongs to: what waits for them there, and its AI teammates.

import { readRows } from '@ruvo/client/calls/read-rows';
import { newApprovals } from '@ruvo/client/organization/approval-words';
import { readAgent, readApproval, readInvite } from '@ruvo/client/organization/read-rows';
import { workApi } from '@ruvo/client/organization/work-adapter';
import type {
  OrgInvite,
  OrgMembership,
  WorkAgent,
  WorkApproval,
} from '@ruvo/protocol/organization/work-records';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { createStore } from 'zustand/vanilla';
import { isInSight } from '#/features/approvals/answers';
import { ostrel } from '#/state/connection/ostrel';
import { createRecords } from '#/state/records/create-records';
import type { RecordsState } from '#/state/records/told-rows';
import { useSelected } from '#/state/useSelected';

export const work = workApi(ostrel);

interface Membership extends OrgMembership {
  id: string;
}

const MINE = 'mine';

/** What there is for this person, each answer tells, and the rest is loaded after it. */
let rest: Promise<unknown> = Promise.resolve();

/** Empty for who belongs to no organization. */
const memberships = createRecords<Membership>({
  name: 'membership',
  parse: (value) => (recordOf(value).org ? ({ ...recordOf(value), id: MINE } as Membership) : null),
  async load(run): Promise<unknown> {
    const mine = await work.currentOrg();
    if (run.aborted) return undefined;
    if (!mine || memberships.find(MINE)?.org.name !== mine.org.name) forgetLists();
    if (mine) invites.reset();
    rest = mine ? Promise.all([approvals.reload(), teammates.reload()]) : invites.reload();
    return mine ? [mine] : [];
  },
  loadOne: async () => (await work.currentOrg()) ?? undefined,
  cached: (rows) => rows,
});

export const approvals = createRecords<WorkApproval>({
  name: 'work-approvals',
  parse: readApproval,
  async load(run) {
    const [asked, before] = [approvals.moment(), approvals.get()];
    const waiting = readRows(await work.approvals('pending'), readApproval);
    if (run.aborted) return;
    approvals.take(waiting, asked, ({ id }) => !isInSight(id));
    const latest = newApprovals(before.isLoaded ? [...before.rows.values()] : null, waiting).at(-1);
    if (latest) announced.setState(latest.id, true);
  },
  loadOne: (id) => work.approval(id),
});

export const teammates = createRecords<WorkAgent>({
  name: 'teammates',
  parse: readAgent,
  load: () => work.agents(),
  loadOne: (id) => work.agent(id),
  cached: (rows) => rows,
});

const invites = createRecords<OrgInvite>({
  name: 'invites',
  parse: readInvite,
  load: () => work.myInvites(),
  loadOne: async () => undefined,
});

/** The id of an approval that has just come, and floats over the app. */
const announced = createStore<string | null>(() => null);
export const dismissBanner = () => announced.setState(null, true);

/** Only members have these. */
function forgetLists() {
  dismissBanner();
  for (const list of [approvals, teammates]) list.reset();
}

/** The whole organization, as it follows the account. */
export const organization = {
  async start() {
    // First, so that the answer shows whose teammates these are.
    await memberships.restore();
    await teammates.restore();
    await memberships.reload();
  },
  async reload() {
    await memberships.reload();
    await rest;
  },
  reset() {
    forgetLists();
    invites.reset();
    memberships.reset();
  },
};
export const refreshOrg = organization.reload;
export const refreshInvites = invites.reload;

/** Whenever they can't be had, it is asked whether this is one, and that brings them all. */
const ofMembers = (list: typeof approvals | typeof teammates) => async () => {
  const { rows, failure } = memberships.get();
  const isMember = rows.size > 0;
  if (isMember && !failure) await list.reload();
  if (failure || (isMember && list.get().failure)) await refreshOrg();
};
export const refreshApprovals = ofMembers(approvals);
export const refreshAgents = ofMembers(teammates);

export interface WorkState {
  /** Null for who belongs to none, undefined while nobody knows. */
  org?: OrgMembership | null;
  /** Each is null until it was loaded. */
  approvals: WorkApproval[] | null;
  agents: WorkAgent[] | null;
  invites: OrgInvite[] | null;
  banner: WorkApproval | null;
  /** Why the last load of each failed. */
  failures: Partial<Record<'org' | 'approvals' | 'agents' | 'invites', string>>;
}

const listIn = <Row>({ rows, isLoaded }: RecordsState<Row>) =>
  isLoaded || rows.size > 0 ? [...rows.values()] : null;

export function getWork(): WorkState {
  const org = memberships.find(MINE) ?? (memberships.get().isLoaded ? null : undefined);
  const latest = approvals.find(announced.getState() ?? '');
  return {
    org,
    // Who belongs to none has none of them.
    approvals: org === null ? [] : listIn(approvals.get()),
    agents: org === null ? [] : listIn(teammates.get()),
    invites: listIn(invites.get()),
    banner: org && latest?.status === 'pending' ? latest : null,
    failures: {
      org: memberships.get().failure ?? undefined,
      approvals: (org && approvals.get().failure) ?? undefined,
      agents: (org && teammates.get().failure) ?? undefined,
      invites: invites.get().failure ?? undefined,
    },
  };
}

const all = {
  getState: getWork,
  subscribe(listener: () => void) {
    const parts = [memberships, approvals, teammates, invites, announced];
    const ends = parts.map(({ subscribe }) => subscribe(listener));
    return () => ends.forEach((end) => void end());
  },
};
export const useWork = <T>(select: (state: WorkState) => T): T => useSelected(all, select);

export const pendingApprovals = (state: WorkState) =>
  state.approvals?.filter(({ status }) => status === 'pending') ?? [];

export const pendingApprovalCount = (state: WorkState) => pendingApprovals(state).length;
