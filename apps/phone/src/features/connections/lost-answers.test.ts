/*
 * Checks what people are told when the server did the work but its answer got lost. The sends fail
 * with a 504 after doing their work, so handIn and answerRequest have to find out by reading
 * lists, which are mocked here. Either the list proves the outcome and the send counts as saved,
 * or the sender hears that it may have gone through.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { Connection } from '@ruvo/protocol/connections/connection';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn } from '#/state/testing/phone';
import { handIn } from './flows/hand-in';
import { answerRequest } from './secrets/answer-request';

const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);

beforeEach(() => {
  vi.restoreAllMocks();
  beginAccount();
});
afterEach(endAccount);

/** The server does this, and a gateway answers in its place. */
const losing = (work: () => void) => async () => {
  // The work comes before the throw: the state has changed although the sender sees a failure.
  work();
  throw new OstrelApiError(504, 'http_504', 'Gateway Time-out');
};

/** What its sender hears within half a minute. */
async function heardOf(answer: Promise<unknown>) {
  // Both handlers are attached before the clock moves, so a rejection during the advance is
  // already handled.
  const heard = answer.then(
    () => 'saved',
    (error: Error) => error.message,
  );
  await network.clock.advance(30_000);
  return heard;
}

const UNKNOWN = 'No answer yet. This may have gone through.';

// The second row can't be told apart: the service was connected before the token went out, so
// finding it connected afterwards proves nothing.
test.each([
  ['not_connected', 'connected', 'saved'],
  ['connected', 'connected', UNKNOWN],
  ['not_connected', 'not_connected', UNKNOWN],
])('a token for a service that was %s and is %s', async (before, after, heard) => {
  const service: Connection = { id: 'codex', name: 'Codex', state: before };
  // A fresh copy per call, so a list that was read earlier doesn't change when the send alters the
  // service.
  vi.spyOn(ostrel, 'connections').mockImplementation(async () => [{ ...service }]);
  const send = losing(() => {
    service.state = after;
  });
  expect(await heardOf(handIn('codex', send))).toBe(heard);
});

// A given secret is proved by "fulfilled" alone, and a no by "declined" alone.
test.each([
  ['a secret', true, 'fulfilled', 'saved'],
  ['a secret', true, 'pending', UNKNOWN],
  ['a secret', true, 'declined', UNKNOWN],
  ['a no', false, 'declined', 'saved'],
  ['a no', false, 'fulfilled', UNKNOWN],
])('%s (%s) whose request is %s', async (_, isGiven, status, heard) => {
  vi.spyOn(ostrel, 'credentialRequests').mockImplementation(async (list = 'pending') =>
    list === status ? [{ id: 'r' }] : [],
  );
  const send = losing(() => {});
  expect(await heardOf(answerRequest('r', send, { isGiven }))).toBe(heard);
});
