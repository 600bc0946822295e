/*
 * Exercises the real store with the calls on ostrel.work stubbed, and reads results through
 * getWork as the screens do. Each test starts as a member of Harbour House with approval a loaded.
 * The cases cover what is kept, dropped or announced when loads fail, the membership changes, or
 * an answer comes too late.
 */
import '#/state/testing/mock-phone';
import type { OrgMembership, WorkAgent, WorkApproval } from '@ruvo/protocol/organization/work-records';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { giveAnswer } from '#/features/approvals/answers';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { approvals, getWork, organization, refreshAgents, refreshApprovals, refreshOrg } from './work-store';

const approval = (id: string): WorkApproval => ({
  id,
  tool: 'send_email',
  status: 'pending',
  risk: { score: 1 },
  createdAt: '',
  expiresAt: '',
});

const membership = (name: string): OrgMembership => ({
  org: { name, kind: 'company' },
  membership: { role: 'member' },
  permissions: [],
});

const { work } = ostrel;
/**
 * Sets what the server lists as pending from the next load on; it loads nothing itself.
 */
const waiting = (...ids: string[]) => vi.spyOn(work, 'approvals').mockResolvedValue(ids.map(approval));
const shown = () => getWork().approvals?.map(({ id, status }) => `${id} ${status}`);

beforeEach(async () => {
  vi.restoreAllMocks();
  beginAccount();
  vi.spyOn(work, 'currentOrg').mockResolvedValue(membership('Harbour House'));
  vi.spyOn(work, 'agents').mockResolvedValue([]);
  vi.spyOn(work, 'myInvites').mockResolvedValue([]);
  waiting('a');
  // This also waits for the lists loaded after the membership, so approvals and agents are in
  // place before a test begins.
  await refreshOrg();
});
afterEach(() => {
  endAccount();
  // The stores live as long as the module, so what one test loaded would otherwise be there in the
  // next.
  organization.reset();
});

test('a membership that couldn’t be loaded is asked for again with what only members have', async () => {
  organization.reset();
  // Only the first call fails. The retry that refreshApprovals sets off gets the membership
  // stubbed in beforeEach.
  vi.spyOn(work, 'currentOrg').mockRejectedValueOnce(new Error('lost'));
  await refreshOrg();
  expect(getWork()).toMatchObject({ org: undefined, approvals: null });
  await refreshApprovals();
  expect(shown()).toEqual(['a pending']);
  expect(getWork().failures.org).toBeUndefined();
});

test('only what comes later is announced, the latest of it', async () => {
  // Approval a came with the first load, when there was nothing earlier to compare it with, so it
  // isn't announced.
  expect(getWork().banner).toBeNull();
  waiting('a', 'b', 'c');
  await refreshApprovals();
  const { banner } = getWork();
  expect(banner?.id).toBe('c');
  await refreshApprovals();
  // A load without newcomers leaves the announced id alone, so c stays. Once c is gone from the
  // list, there is no row left for the banner.
  expect(getWork().banner).toBe(banner);
  waiting('a');
  await refreshApprovals();
  expect(getWork().banner).toBeNull();
});

test('what was just decided leaves its outcome to be read', async () => {
  waiting('a', 'b');
  await refreshApprovals();
  // Before this, b is the one announced. Hearing that it was denied ends the banner, since only a
  // pending approval may float.
  await giveAnswer('b', false, async () => approvals.hear({ ...approval('b'), status: 'denied' }));
  expect(getWork().banner).toBeNull();
  waiting('a');
  await refreshApprovals();
  // The server no longer lists b, yet its row stays because it is still in sight. Sorting keeps
  // the order of rows out of the test.
  expect(shown()?.sort()).toEqual(['a pending', 'b denied']);
});

test('a failure keeps what is known, and says so', async () => {
  vi.spyOn(work, 'approvals').mockRejectedValue(new Error('The list is being mended.'));
  // The membership is the same by name, so the lists aren't forgotten and a outlives the failed
  // load.
  await refreshOrg();
  expect(shown()).toEqual(['a pending']);
  expect(getWork().failures.approvals).toBeDefined();
});

test('who was removed without any news of it is found out by what is refused', async () => {
  vi.spyOn(work, 'currentOrg').mockResolvedValue(null);
  vi.spyOn(work, 'approvals').mockRejectedValue(new Error('You belong to no organization.'));
  // The refused list makes refreshApprovals ask for the membership too. That comes back as none,
  // which empties the list and hides its failure.
  await refreshApprovals();
  expect(getWork()).toMatchObject({ org: null, approvals: [], failures: { approvals: undefined } });
});

test('who leaves, or goes to another organization, sees nothing more of it', async () => {
  vi.spyOn(work, 'currentOrg').mockResolvedValue(null);
  await refreshOrg();
  expect(getWork()).toMatchObject({ org: null, approvals: [], agents: [], invites: [] });
  vi.spyOn(work, 'currentOrg').mockResolvedValue(membership('Beach Goods'));
  vi.spyOn(work, 'approvals').mockRejectedValue(new Error('lost'));
  await refreshOrg();
  // Null, not an empty list: this person is a member, but nothing of the new organization has
  // loaded. The rows of the former one must not stand in for it.
  expect(getWork()).toMatchObject({ org: membership('Beach Goods'), approvals: null });
});

/** An answer that comes when the test lets it. */
function late<T>() {
  // A placeholder until the promise is made. Its executor runs at once, so come is already the
  // real resolve when it is returned.
  let come = (_answer: T) => {};
  const answer = new Promise<T>((resolve) => {
    come = resolve;
  });
  return { answer, come };
}

test('who has just joined isn’t told by an older answer that they belong to none', async () => {
  const { answer, come } = late<null>();
  // The first request waits for come, and the second fails, so only the outdated answer could set
  // a membership.
  vi.spyOn(work, 'currentOrg').mockReturnValueOnce(answer).mockRejectedValue(new Error('lost'));
  const before = refreshOrg();
  organization.reset();
  const after = refreshOrg();
  come(null);
  await Promise.all([before, after]);
  // Undefined means that nobody knows. Null would mean that the answer from before the reset had
  // been taken.
  expect(getWork().org).toBeUndefined();
});

test('what the former organization still answers is nobody’s in the next', async () => {
  const { answer, come } = late<WorkAgent[]>();
  const agents = vi.spyOn(work, 'agents').mockReturnValueOnce(answer).mockRejectedValue(new Error('lost'));
  const before = refreshAgents();
  // The old request must be on its way before the organization changes, or the new organization's
  // load would receive the late answer.
  await vi.waitFor(() => expect(agents).toHaveBeenCalled());
  vi.spyOn(work, 'currentOrg').mockResolvedValue(membership('Beach Goods'));
  const after = refreshOrg();
  await vi.waitFor(() => expect(getWork().org?.org.name).toBe('Beach Goods'));
  come([{ id: 'relay', name: 'Relay' } as WorkAgent]);
  await Promise.all([before, after]);
  // The new organization's own load failed, so a list here could only be the former one's.
  expect(getWork().agents).toBeNull();
});
