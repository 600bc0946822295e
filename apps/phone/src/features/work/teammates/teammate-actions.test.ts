/*
 * Runs the real judge against stubbed work calls, to show that accepting depends on the proposal
 * being unchanged and rejecting doesn't.
 */
import '#/state/testing/mock-phone';
import type { AgentTask } from '@ruvo/protocol/organization/work-records';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { work } from '#/features/work/work-store';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { judge } from './teammate-actions';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

beforeEach(beginAccount);
afterEach(endAccount);

test('a proposal that has changed unseen can be rejected, and not accepted', async () => {
  const seen: AgentTask = {
    id: 't',
    title: 'Marta asks for a balcony',
    status: 'queued',
    createdAt: '',
    accepted: null,
    proposal: { summary: 'Offer room 12', args: { to: 'marta@example.com' } },
  };
  // The id, title and summary are the same; only the arguments differ. That alone changes
  // proposalKey, so accepting throws before anything is sent.
  const now = { ...seen, proposal: { ...seen.proposal, args: { to: 'everybody@example.com' } } };
  vi.spyOn(work, 'tasks').mockResolvedValue([now]);
  // With no task in the reply, judge makes its result from the task it was given.
  const sent = vi.spyOn(work, 'decideProposal').mockResolvedValue(undefined);
  await expect(judge('relay', seen, true, () => {})).rejects.toThrow('has changed');
  expect(sent).not.toHaveBeenCalled();
  await judge('relay', seen, false, () => {});
  expect(sent).toHaveBeenCalledExactlyOnceWith('relay', 't', false);
});
