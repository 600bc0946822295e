/*
 * Runs `approveOnPhone` against a fake server that records its calls, to pin down their order and
 * what is concluded when the approval's answer gets lost. The last two tests cover the wording of
 * the questions in `pair-words`. An account is begun before each test and ended after it.
 */
import '#/state/testing/mock-phone';
import type { DeviceRow } from '@ruvo/client/account/account-types';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { approveOnPhone, PairVerifyError } from './approve-on-phone';
import { pairConfirmPrompt, pairFacts, pairQuestion } from './pair-words';

/**
 * `pairFacts` turns these into "macOS" and "Ruvo command line", which the `ask` below checks for.
 */
const INFO = { name: 'Studio', os: 'Darwin 23', requester: { agent: 'ruvo-cli/1' } };

beforeEach(beginAccount);
afterEach(endAccount);

function server() {
  const calls: string[] = [];
  // Notes the call when it is made, not when the fake is built, so `calls` keeps the true order.
  const note = <T>(what: string, answer: T) =>
    vi.fn(async () => {
      calls.push(what);
      return answer;
    });
  const client = {
    pairInfo: note('look', INFO),
    approveNode: note('approve', { name: 'Studio', deviceId: 'd' }),
    denyPairing: note('deny', undefined),
    // Not noted, so the device lists read around an approval don't show up in the expected calls.
    devices: async (): Promise<DeviceRow[]> => [],
  };
  return { client, calls };
}

// Each row gives what `ask` answers (undefined leaves it out), whether the owner is verified, and
// the calls expected. Without `ask`, verification precedes every call, so a failure leaves none.
// With it, the look-up comes first because the question needs the facts; a yes that fails
// verification then neither approves nor denies.
test.each([
  ['nobody asks, and it is the owner', undefined, true, ['look', 'approve']],
  ['nobody asks, and it isn’t', undefined, false, []],
  ['they say no', false, true, ['look', 'deny']],
  ['they say yes, and it is the owner', true, true, ['look', 'approve']],
  ['they say yes, and it isn’t', true, false, ['look']],
])('%s', async (_, says, isOwner, expected) => {
  const { client, calls } = server();
  const approval = approveOnPhone(client, 'ABCD-2345', {
    name: 'Studio',
    ask:
      says === undefined
        ? undefined
        : async ({ os, from }) => says && `${os} ${from}` === 'macOS Ruvo command line',
    verify: async (name) =>
      isOwner && name === 'Studio' ? { ok: true } : { ok: false, message: 'Cancelled.' },
  });
  if (isOwner) expect((await approval).status).toBe(says === false ? 'declined' : 'approved');
  else await expect(approval).rejects.toEqual(new PairVerifyError('Cancelled.'));
  expect(calls).toEqual(expected);
});

// With id 'new', the second list holds a device that wasn't there before, so it is taken as the
// approved one. With 'old', both rows carry the known id; nothing is new, one of that name existed
// already, and the result stays unknown.
test.each([
  ['a new device is the one that was let in', 'new', { status: 'approved', name: 'Studio', deviceId: 'new' }],
  ['one that was there before proves nothing', 'old', 'No answer yet. This may have gone through.'],
])('when the answer gets lost, %s', async (_, id, outcome) => {
  const { client } = server();
  const device = (known: string, lastSeenAt: string) => ({
    id: known,
    name: 'Studio',
    platform: 'node',
    lastSeenAt,
  });
  client.devices = async () => [device('old', 'yesterday')];
  client.approveNode.mockImplementation(async () => {
    // The list changes only once approval is called, so the look before it sees just 'old'.
    client.devices = async () => [device('old', 'now'), device(id, 'now')];
    throw new OstrelApiError(504, 'http_504', 'Gateway Time-out');
  });
  const approval = approveOnPhone(client, 'ABCD-2345', { verify: async () => ({ ok: true }) });
  // The catch turns a failure into its message, which lets one assertion serve both rows.
  expect(await approval.catch((error) => error.message)).toEqual(outcome);
});

// The dialog makes a hidden character visible as a mark; the phone's prompt drops it. A name of
// nothing else ends up empty and gets the general sentence. The spaces around the 40 letters prove
// that exactly 40 of 50 remain.
test('a name can’t hide anything in the questions about it', () => {
  const { title } = pairQuestion(pairFacts({ name: 'Stu\u202Edio' }));
  expect(title).toBe('Allow Stu[U+202E]dio?');
  expect(pairConfirmPrompt('Stu\u202Edio\u0007')).toBe('Connect Studio to your Ruvo AI');
  expect(pairConfirmPrompt('\u200B ')).toBe('Connect this computer to your Ruvo AI');
  expect(pairConfirmPrompt('x'.repeat(50))).toContain(` ${'x'.repeat(40)} `);
});

// The empty `from` is filtered out before joining, which leaves three paragraphs and no gap.
test('a dialog leaves out where a request came from when nobody knows', () => {
  const facts = { name: 'Chrome', os: 'Linux', kind: 'browser', from: '' } as const;
  const { title, message } = pairQuestion(facts);
  expect(title).toBe('Allow Chrome?');
  expect(message.split('\n\n')).toEqual([
    'Chrome wants to connect to your Ruvo AI. Only connect a browser you are using yourself and trust.',
    'System: Linux',
    'Only allow this if you just started connecting a device yourself.',
  ]);
});
