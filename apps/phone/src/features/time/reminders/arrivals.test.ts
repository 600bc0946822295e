// What rings, what is silent, what is held until morning, and what is withdrawn because it was settled elsewhere.
import '#/state/testing/mock-phone';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import { beforeEach, expect, test, vi } from 'vitest';
import { answerNotice } from '#/features/notices/answer-notice';
import { decideArrival } from '#/features/notices/arrivals';
import { ownNotices } from '#/features/notices/notice-owners';
import type { Nudge } from '#/features/notices/quiet/held-nudges';
import { setNudgeSink } from '#/features/notices/quiet/nudges';
import { quietPrefs } from '#/features/notices/quiet/quiet-hours';
import type { Notice } from '#/platform/notice';
import * as phone from '#/platform/notifications';
import { beginAccount } from '#/state/account/account-signal';
import { setState } from '#/state/account/account-store';
import { setViewingSession } from '#/state/chats/viewing-session';
import { liveOn, setForeground } from '#/state/testing/phone';
import { timeNoticeOwner } from './time-notice-owner';

// Vitest lifts these mocks above the imports, so the code under test gets them from the start.
vi.mock('#/design/overlays/dialog', () => ({ notice: vi.fn() }));
vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));

const HOUR_MS = 3_600_000;
const network = new UnluckyNetwork(1, false, () => new Response());
liveOn(network);
ownNotices(timeNoticeOwner);

const noticeOf = (data: object, id = 'new'): Notice => ({ id, title: 'Title', body: 'Body', data });
/**
 * The id names the event, the lead in minutes and the time it fires, so the phone's own reminder
 * can be matched to the server's by its event.
 */
const reminder = noticeOf({ kind: 'event_reminder', eventId: 'tea', local: true }, 'evrem:tea:10:1');
const [rings, silent, hidden] = [
  { shown: true, rings: true },
  { shown: true, rings: false },
  { shown: false, rings: false },
];

let list: Notice[] = [];
let badge = 0;
// The notices on screen live in `list`, and dismissing one really takes it out, so tests can read
// afterwards what is left.
vi.spyOn(phone, 'shownNotices').mockImplementation(async () => list);
vi.spyOn(phone, 'dismissNotice').mockImplementation(async (id) => {
  list = list.filter((notice) => notice.id !== id);
});
vi.spyOn(phone, 'setBadgeCount').mockImplementation(async (count) => {
  badge = count;
});

async function arrive(data: object) {
  // The clock moves while the decision is pending. Awaiting the decision first could wait forever
  // on a timer that nobody advances.
  const [arrival] = await Promise.all([decideArrival(noticeOf(data)), network.clock.advance(200)]);
  return arrival;
}

beforeEach(() => {
  beginAccount();
  setState({ booted: true, signedIn: true });
  setForeground(true);
  setViewingSession('open');
  list = [];
  badge = 0;
  // Quiet hours begin at the next full hour and last eight, whatever the time of the run. At 22:20
  // they go from 23:00 (1380) to 7:00 (420); the remainder by 24 carries them over midnight.
  const hour = new Date(network.clock.now()).getHours();
  quietPrefs.set({ enabled: true, startMin: ((hour + 1) % 24) * 60, endMin: ((hour + 9) % 24) * 60 });
});

const tea = { kind: 'event_reminder', eventId: 'tea' };
const done = { kind: 'automation_done', automationId: 'a', runId: 'run' };

// Quiet hours are on but haven't begun yet, so each kind shows how it arrives by day.
test.each([
  ['an answer in another chat', { kind: 'session_done', sessionId: 'other' }, silent],
  ['a question in the open chat', { kind: 'session_input', sessionId: 'open' }, hidden],
  ['a new computer', { kind: 'device_paired' }, silent],
  ['the phone’s own reminder', reminder.data as object, rings],
  ['the server’s reminder', tea, rings],
  ['a todo', { kind: 'todo_due' }, rings],
  ['an automation that is done', done, rings],
  ['an automation that asks', { ...done, kind: 'automation_needs_input' }, rings],
])('%s, by day', async (_, data, expected) => {
  expect(await arrive(data)).toEqual(expected);
});

test('an event of which the phone has reminded by itself isn’t told twice', async () => {
  list = [reminder];
  expect(await arrive(tea)).toEqual(hidden);
  // 'te' is the beginning of 'tea': the ids have to match as a whole, or this event would be
  // silenced by the other's reminder.
  expect(await arrive({ ...tea, eventId: 'te' })).toEqual(rings);
});

test('at night automations wait until morning, unless they ask something', async () => {
  const shown: Nudge[] = [];
  const end = setNudgeSink((nudge) => void shown.push(nudge));
  // One hour on is past the start for any minute: 22:20 becomes 23:20, with quiet since 23:00.
  await network.clock.advance(HOUR_MS);
  expect(await arrive(done)).toEqual(hidden);
  expect(await arrive({ ...done, kind: 'automation_needs_input' })).toEqual(rings);
  expect(await arrive(tea)).toEqual(rings);
  // What was held back isn't lost, but it mustn't reach the sink before morning.
  expect(shown).toEqual([]);
  // From 23:20 this leads to 7:20, just after the quiet hours end at 7:00.
  await network.clock.advance(8 * HOUR_MS);
  expect(shown).toMatchObject([{ id: 'auto:run' }]);
  // The nudge carries in `about` what it tells of, and that alone has to lead the answer to the
  // automation.
  const notice = noticeOf({ kind: 'nudge', about: shown[0]?.about });
  expect(await answerNotice({ key: 'morning', notice, at: 0, button: null })).toBe('/automations/a');
  end();
});

test('what was settled elsewhere is withdrawn without a sound', async () => {
  // Two of these belong to session 'a', one by its data and one by its id, and both have to go.
  // The badge comes as text and is set as a number.
  list = [
    noticeOf({ kind: 'session_input', sessionId: 'a' }, '1'),
    noticeOf({ kind: 'session_input', sessionId: 'b' }, '2'),
    noticeOf({}, 'session:a'),
  ];
  expect(await arrive({ type: 'clear', tag: 'session:a', badge: '1' })).toEqual(hidden);
  expect(list.map(({ id }) => id)).toEqual(['2']);
  expect(badge).toBe(1);
});

test('what comes before anybody knows who is signed in waits for it', async () => {
  setState({ booted: false, signedIn: false });
  // Not awaited, because it can't be decided until the account is known; until then the badge
  // stays untouched too.
  const early = decideArrival(noticeOf({ kind: 'device_paired', badge: 3 }));
  await network.clock.advance(200);
  expect(badge).toBe(0);
  setState({ booted: true, signedIn: true });
  expect(await early).toEqual(silent);
  setState({ signedIn: false });
  // Signed out, a notice is hidden and its badge is ignored, so the 3 from before remains.
  expect(await arrive({ kind: 'device_paired', badge: 4 })).toEqual(hidden);
  expect(badge).toBe(3);
});

test('a button acts once, however often it is pressed, and again after a failure', async () => {
  // Only the first call fails. That press leaves the reminder in place, the two at once plan a
  // single snooze, and the last does nothing, which makes two calls in all.
  const plan = vi.spyOn(phone, 'planNotice').mockRejectedValueOnce(new Error('No room'));
  const press = () => answerNotice({ key: 'tea', notice: reminder, at: 0, button: 'snooze' });
  list = [reminder];
  await press();
  expect(list).toEqual([reminder]);
  await Promise.all([press(), press()]);
  await press();
  expect(list).toEqual([]);
  expect(plan).toHaveBeenCalledTimes(2);
});
