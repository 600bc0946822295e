/*
 * Checks how an answer to a run's or a helper's question ends when replies get lost, somebody else
 * was quicker or there is no signal. The server's calls are replaced by spies, and an answer goes
 * in through answerRun or answerHelper. Where that answer has to wait, the test moves the
 * network's clock on before it awaits the result. Outcome and number of sends are checked
 * together: a yes must not be repeated, while a no goes on until it arrives.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { ChatApproval, StoredApproval } from '@ruvo/client/chats/chat-events';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { tappedOutcome } from '@ruvo/client/transcript/approval-answers';
import type { ApprovalChoice } from '@ruvo/protocol/approvals/approvals';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { getApprovalLog } from '#/state/account/approval-log';
import { markOffline, markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { tellAccountEvent } from '#/state/registries';
import { liveOn } from '#/state/testing/phone';
import { answerHelper, answerRun } from './answer-asked';

let status = 200;
/**
 * The status is read anew for each response, so a change to it reaches the requests that follow.
 */
const network = new UnluckyNetwork(1, false, () => new Response(null, { status }));
liveOn(network);

beforeEach(beginAccount);
// The last test goes offline and sets 503. Both are undone here, so that they don't reach another
// test even when that one fails halfway.
afterEach(() => {
  endAccount();
  vi.restoreAllMocks();
  markOnline();
  status = 200;
});

const lost = () => new TypeError('Network request failed');
const byHelper = (requestId: string) => ({ requestId, command: '', description: `Ask ${requestId}` });

type Answer = StoredApproval['answer'];
/**
 * `via` is null for an answer that somebody tapped, and 'timer' for one that a countdown gave.
 */
const by = (choice: string, via: string | null = null): Answer => ({ choice, via, afterS: null });

/**
 * What a case leaves out takes the defaults of the test's parameters: one attempt that arrives,
 * the id 'q', nobody quicker. A null requestId stays null, as a default replaces undefined only.
 */
interface Case {
  choice: ApprovalChoice;
  /** Whether each attempt reaches the server. None of their replies comes back. */
  arrives?: boolean[];
  requestId?: string | null;
  /** Who was quicker. */
  before?: Answer;
  /** What the server has noted, if not the answer itself. */
  noted?: Partial<StoredApproval>[];
  /**
   * 'none' stands for a null result.
   */
  outcome: string;
  sent: number;
}

test.each<[string, Case]>([
  ['a yes whose reply got lost counts', { choice: 'once', outcome: 'approved', sent: 1 }],
  ['a yes that never arrived isn’t repeated', { choice: 'once', arrives: [false], outcome: 'none', sent: 1 }],
  [
    'a no is, until it arrives',
    { choice: 'deny', arrives: [false, false, false, false, true], outcome: 'denied', sent: 5 },
  ],
  ['another device said no', { choice: 'once', before: by('deny'), outcome: 'denied', sent: 1 }],
  ['a countdown was quicker', { choice: 'deny', before: by('once', 'timer'), outcome: 'timer', sent: 1 }],
  [
    'it has expired',
    { choice: 'once', noted: [{ answer: null, expired: true }], outcome: 'expired', sent: 1 },
  ],
  ['nothing tells how it ended', { choice: 'once', noted: [], outcome: 'answered', sent: 1 }],
  ['without an id, nothing tells either', { choice: 'once', requestId: null, outcome: 'answered', sent: 1 }],
  [
    'without an id, the run’s next question gets no answer',
    { choice: 'once', requestId: null, before: by('once'), outcome: 'answered', sent: 0 },
  ],
])('%s', async (name, { choice, arrives = [true], requestId = 'q', before = null, noted, outcome, sent }) => {
  const asked: ChatApproval = { runId: name, requestId, command: 'rm x', description: '', choices: [] };
  let answer = before;
  const send = vi.spyOn(ostrel, 'answerApproval').mockImplementation(async (_, choice) => {
    // The first answer stays, so one given `before` is never replaced. Past the end of `arrives`,
    // shift gives undefined and the attempt counts as lost.
    if (arrives.shift()) answer ??= by(choice);
    throw lost();
  });
  // Once there is an answer, the run has a question with another command open, so look() doesn't
  // find the one asked and turns to how it ended. Without an id, give() looks before it sends:
  // with `before` set it gets { ok: null } at once, and nothing is sent.
  vi.spyOn(ostrel, 'sessionState').mockImplementation(async () => ({
    pendingApprovals: [answer ? { ...asked, command: 'rm -r photos' } : asked],
  }));
  const record = () => ({ approval: asked, at: 0, expired: false, answer });
  // Without `noted` there is one record, with the answer as it stands at the time of the call. An
  // empty list leaves endingOf without a record, hence { ok: null }, which reads 'answered'.
  vi.spyOn(ostrel, 'sessionApprovals').mockImplementation(async () =>
    (noted ?? [{}]).map((is) => ({ ...record(), ...is })),
  );
  const answered = answerRun('chat', asked, choice);
  // Retries wait on this clock, so awaiting the answer before moving it would never end.
  await network.clock.advance(120_000);
  const result = await answered;
  expect(result ? tappedOutcome(choice, result).state : 'none').toBe(outcome);
  expect(send).toHaveBeenCalledTimes(sent);
});

