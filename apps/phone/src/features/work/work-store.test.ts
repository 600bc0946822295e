import type { WorkApproval } from '@ruvo/protocol/organization/work-records';
import { beforeEach, expect, test, vi } from 'vitest';
import { ostrel } from '#/state/connection/ostrel';
import {
  dismissBanner,
  forgetWork,
  getWork,
  keepInSight,
  markDecided,
  refreshApprovals,
  refreshOrg,
} from './work-store';

vi.mock('#/state/account/account-signal', () => ({ accountSignal: () => new AbortController().signal }));

const approval = (id: string): WorkApproval => ({
  id,
  tool: 'send_email',
  status: 'pending',
  risk: { score: 1 },
  createdAt: '',
  expiresAt: '',
});

const ORG = {
  org: { name: 'Harbour House', kind: 'company' },
  membership: { role: 'member' },
  permissions: [],
} as const;

const { work } = ostrel;
const waiting = (...ids: string[]) => vi.spyOn(work, 'approvals').mockResolvedValue(ids.map(approval));
const shown = () => getWork().approvals?.map(({ id, status }) => `${id} ${status}`);

beforeEach(async () => {
  forgetWork();
  vi.spyOn(work, 'currentOrg').mockResolvedValue({ ...ORG, permissions: [] });
  vi.spyOn(work, 'agents').mockResolvedValue([]);
  waiting('a');
  await refreshOrg();
});

test('a membership that couldn’t be loaded is asked for again with what only members have', async () => {
  forgetWork();
  vi.spyOn(work, 'currentOrg').mockRejectedValueOnce(new Error('lost'));
  await refreshOrg();
  expect(getWork().org).toBeUndefined();
  await refreshApprovals();
  expect(shown()).toEqual(['a pending']);

  vi.spyOn(work, 'currentOrg').mockRejectedValueOnce(new Error('lost'));
  await refreshOrg();
  expect(getWork().failures.org).toBeDefined();
  await refreshApprovals();
  expect(getWork().failures.org).toBeUndefined();
});

test('only what comes later is announced, the latest of it', async () => {
  expect(getWork().banner).toBeNull();
  waiting('a', 'b', 'c');
  await refreshApprovals();
  const { banner } = getWork();
  expect(banner?.id).toBe('c');
  await refreshApprovals();
  expect(getWork().banner).toBe(banner);
  waiting('a');
  await refreshApprovals();
  expect(getWork().banner).toBeNull();
});

test('an older answer undoes no decision, and a newer one leaves its outcome to be read', async () => {
  waiting('a', 'b');
  await refreshApprovals();
  await keepInSight('b', async () => markDecided('b', 'denied'));
  expect(getWork().banner).toBeNull();
  await refreshApprovals();
  expect(shown()).toEqual(['a pending', 'b denied']);
  waiting('a');
  await refreshApprovals();
  expect(shown()).toEqual(['a pending', 'b denied']);
});

test('a failure keeps what is known, and says so', async () => {
  vi.spyOn(work, 'approvals').mockRejectedValue(new Error('The list is being mended.'));
  vi.spyOn(work, 'currentOrg').mockRejectedValue(new Error('x'));
  await refreshOrg();
  expect(getWork().org?.org.name).toBe('Harbour House');
  expect(shown()).toEqual(['a pending']);
  expect(Object.keys(getWork().failures)).toEqual(expect.arrayContaining(['org', 'approvals']));
});

test('who leaves sees nothing more of it', async () => {
  vi.spyOn(work, 'currentOrg').mockResolvedValue(null);
  vi.spyOn(work, 'myInvites').mockResolvedValue([]);
  await refreshOrg();
  expect(getWork()).toMatchObject({ org: null, approvals: null, agents: null, invites: [] });
  dismissBanner();
});
