/*
 * Tests the report store through its exported functions, with the picture, the toast and the
 * device facts mocked and a spy in place of the sending. Each test starts signed in, online and
 * with no report. Where timing matters, a test holds back the promise of the sending, closes,
 * reopens or signs out meanwhile, and only then settles it.
 */
import '#/state/testing/mock-phone';
import { beforeEach, expect, test, vi } from 'vitest';
import { screenPicture } from '#/platform/screen-picture';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { isOnline, markOnline } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { readDraft } from '#/state/outbox/drafts';
import * as secrets from '#/state/secret-in-sight';
import {
  clearReport,
  closeReport,
  forgetReport,
  openAnswerReport,
  openReport,
  reportInHand,
  sendReport,
  writeNote,
} from './open-report';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));
vi.mock('./device-facts', () => ({ deviceFacts: () => ({ device: '', osVersion: '' }) }));
vi.mock('#/platform/screen-picture', () => ({ screenPicture: vi.fn(async () => 'picture') }));

/**
 * React Native's fetch rejects with such a TypeError when there is no network, so this takes the
 * path for a lost signal.
 */
const lost = new TypeError('Network request failed');
const sent = vi.spyOn(ostrel, 'sendFeedback');
const ids = () => sent.mock.calls.map(([id]) => id);

beforeEach(() => {
  // The reset also drops one-time answers that a test left unused. Unless a test says otherwise,
  // sending succeeds.
  sent.mockReset().mockResolvedValue(undefined);
  forgetReport();
  beginAccount();
  setState({ signedIn: true });
  markOnline();
});

test('the same report keeps its id until it has arrived, and a changed one gets another', async () => {
  sent.mockRejectedValue(lost);
  await openReport('/creating');
  writeNote('It jumps');
  await sendReport();
  expect(reportInHand()).toMatchObject({ phase: 'failed', error: "No signal, so this couldn't be sent." });
  expect(isOnline()).toBe(false);
  // Nothing has changed since the failure, so note, screen, answer and picture still match what
  // was tried and its id is used again. The changed note below breaks the match.
  await sendReport();
  writeNote('It jumps a lot');
  await sendReport();
  const [first, again, changed] = ids();
  expect(again).toBe(first);
  expect(changed).not.toBe(first);
});

test('a picture is taken once, and not of a secret', async () => {
  // The first call marks the opening before it waits for the picture, and the second sees the mark
  // and returns.
  await Promise.all([openReport('/'), openReport('/')]);
  expect(screenPicture).toHaveBeenCalledTimes(1);
  expect(reportInHand().screenshot?.base64).toBe('picture');
  // No secret is in sight before the picture is taken, but one is when it comes back, so the
  // second check must drop it.
  const isSecret = vi.spyOn(secrets, 'isSecretInSight').mockReturnValueOnce(false).mockReturnValue(true);
  forgetReport();
  await openReport('/');
  expect(reportInHand()).toMatchObject({ open: true, screenshot: null });
  isSecret.mockRestore();
});

test('a sheet that was closed on the way keeps what didn’t arrive, and gives room for the next', async () => {
  let fail = (_: Error) => {};
  sent.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  await openReport('/creating');
  writeNote('It jumps');
  const sending = sendReport();
  closeReport();
  clearReport();
  // The phase is still 'sending' here, so the note moves to the earlier reports and the new one
  // starts with an empty field.
  openAnswerReport('a-1', '/session/[id]');
  expect(reportInHand()).toMatchObject({ note: '', phase: 'write' });
  fail(lost);
  await sending;
  // The field was free, so the failed note is back in it, while the answer stays that of the
  // report now open.
  expect(reportInHand()).toMatchObject({ note: 'It jumps', phase: 'write', answerId: 'a-1' });
});

test('of two reports, one that fails comes back after the other', async () => {
  let fail = (_: Error) => {};
  sent.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  await openReport('/');
  writeNote('It jumps');
  const sending = sendReport();
  closeReport();
  await openReport('/inbox');
  writeNote('It flickers');
  fail(lost);
  await sending;
  expect(reportInHand().note).toBe('It flickers');
  // The field is taken, so the failed note waits among the earlier ones. The draft keeps both, the
  // older first.
  expect(await readDraft('report')).toBe('It jumps\n\nIt flickers');
  await sendReport();
  closeReport();
  clearReport();
  // With the second report sent and cleared the field is free, and the opening puts the first one
  // back.
  await openReport('/');
  expect(reportInHand()).toMatchObject({ note: 'It jumps', phase: 'write' });
});

test('a sign-out leaves nothing, whatever is under way', async () => {
  let arrive = (_: unknown) => {};
  sent.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)));
  await openReport('/');
  writeNote('Mine');
  const sending = sendReport();
  const opening = openReport('/');
  // Ends the signal that sendReport took at its start, so the answer that arrives later changes
  // nothing.
  endAccount();
  forgetReport();
  arrive(undefined);
  await Promise.all([sending, opening]);
  expect(reportInHand()).toMatchObject({ open: false, note: '', phase: 'write', screenshot: null });
  const late = openReport('/');
  // Clears the mark while the picture is under way. The opening then finds that the mark is no
  // longer its own, and shows nothing.
  forgetReport();
  await late;
  expect(reportInHand().open).toBe(false);
});