test.each([
  ['allowed', 'approved'],
  ['denied', 'denied'],
  ['expired', 'expired'],
  [null, 'answered'],
])('of a helper’s question only an event tells how it ended: %s', async (told, outcome) => {
  // An id for each case, so that an ending told in one can't stand for another.
  const requestId = `helper ${told}`;
  const send = vi.spyOn(ostrel.swarm, 'approve').mockRejectedValue(lost());
  vi.spyOn(ostrel.swarm, 'run').mockResolvedValue({ run: { id: 'team' }, approvals: [] });
  const answered = answerHelper('team', byHelper(requestId), 'once');
  await network.clock.advance(500);
  // The event comes after 500 ms, within the NEWS_MS of 1000 that endingOfHelper waits for it. It
  // names no choice, so 'allowed' is taken as the 'once' that was tapped.
  if (told) tellAccountEvent('swarm.ask.done', { sessionId: 'chat', requestId, outcome: told });
  await network.clock.advance(2000);
  const result = await answered;
  expect(result && tappedOutcome('once', result).state).toBe(outcome);
  expect(send).toHaveBeenCalledTimes(1);
});

/** A helper's question in its chat. */
const ofHelper = (requestId: string): ChatApproval => {
  const helper = { runId: 'team', memberId: 'm', goal: '', node: null, childSessionId: null };
  return { runId: 'r', requestId, command: 'mail', description: '', choices: [], helper };
};

test('what its team was told of a helper’s question counts more than that it has expired for the chat', async () => {
  vi.spyOn(ostrel, 'answerApproval').mockResolvedValue({ ok: false });
  vi.spyOn(ostrel.swarm, 'approve').mockRejectedValue(new OstrelApiError(409, 'approval_expired', ''));
  // Told beforehand, so endingOfHelper finds the ending without waiting on the clock, which nobody
  // moves here. As the tap was a no, 'allowed' without a choice is read as 'once'.
  tellAccountEvent('swarm.ask.done', { sessionId: 'chat', requestId: 'told', outcome: 'allowed' });
  expect(await answerRun('chat', ofHelper('told'), 'deny')).toMatchObject({
    ok: false,
    answered: { choice: 'once' },
  });
});

test.each([
  ['deny', { ok: true }, 1],
  ['once', null, 0],
] as const)('when the run ended on the way of a “%s” to its helper', async (choice, outcome, told) => {
  // The first reply gets lost, and by the second attempt the run is over. Only a no makes that
  // second attempt, and { ok: false } then sends it on to the helper's team.
  vi.spyOn(ostrel, 'answerApproval').mockRejectedValueOnce(lost()).mockResolvedValue({ ok: false });
  vi.spyOn(ostrel, 'sessionState').mockResolvedValue({ pendingApprovals: [] });
  vi.spyOn(ostrel, 'sessionApprovals').mockResolvedValue([]);
  // The team still lists the question, so look() says that it waits, though the chat has nothing
  // open.
  vi.spyOn(ostrel.swarm, 'run').mockResolvedValue({
    run: { id: 'team' },
    approvals: [{ request_id: 'open' }],
  });
  const tell = vi.spyOn(ostrel.swarm, 'approve').mockResolvedValue({});
  const answered = answerRun('chat', ofHelper('open'), choice);
  await network.clock.advance(120_000);
  expect(await answered).toEqual(outcome);
  expect(tell).toHaveBeenCalledTimes(told);
});

test('a no waits for signal, and a yes doesn’t', async () => {
  const send = vi.spyOn(ostrel.swarm, 'approve').mockResolvedValue({});
  vi.spyOn(ostrel.swarm, 'run').mockImplementation(async () => {
    if (status !== 200) throw lost();
    return { run: { id: 'team' }, approvals: [{ request_id: 'no' }] };
  });
  markOffline();
  status = 503;
  const told = vi.fn();
  const answers = Promise.all([
    answerHelper('team', byHelper('no'), 'deny', told),
    answerHelper('team', byHelper('yes'), 'once'),
  ]);
  await network.clock.advance(60_000);
  // The no is tried again and again meanwhile, but give() passes on its first message only.
  expect(told.mock.calls).toEqual([['Waiting for signal · keep Ruvo open']]);
  status = 200;
  markOnline();
  await network.clock.advance(10_000);
  expect(await answers).toEqual([{ ok: true }, null]);
  expect(send.mock.calls).toEqual([['team', 'no', 'deny']]);
  // Only an answer with `ok` is logged, so the yes that came to nothing leaves no entry after this
  // one.
  expect(getApprovalLog().at(-1)).toMatchObject({ summary: 'Ask no', choice: 'deny' });
});
