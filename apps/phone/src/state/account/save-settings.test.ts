/*
 * Runs `saveSettings` against a fake server and compares what the store shows with what the server
 * has. `server` is the server's copy and `ends` the script of coming failures; both are set anew
 * before each test. A choice shows at once, and the tests follow what becomes of it when it is
 * refused, gets no answer, waits behind another save, meets a change from elsewhere or outlives
 * its account. Where waiting matters, `stopTime` comes before the save, so that its timers run on
 * the manual clock.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { DEFAULT_SETTINGS, type Settings } from '@ruvo/protocol/account/settings';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clock as appClock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { UnsureError } from '#/state/connection/sure';
import { beginAccount, endAccount } from './account-signal';
import { getState, resetState, setState } from './account-store';
import { saveSettings, withChoices } from './save-settings';

// Vitest moves this above the imports, so the modules they load get the testing version.
vi.mock('#/platform/foreground', () => import('#/state/testing/phone'));

const refusal = new OstrelApiError(403, 'forbidden', 'Ask your admin.');
const lost = new TypeError('Network request failed');

/** As the server has it. */
let server: Settings;
/** What the next saves end with, in place of a success. */
let ends: (Error | undefined)[];

beforeEach(() => {
  beginAccount();
  resetState(null);
  server = { ...DEFAULT_SETTINGS, reviewMode: 'auto' };
  setState({ settings: server });
  ends = [];
  vi.spyOn(ostrel, 'updateSettings').mockImplementation(async (change) => {
    // An empty script gives undefined, which is a success.
    const failure = ends.shift();
    // After `lost`, the server has taken the change and only the answer is missing. A refusal
    // leaves it as it was.
    if (failure !== refusal) server = { ...server, ...change };
    if (failure) throw failure;
    return server;
  });
  // Reads `server` at each call, because the tests put new objects in its place.
  vi.spyOn(ostrel, 'settings').mockImplementation(async () => server);
  vi.spyOn(ostrel, 'refreshInstanceSettings').mockResolvedValue(undefined);
});

/** From then on, the app's time is this one's. */
function stopTime() {
  // Only `after` and `elapsed` move to the manual clock; `now` stays the app's own.
  const clock = new ManualClock();
  vi.spyOn(appClock, 'after').mockImplementation((ms, run) => clock.after(ms, run));
  vi.spyOn(appClock, 'elapsed').mockImplementation(() => clock.elapsed());
  return clock;
}
afterEach(() => void vi.restoreAllMocks());

const shown = () => getState().settings;

test('what was refused is not shown as set, whatever was chosen after it', async () => {
  ends = [refusal, undefined, refusal];
  const saves = [
    saveSettings({ reviewMode: 'manual', bestOfTwo: true }),
    saveSettings({ spendCapMonthly: 7 }),
    saveSettings({ reviewMode: 'smart' }),
  ];
  // No answer has come yet: all three choices show, the later one on top.
  expect(shown()).toMatchObject({ reviewMode: 'smart', bestOfTwo: true, spendCapMonthly: 7 });
  const outcomes = await Promise.allSettled(saves);
  expect(outcomes.map(({ status }) => status)).toEqual(['rejected', 'fulfilled', 'rejected']);
  // The mode goes back to 'auto', not to the 'manual' that showed before 'smart', since that was
  // refused as well.
  expect(shown()).toMatchObject({ reviewMode: 'auto', bestOfTwo: false, spendCapMonthly: 7 });
});

test('an older answer leaves newer choices alone', async () => {
  const first = saveSettings({ spendCapPerTxn: 1 });
  const second = saveSettings({ spendCapPerTxn: 2 });
  await first;
  // The first answer carries a cap of 1, which must not replace the newer choice.
  expect(shown()?.spendCapPerTxn).toBe(2);
  // An open choice is also laid over settings that come from elsewhere.
  expect(withChoices(DEFAULT_SETTINGS).spendCapPerTxn).toBe(2);
  await second;
  expect(shown()?.spendCapPerTxn).toBe(2);
});

test('what nobody can tell in time shows as soon as it is known', async () => {
  const clock = stopTime();
  ends = [lost];
  // Asking the server what it has fails twice too, so for now nobody can tell that the change was
  // taken.
  vi.mocked(ostrel.settings).mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  // The expectation is attached before time moves, or the rejection during `advance` would go
  // unhandled.
  const saving = expect(saveSettings({ bestOfTwo: true })).rejects.toThrow(UnsureError);
  await clock.advance(5000);
  await saving;
  expect(shown()?.bestOfTwo).toBe(false);
  await clock.advance(20_000);
  // A later read got through and found the change on the server.
  expect(shown()?.bestOfTwo).toBe(true);
});

test.each<[string, Partial<Settings>, number]>([
  ['asks more goes out again', { reviewMode: 'manual' }, 2],
  ['allows less goes out again', { spendCapMonthly: 7 }, 2],
  ['asks less is sent once', { reviewMode: 'auto' }, 1],
  ['allows more is sent once', { spendCapMonthly: 7000 }, 1],
])('what never arrived and %s', async (_, change, sent) => {
  const clock = stopTime();
  // From 'smart', 'manual' asks more and 'auto' asks less.
  setState({ settings: { ...server, reviewMode: 'smart' } });
  // This rejects in place of the implementation from `beforeEach`, so unlike with `ends`, `server`
  // stays unchanged: the request never arrived.
  const update = vi.mocked(ostrel.updateSettings).mockRejectedValueOnce(lost);
  const saving = saveSettings(change).catch(String);
  await clock.advance(90_000);
  await saving;
  expect(update).toHaveBeenCalledTimes(sent);
});

