/*
 * Runs a helper's approval through handlePushAction with the real pushOps, replacing only the
 * swarm calls and the toast. It checks that the result, the call to the server and the approval
 * log agree.
 */
import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { beforeEach, expect, test, vi } from 'vitest';
import { accountSignal, beginAccount } from '#/state/account/account-signal';
import { getApprovalLog } from '#/state/account/approval-log';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn } from '#/state/testing/phone';
import { handlePushAction } from './push-action';
import { pushOps } from './push-ops';

liveOn(new UnluckyNetwork(1, false, () => new Response()));
vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));
// Each case begins an account of its own before it takes the account's signal.
beforeEach(beginAccount);

// Both requests look alike to the notification; they differ in the command and in the node that it
// names.
test.each([
  ['mail send', null, true],
  ['del report-2026.docx', 'Studio', false],
])(
  'what a helper’s card would have held is allowed only there: "%s" on %s',
  async (command, node, isSent) => {
    const asks = [
      { request_id: 'q', swarm_run_id: 'team', session_id: 'chat', command, description: '', node },
    ];
    vi.spyOn(ostrel.swarm, 'asks').mockResolvedValue({ asks });
    // The reset drops the call counted in the first case, where one is expected; the second
    // expects none.
    const approve = vi.spyOn(ostrel.swarm, 'approve').mockReset().mockResolvedValue({});
    const data = { kind: 'helper_input', sessionId: 'chat', swarmRunId: 'team', requestId: 'q' };
    const notice = { id: '1', title: 'Ruvo needs you', body: `Ask for ${command}`, data };
    const ops = pushOps({ key: '1', at: 0, notice, button: 'approve' }, accountSignal());
    expect(await handlePushAction('approve', data, undefined, ops)).toMatchObject({ answered: isSent });
    expect(approve).toHaveBeenCalledTimes(isSent ? 1 : 0);
    // The log keeps the notice's body as its summary, such as "Ask for mail send", and must hold
    // nothing for an approval that wasn't sent.
    expect(getApprovalLog().some(({ summary }) => summary === notice.body)).toBe(isSent);
  },
);
