/*
 * Checks which settings may be missing, how stored review modes are read and where the limits lie.
 * The helper swaps fields into complete defaults, so a refusal comes from the changed field alone.
 */
import { describe, expect, it } from 'vitest';
import { reviewModeInfo } from '../safety/review-modes';
import { partialPatch } from '../values/partial-patch';
import { DEFAULT_SETTINGS, Settings } from './settings';

const check = (change: Record<string, unknown>) => Settings.safeParse({ ...DEFAULT_SETTINGS, ...change });

describe('Settings', () => {
  it('fills in only what newer versions added', () => {
    // These three fields have schema defaults, so a record stored without them still parses.
    // `currency` has none, and leaving it out fails.
    const { onboarding, notify, compactionLimit, ...older } = DEFAULT_SETTINGS;
    expect(Settings.parse(older)).toEqual(DEFAULT_SETTINGS);
    const { currency, ...broken } = DEFAULT_SETTINGS;
    expect(Settings.safeParse(broken).success).toBe(false);
  });

  it.each([
    ['always', 'manual'],
    ['actions', 'manual'],
    ['never', 'auto'],
    ['smart', 'smart'],
    ['sometimes', undefined],
    [undefined, undefined],
  ])('reads the review mode %s as %s', (stored, mode) => {
    // A failed parse carries no `data`, so a refused mode shows up as undefined.
    expect(check({ reviewMode: stored }).data?.reviewMode).toBe(mode);
  });

  // Both token limits are inclusive and fractions are refused. Currency is checked for length
  // only, so lower case passes.
  it.each([
    [{ compactionLimit: 99_999 }, false],
    [{ compactionLimit: 100_000 }, true],
    [{ compactionLimit: 800_001 }, false],
    [{ compactionLimit: 250_000.5 }, false],
    [{ currency: 'EU' }, false],
    [{ currency: 'eur' }, true],
    [{ timeZone: 'Europe/Zurich' }, true],
    [{ timeZone: 'x'.repeat(65) }, false],
    [{ keepAwakeUntil: '2030-01-01T00:00:00Z' }, true],
    [{ keepAwakeUntil: '2030-01-01T00:00:00+02:00' }, false],
    [{ paymentRoutes: ['merchant_api', 'network_token', 'merchant_account'] }, true],
  ])('checks %o', (change, valid) => {
    expect(check(change).success).toBe(valid);
  });

  it('says what is wrong', () => {
    expect(check({ timeZone: 'Mars/Base' }).error?.issues[0]?.message).toBe('unknown time zone');
    // Three entries, as in the valid order above, so the repetition is what fails and not the
    // count.
    const repeated = ['merchant_api', 'merchant_api', 'merchant_account'];
    expect(check({ paymentRoutes: repeated }).error?.issues[0]?.message).toBe('each route exactly once');
  });

  it('can be changed field by field', () => {
    // The old name is still translated, but no defaults are added; otherwise changing one field
    // would reset `notify` and the other defaulted ones.
    expect(partialPatch(Settings).parse({ reviewMode: 'never' })).toEqual({ reviewMode: 'auto' });
  });
});

it('describes unknown review modes as the careful one', () => {
  expect(reviewModeInfo('never').value).toBe('auto');
  // A name that plain objects inherit must not count as a known mode.
  expect(reviewModeInfo('constructor').value).toBe('manual');
  expect(reviewModeInfo(undefined).value).toBe('manual');
});