test('what waited for its turn while the phone slept replaces nothing newer', async () => {
  const clock = stopTime();
  server = { ...server, reviewMode: 'smart' };
  setState({ settings: server });
  vi.mocked(ostrel.updateSettings).mockImplementationOnce(async () => {
    // Holds the first save for 11 seconds, while the second waits for its turn.
    await new Promise<void>((wake) => void clock.after(11_000, wake));
    // Read after the wait, so this answer already carries the 'manual' that is set below.
    return server;
  });
  const first = saveSettings({ bestOfTwo: true });
  const second = saveSettings({ reviewMode: 'auto' }).catch(String);
  server = { ...server, reviewMode: 'manual' };
  await clock.advance(20_000);
  await first;
  // 'auto' was chosen while 'smart' showed. Sending it now would overwrite a 'manual' that its
  // user hadn't seen.
  expect(await second).toContain('changed elsewhere');
  expect([server.reviewMode, shown()?.reviewMode]).toEqual(['manual', 'manual']);
});

test('when nothing comes of a choice, what was chosen elsewhere meanwhile shows', async () => {
  const clock = stopTime();
  server = { ...server, reviewMode: 'smart' };
  setState({ settings: server });
  vi.mocked(ostrel.updateSettings).mockRejectedValueOnce(lost);
  const saving = saveSettings({ reviewMode: 'auto' }).catch(String);
  server = { ...server, reviewMode: 'manual' };
  await clock.advance(1000);
  // As long as the outcome is open, the choice goes on showing.
  expect(shown()?.reviewMode).toBe('auto');
  await clock.advance(90_000);
  // What shows in the end is the server's 'manual', not the 'smart' from before the choice.
  expect([await saving, shown()?.reviewMode]).toEqual([expect.stringContaining('No answer yet'), 'manual']);
});

test.each([
  ['never arrived isn’t refused for that', false, 'smart'],
  ['was taken back elsewhere gives way', true, 'auto'],
] as const)('what was chosen after something that %s', async (_, arrives, now) => {
  const clock = stopTime();
  vi.mocked(ostrel.updateSettings).mockImplementationOnce(async (change) => {
    await new Promise<void>((wake) => void clock.after(11_000, wake));
    if (!arrives) throw lost;
    // The answer says 'manual' while `server` stays at 'auto', as if the change had arrived and
    // been undone elsewhere.
    return { ...server, ...change };
  });
  const saves = [saveSettings({ reviewMode: 'manual' }), saveSettings({ reviewMode: 'smart' })];
  // The account is loaded anew meanwhile.
  setState({ settings: withChoices(server) });
  const outcomes = Promise.allSettled(saves);
  await clock.advance(90_000);
  // One of the two succeeds in either case: 'smart' goes through when 'manual' never arrived, and
  // is refused when 'manual' was taken back.
  expect((await outcomes).map(({ status }) => status === 'fulfilled')).toEqual([arrives, !arrives]);
  expect([server.reviewMode, shown()?.reviewMode]).toEqual([now, now]);
});

test('what was typed long ago replaces nothing newer', async () => {
  server = { ...server, spendCapMonthly: 50 };
  // The second argument is the value that the user started from: 500, while the server has 50 by
  // now.
  await expect(saveSettings({ spendCapMonthly: 900 }, { spendCapMonthly: 500 })).rejects.toThrow('elsewhere');
  // The refusal also brings the store up to date, which still held the settings from `beforeEach`.
  expect([server.spendCapMonthly, shown()?.spendCapMonthly]).toEqual([50, 50]);
  await saveSettings({ spendCapMonthly: 900 }, { spendCapMonthly: 50 });
  expect(server.spendCapMonthly).toBe(900);
});

test('the assistant is asked to read a new mode until it has, and then chats ask for theirs', async () => {
  const clock = stopTime();
  const tell = vi.mocked(ostrel.refreshInstanceSettings).mockRejectedValueOnce(lost);
  await saveSettings({ reviewMode: 'manual' });
  // The save succeeds although telling the assistant failed, but the news for chats is held back
  // until that works.
  expect(getState().approvalModeChanged).toBeNull();
  await clock.advance(10_000);
  expect([tell.mock.calls.length, getState().approvalModeChanged]).toEqual([2, { sessionId: null, n: 1 }]);
  await saveSettings({ bestOfTwo: true });
  // Still 2: a change that leaves the mode alone doesn't tell the assistant.
  expect(tell).toHaveBeenCalledTimes(2);
});

test('what was saved is no failure, though the answer was lost', async () => {
  ends = [lost];
  // Copied first, because `reverse` works in place and would change `DEFAULT_SETTINGS` for other
  // tests.
  await saveSettings({ bestOfTwo: true, paymentRoutes: [...DEFAULT_SETTINGS.paymentRoutes].reverse() });
  expect(shown()?.bestOfTwo).toBe(true);
});

test('what somebody chose before their account ended is never the choice of the next', async () => {
  const answers: ((settings: Settings) => void)[] = [];
  vi.mocked(ostrel.updateSettings).mockImplementation(() => new Promise((answer) => answers.push(answer)));
  const saves = [saveSettings({ reviewMode: 'manual' }), saveSettings({ spendCapMonthly: 7 })];
  // Two saves, but one request: the second is still waiting when the account ends.
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  endAccount();
  beginAccount();
  const next = { ...DEFAULT_SETTINGS, spendCapMonthly: 900 };
  expect(withChoices(next)).toEqual(next);
  setState({ settings: next });
  // The late answer to the first account's save must not reach the settings of the next.
  answers[0]?.(server);
  for (const save of saves) await expect(save).rejects.toThrow();
  // The save that was waiting has never been sent.
  expect(answers).toHaveLength(1);
  expect(shown()).toEqual(next);
});
