// The organization that the user belongs to: what waits for them there, and its AI teammates.

import { newApprovals, type Outcome, outcomeOf } from '@ruvo/client/organization/approval-words';
import { workApi } from '@ruvo/client/organization/work-adapter';
import type {
  OrgInvite,
  OrgMembership,
  WorkAgent,
  WorkApproval,
} from '@ruvo/protocol/organization/work-records';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { createStore } from 'zustand/vanilla';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { newestWins, type RunSignal } from '#/state/account/newest-wins';
import { answered } from '#/state/connection/answered';
import { friendly } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { keepSame } from '#/state/keep-same';
import { cacheStore } from '#/state/storage/local-stores';
import { useSelected } from '#/state/useSelected';

export interface WorkState {
  /** Null for who belongs to none, undefined while nobody knows. */
  org?: OrgMembership | null;
  /** Each is null until it was loaded. */
  approvals: WorkApproval[] | null;
  agents: WorkAgent[] | null;
  invites: OrgInvite[] | null;
  /** What became of approvals, by their ids. No older answer undoes it. */
  decided: Record<string, Outcome>;
  /** One that has just come, and floats over the app. */
  banner: WorkApproval | null;
  /** Why the last load of each failed. */
  failures: Partial<Record<'org' | 'approvals' | 'agents' | 'invites', string>>;
}

const NOTHING: WorkState = {
  org: undefined,
  approvals: null,
  agents: null,
  invites: null,
  decided: {},
  banner: null,
  failures: {},
};

const CACHE_KEY = 'morvane.work.v1';

export const work = workApi(ostrel);

const store = createStore<WorkState>(() => NOTHING);

/** When somebody last answered an approval on this phone. */
const answeredAt = new Map<string, number>();

/** So long, whoever answered can read what came of it, though it waits for nobody any more. */
const TOLD_MS = 8000;

const isToldStill = ({ id }: WorkApproval) =>
  clock.elapsed() - (answeredAt.get(id) ?? Number.NEGATIVE_INFINITY) < TOLD_MS;

export const getWork = store.getState;
export const useWork = <T>(select: (state: WorkState) => T): T => useSelected(store, select);

/** What didn't change stays the same object. */
function setWork(change: Partial<WorkState>) {
  const before = getWork();
  const next = { ...before, ...change };
  store.setState(keepSame(before, next), true);
  const { org = null, agents } = next;
  if ('org' in change || 'agents' in change) void cacheStore.set(CACHE_KEY, { org, agents });
}

/** Loads one part of the state, and says under its name why it couldn't. */
const loader = (part: keyof WorkState['failures'], load: (run: RunSignal) => Promise<void>) =>
  newestWins(async (run) => {
    const told = (failure?: string) =>
      run.aborted || setWork({ failures: { ...getWork().failures, [part]: failure } });
    try {
      await load(run);
      told();
    } catch (error) {
      told(friendly(error));
    }
  });

export const refreshMembership = loader('org', async (run) => {
  const org = await answered(() => work.currentOrg());
  if (run.aborted) return;
  setWork(org ? { org, invites: null } : { org, approvals: null, agents: null, banner: null });
});

export async function refreshOrg(): Promise<void> {
  await refreshMembership();
  const { org } = getWork();
  if (org) await Promise.all([loadApprovals(), loadAgents()]);
  if (org === null) await refreshInvites();
}

export const refreshInvites = loader('invites', async (run) => {
  const invites = await answered(() => work.myInvites());
  if (!run.aborted && getWork().org === null) setWork({ invites });
});

const loadApprovals = loader('approvals', async (run) => {
  const answer = await answered(() => work.approvals('pending'));
  if (run.aborted || !getWork().org) return;
  const { approvals: before, banner, decided } = getWork();
  const approvals = answer.map((approval) => ({
    ...approval,
    status: decided[approval.id] ?? approval.status,
  }));
  for (const [place, known] of before?.entries() ?? []) {
    const isGone = !approvals.some(({ id }) => id === known.id);
    if (isGone && isToldStill(known)) approvals.splice(place, 0, known);
  }
  const latest = newApprovals(before, approvals).at(-1);
  const isThere = approvals.some(({ id, status }) => id === banner?.id && status === 'pending');
  setWork({ approvals, banner: latest ?? (isThere ? banner : null) });
});

const loadAgents = loader('agents', async (run) => {
  const agents = await answered(() => work.agents());
  if (!run.aborted && getWork().org) setWork({ agents });
});

/** Only members have these. When nobody could say whether this still is one, that is asked again, and brings them all. */
const ofMembers = (load: () => Promise<void>) => async () => {
  const { org, failures } = getWork();
  if (org !== null && failures.org) await refreshOrg();
  else if (org) await load();
};
export const refreshApprovals = ofMembers(loadApprovals);
export const refreshAgents = ofMembers(loadAgents);

export function markDecided(id: string, status: Outcome) {
  const { approvals, decided, banner } = getWork();
  setWork({
    decided: { ...decided, [id]: status },
    approvals: approvals?.map((known) => (known.id === id ? { ...known, status } : known)) ?? null,
    banner: banner?.id === id ? null : banner,
  });
}

/** An approval stays in sight while somebody answers it, and until they could read what came of that. */
export async function keepInSight<T>(id: string, answer: () => Promise<T>): Promise<T> {
  answeredAt.set(id, Number.POSITIVE_INFINITY);
  try {
    return await answer();
  } finally {
    answeredAt.set(id, clock.elapsed());
  }
}

/** One approval, whatever became of it: the list holds only those that wait. */
export async function findApproval(id: string, limitMs?: number): Promise<WorkApproval | null> {
  const account = accountSignal();
  const found = await answered(() => work.approval(id), limitMs);
  const outcome = found && outcomeOf(found);
  if (outcome && !account.aborted) markDecided(id, outcome);
  return found;
}

export const dismissBanner = () => setWork({ banner: null });

/** What the last run of the app knew, until the service answers. */
export async function restoreWork(account: Pick<AbortSignal, 'aborted'>) {
  const { org, agents } = recordOf(await cacheStore.get(CACHE_KEY));
  if (account.aborted || !org || getWork().org !== undefined) return;
  setWork({ org: org as OrgMembership, agents: (agents ?? null) as WorkAgent[] | null });
}

export function forgetWork() {
  answeredAt.clear();
  store.setState(NOTHING, true);
}

export const pendingApprovals = ({ approvals }: WorkState) =>
  approvals?.filter(({ status }) => status === 'pending') ?? [];

export const pendingApprovalCount = (state: WorkState) => pendingApprovals(state).length;
