/*
 * Checks when an answer to a request is sent, what it carries and what it leaves in the store,
 * with the two server calls and the signer faked. The first test needs `ownersKey` empty, so it
 * has to run before any other calls `signWith`. Tests that allow go through `prove`, which signs,
 * reloads the list and compares. Those that decline skip all of that and go straight to the call.
 */
import '#/state/testing/mock-phone';
import type { NodeApproval } from '@ruvo/client/account/account-types';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { getState, setState } from '#/state/account/account-store';
import { approvalPending, currentNodeApproval } from '#/state/account/selectors';
import { ostrel } from '#/state/connection/ostrel';
import { refreshNodeApprovals } from './account-loads';
import { answerNodeApproval, ownersKey, postponeNodeApproval, reviewNodeApproval } from './node-approvals';

/**
 * `prove` compares requests by identity, so the list hands back this very object when nothing has
 * changed, and a spread copy when something has.
 */
const approval: NodeApproval = {
  id: 'n1',
  nodeId: 'mac',
  nodeName: 'Studio',
  summary: 'Open Notes',
  nonce: 'n'.repeat(16),
  expiresAt: Number.POSITIVE_INFINITY,
};
const signWith = (sign: (text: string, prompt: string) => Promise<string>) =>
  ownersKey.fill({ sign, send: (run) => run() });
const answer = vi.spyOn(ostrel, 'answerNodeApproval').mockResolvedValue(true);
const list = vi.spyOn(ostrel, 'nodeApprovals');

// `mockClear` only forgets the calls, so `answer` goes on resolving to true. The list and the
// account need setting again, because tests replace the one and end the other.
beforeEach(() => {
  beginAccount();
  answer.mockClear();
  list.mockResolvedValue([approval]);
  ostrel.tokens = { accessToken: 'a', refreshToken: 'r', deviceId: 'phone', expiresAt: 0 };
  setState({ nodeApprovals: [approval], nodeApprovalsLater: [] });
});

test('nothing is allowed without the key that only the user unlocks', async () => {
  await expect(answerNodeApproval(approval, true)).rejects.toThrow('on the computer itself');
  signWith(async (text, prompt) => `${prompt}|${text}`);
  // With a key in place this gets as far as `signNodeApproval`, which refuses a nonce of five
  // characters.
  await expect(answerNodeApproval({ ...approval, nonce: 'short' }, true)).rejects.toThrow('needs an update');
  ostrel.tokens = null;
  await expect(answerNodeApproval(approval, true)).rejects.toThrow('Sign in first.');
  expect(answer).not.toHaveBeenCalled();
  // `prove` runs before the `try`, so a failure in it neither removes the request nor reloads the
  // list.
  expect(getState().nodeApprovals).toEqual([approval]);
});

test.each([
  [
    'the request reads otherwise now',
    () => list.mockResolvedValue([{ ...approval, summary: 'Empty the trash' }]),
  ],
  ['nobody can tell how it reads now', () => list.mockRejectedValue(new Error('lost'))],
  ['nobody is signed in any more', endAccount],
])('what was signed is not sent when %s', async (_, happen) => {
  // Signing falls between taking the account signal and reloading the list, so what happens here
  // is found only by the checks after the signature.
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
  // The fake signer puts the prompt before the text, so one string shows both. The signed text
  // holds ids, decision, time and nonce but no summary, which is why `prove` has to compare that
  // separately.
  const sig = `Allow: build|node-approval:v1:n1:mac:allow:0:${nonce}`;
  expect(answer).toHaveBeenLastCalledWith('n1', true, { ts: 0, nonce, signer: 'phone', sig });
  await answerNodeApproval(approval, false);
  expect(answer).toHaveBeenLastCalledWith('n1', false, undefined);
  expect(getState().nodeApprovals).toEqual([]);
});

test('whose answer counted only the computer knows when this one got lost', async () => {
  // A 504 leaves open whether the answer arrived. `whatCameOf` then misses `n1` in the empty list,
  // which tells that it is settled but not by whom, hence null.
  answer.mockRejectedValueOnce(new OstrelApiError(504, 'http_504', 'Gateway Time-out'));
  list.mockResolvedValue([]);
  expect(await answerNodeApproval(approval, false)).toBeNull();
});

test('what the user put off still waits, and comes back when asked for', () => {
  postponeNodeApproval('n1');
  // Putting off only notes the id in `nodeApprovalsLater`. The request stays in `nodeApprovals`,
  // so it still counts as pending.
  expect(currentNodeApproval(getState())).toBeNull();
  expect(approvalPending(getState())).toBe(true);
  reviewNodeApproval('n1');
  expect(currentNodeApproval(getState())).toBe(approval);
});

test('a list that was asked for before the answer brings nothing back', async () => {
  const other = { ...approval, id: 'n2' };
  list.mockResolvedValue([approval, other]);
  await refreshNodeApprovals();
  let arrive = (_: NodeApproval[]) => {};
  // The held answer goes to the very next call, which is `load`. The reload that follows the
  // answer gets the list without `n1`, and the stale one arrives last.
  list.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve))).mockResolvedValue([other]);
  const load = refreshNodeApprovals();
  await answerNodeApproval(approval, false);
  arrive([approval, other]);
  await load;
  expect(getState().nodeApprovals).toEqual([other]);
});
