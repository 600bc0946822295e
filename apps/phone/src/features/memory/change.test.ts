/*
 * Runs takeAway against sends that fail in a given order, and checks whether its caller gets an
 * error's message or what the look found. The clock belongs to the fake network, so a minute of
 * waiting passes without real time.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { expect, test, vi } from 'vitest';
import { beginAccount } from '#/state/account/account-signal';
import { liveOn } from '#/state/testing/phone';
import { takeAway } from './change';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));
vi.mock('#/design/overlays/dialog', () => ({}));

const gone = new OstrelApiError(404, 'not_found', 'There is no such topic.');
const taken = new OstrelApiError(409, 'taken', 'There is a skill in that place already.');
/**
 * No answer from the server, so takeAway must allow that the change was made all the same.
 */
const lost = new TypeError('Network request failed');

test.each([
  ['gone at once', [gone], 'This was changed elsewhere. Look at it again.'],
  ['in the way at once', [taken], taken.message],
  ['gone after an answer that got lost', [lost, gone], 'done'],
])('what is %s', async (_, failures, outcome) => {
  const network = new UnluckyNetwork(1, false, () => new Response('{}'));
  liveOn(network);
  beginAccount();
  const send = vi.fn(async () => 'sent');
  for (const failure of failures) send.mockRejectedValueOnce(failure);
  // The server may still be at work after the first silence.
  const look = vi.fn(async (): Promise<string | undefined> => 'done');
  // The first look finds nothing, so that a second send meets the 404. The next look may then say
  // "done".
  if (failures.length > 1) look.mockResolvedValueOnce(undefined);
  const made = takeAway(send, look).catch((error) => error.message);
  await network.clock.advance(60_000);
  expect(await made).toBe(outcome);
});
