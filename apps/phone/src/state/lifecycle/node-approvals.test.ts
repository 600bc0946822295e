import '#/state/testing/mock-phone';
import type { NodeApproval } from '@ruvo/client/account/account-types';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { approvalPending, currentNodeApproval } from '#/state/account/selectors';
import { ostrel } from '#/state/connection/ostrel';
import { refreshNodeApprovals } from './account-loads';
import { answerNodeApproval, ownersKey, postponeNodeApproval, reviewNodeApproval } from './node-approvals';

const approval: NodeApproval = {
  id: 'n1',
  nodeId: 'mac',
  nodeName: 'Studio',
  summary: 'Open Notes',
  nonce: 'n'.repeat(16),
  expiresAt: 1,
};
const signWith = (sign: (text: string, prompt: string) => Promise<string>) =>
  ownersKey.fill({ sign, send: (run) => run() });
const answer = vi.spyOn(ostrel, 'answerNodeApproval').mockResolvedValue(true);

beforeEach(() => {
  beginAccount();
  answer.mockClear();
  ostrel.tokens = { accessToken: 'a', refreshToken: 'r', deviceId: 'phone', expiresAt: 0 };
  setState({ nodeApprovals: [approval], nodeApprovalsLater: [] });
});

test('nothing is allowed without the key that only the user unlocks', async () => {
  await expect(answerNodeApproval(approval, true)).rejects.toThrow('on the computer itself');
  signWith(async (text, prompt) => `${prompt}|${text}`);
  await expect(answerNodeApproval({ ...approval, nonce: 'short' }, true)).rejects.toThrow('needs an update');
  ostrel.tokens = null;
  await expect(answerNodeApproval(approval, true)).rejects.toThrow('Sign in first.');
  expect(answer).not.toHaveBeenCalled();
  expect(getState().nodeApprovals).toEqual([approval]);
});

test.each([
  [
    'the request reads otherwise now',
    () => setState({ nodeApprovals: [{ ...approval, summary: 'Empty the trash' }] }),
  ],
  ['nobody is signed in any more', endAccount],
])('what was signed is not sent when %s', async (_, happen) => {
  signWith(async () => {
    happen();
    return 'signature';
  });
  await expect(answerNodeApproval(approval, true)).rejects.toThrow();
  expect(answer).not.toHaveBeenCalled();
});

test('an allowing answer carries a proof, a declining one doesn’t', async () => {
  signWith(async (text, prompt) => `${prompt}|${text}`);
  await answerNodeApproval(approval, true, 'Allow: build');
  const { nonce } = approval;
  const sig = `Allow: build|node-approval:v1:n1:mac:allow:0:${nonce}`;
  expect(answer).toHaveBeenLastCalledWith('n1', true, { ts: 0, nonce, signer: 'phone', sig });
  await answerNodeApproval(approval, false);
  expect(answer).toHaveBeenLastCalledWith('n1', false, undefined);
  expect(getState().nodeApprovals).toEqual([]);
});

test('what the user put off still waits, and comes back when asked for', () => {
  postponeNodeApproval('n1');
  expect(currentNodeApproval(getState())).toBeNull();
  expect(approvalPending(getState())).toBe(true);
  reviewNodeApproval('n1');
  expect(currentNodeApproval(getState())).toBe(approval);
});

test('a list that was asked for before the answer brings nothing back', async () => {
  const expiresAt = Date.now() + 60_000;
  const other = { ...approval, id: 'n2', expiresAt };
  const list = vi.spyOn(ostrel, 'nodeApprovals').mockResolvedValue([{ ...approval, expiresAt }, other]);
  await refreshNodeApprovals();
  let arrive = (_: NodeApproval[]) => {};
  list.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve))).mockResolvedValue([other]);
  const load = refreshNodeApprovals();
  await answerNodeApproval(approval, false);
  arrive([{ ...approval, expiresAt }, other]);
  await load;
  expect(getState().nodeApprovals).toEqual([other]);
});
