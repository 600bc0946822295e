import { OstrelApiError } from '@ruvo/client/calls/errors';
import { ManualClock } from '@ruvo/client/testing/manual-clock';
import { DEFAULT_SETTINGS, type Settings } from '@ruvo/protocol/account/settings';
import { beforeEach, expect, test, vi } from 'vitest';
import { clock as appClock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { UnsureError } from '#/state/connection/sure';
import { beginAccount, endAccount } from './account-signal';
import { getState, resetState, setState } from './account-store';
import { saveSettings, withChoices } from './save-settings';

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
    const failure = ends.shift();
    if (failure !== refusal) server = { ...server, ...change };
    if (failure) throw failure;
    return server;
  });
  vi.spyOn(ostrel, 'settings').mockImplementation(async () => server);
});

const shown = () => getState().settings;

test('what was refused is not shown as set, whatever was chosen after it', async () => {
  ends = [refusal, undefined, refusal];
  const saves = [
    saveSettings({ reviewMode: 'manual', bestOfTwo: true }),
    saveSettings({ spendCapMonthly: 7 }),
    saveSettings({ reviewMode: 'smart' }),
  ];
  expect(shown()).toMatchObject({ reviewMode: 'smart', bestOfTwo: true, spendCapMonthly: 7 });
  const outcomes = await Promise.allSettled(saves);
  expect(outcomes.map(({ status }) => status)).toEqual(['rejected', 'fulfilled', 'rejected']);
  expect(shown()).toMatchObject({ reviewMode: 'auto', bestOfTwo: false, spendCapMonthly: 7 });
});

test('an older answer leaves newer choices alone', async () => {
  const first = saveSettings({ spendCapPerTxn: 1 });
  const second = saveSettings({ spendCapPerTxn: 2 });
  await first;
  expect(shown()?.spendCapPerTxn).toBe(2);
  expect(withChoices(DEFAULT_SETTINGS).spendCapPerTxn).toBe(2);
  await second;
  expect(shown()?.spendCapPerTxn).toBe(2);
});

test('what nobody can tell in time shows as soon as it is known', async () => {
  const clock = new ManualClock();
  const after = vi.spyOn(appClock, 'after').mockImplementation((ms, run) => clock.after(ms, run));
  ends = [lost];
  vi.mocked(ostrel.settings).mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  const saving = expect(saveSettings({ bestOfTwo: true })).rejects.toThrow(UnsureError);
  await clock.advance(5000);
  await saving;
  expect(shown()?.bestOfTwo).toBe(false);
  await clock.advance(20_000);
  expect(shown()?.bestOfTwo).toBe(true);
  after.mockRestore();
});

test('what was saved is no failure, though the answer was lost', async () => {
  ends = [lost];
  await saveSettings({ bestOfTwo: true, paymentRoutes: [...DEFAULT_SETTINGS.paymentRoutes].reverse() });
  expect(shown()?.bestOfTwo).toBe(true);
});

test('what somebody chose before their account ended is never the choice of the next', async () => {
  const answers: ((settings: Settings) => void)[] = [];
  vi.mocked(ostrel.updateSettings).mockImplementation(() => new Promise((answer) => answers.push(answer)));
  const saves = [saveSettings({ reviewMode: 'manual' }), saveSettings({ spendCapMonthly: 7 })];
  await vi.waitFor(() => expect(answers).toHaveLength(1));
  endAccount();
  beginAccount();
  const next = { ...DEFAULT_SETTINGS, spendCapMonthly: 900 };
  expect(withChoices(next)).toEqual(next);
  setState({ settings: next });
  answers[0]?.(server);
  for (const save of saves) await expect(save).rejects.toThrow();
  expect(answers).toHaveLength(1);
  expect(shown()).toEqual(next);
});
