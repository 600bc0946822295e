/*
 * Checks that an approval is answered once for each time it is asked, and that sending an answer
 * leaves newer words in the draft alone. Runs are built by merging snapshots, and spies stand in
 * for the service's calls. Given answers outlive a test, so each case has a run id of its own.
 */
import '#/state/testing/mock-phone';
import { answerKey } from '@ruvo/client/helper-teams/answer-key';
import { mergeSnapshot } from '@ruvo/client/helper-teams/merge-snapshot';
import { emptySwarm, type SwarmMessage, type SwarmRun } from '@ruvo/client/helper-teams/records';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { beforeEach, expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { draftsReady, draftText, writeDraft } from '#/state/outbox/drafts';
import { liveOn } from '#/state/testing/phone';
import { answerApproval, answerQuestion } from './actions';

const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);
beforeEach(beginAccount);

/** The run after snapshots with these approvals, a second apart. */
function runAfter(id: string, ...snapshots: { request_id: string; command: string }[][]): SwarmRun {
  // The index serves as the time: the third snapshot is merged at 2000 ms, which lets an approval
  // asked again differ from the first by its time alone.
  const state = snapshots.reduce(
    (swarm, approvals, index) => mergeSnapshot(swarm, { run: { id }, approvals }, index * 1000),
    emptySwarm(),
  );
  return state.runs.get(id) as SwarmRun;
}

const mail = { request_id: 'q', command: 'mail send' };
const wipe = { request_id: 'q', command: 'rm -r photos' };

test.each([
  ['the same, still open', 'run_a', [[mail], [mail]], 1],
  ['the same, asked again after it was settled', 'run_b', [[mail], [], [mail]], 2],
  ['something else under the same id', 'run_c', [[mail], [wipe]], 2],
])('after an answer, %s', async (_, name, snapshots, sent) => {
  const approve = vi.spyOn(ostrel.swarm, 'approve').mockResolvedValue({});
  // The first run gets the first answer; the second shows what the later snapshots left, and is
  // answered only if its key is new.
  for (const run of [runAfter(name, [mail]), runAfter(name, ...snapshots)]) {
    const [approval] = run.approvals;
    if (approval) await answerApproval(run, approval, 'once');
  }
  expect(approve).toHaveBeenCalledTimes(sent);
  approve.mockRestore();
});

test('words written while an answer is on its way stay', async () => {
  const ready = draftsReady();
  await network.clock.advance(10_000);
  await ready;
  let hear = () => {};
  vi.spyOn(ostrel.swarm, 'answer').mockReturnValue(new Promise<void>((resolve) => void (hear = resolve)));
  const run = runAfter('run_e', []);
  const key = answerKey(run.id, 1);
  writeDraft(key, 'In a garden');
  // The draft is noted before this call first waits, so the longer text written next no longer
  // equals it and is kept.
  const answered = answerQuestion(run, { id: 1 } as SwarmMessage, 'In a garden');
  writeDraft(key, 'In a garden, with a tent');
  hear();
  await answered;
  expect(draftText(key)).toBe('In a garden, with a tent');
});
