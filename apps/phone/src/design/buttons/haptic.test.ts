/*
 * Checks the haptic player, the reading of its stored switch and the choice of feedback for a
 * payment. The first tests use a player built here or pure functions, while the last imports the
 * module afresh with a fake store, because the switch and the note that a choice was made live in
 * module state.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { createHaptics, parseEnabled, paymentFeedback } from './haptic';

test('six kinds of feedback, none while switched off, and no failure reaches the caller', () => {
  const felt: string[] = [];
  const haptics = createHaptics((kind) => {
    felt.push(kind);
    // Both ways of failing are covered: 'light' throws at once, the other kinds reject later.
    if (kind === 'light') throw new Error('no motor');
    return Promise.reject(new Error('no motor'));
  });
  const { tap, send, commit, success, warn, error } = haptics;
  const all = () => {
    for (const play of [tap, send, commit, success, warn, error]) play();
  };
  // Each play reaches its trigger before its first await, so `felt` is full without waiting. The
  // second round, switched off, must add nothing.
  all();
  haptics.setEnabled(false);
  all();
  expect(felt).toEqual(['select', 'light', 'medium', 'success', 'warning', 'error']);
});

test.each([
  ['0', false],
  ['false', false],
  ['1', true],
  ['no', true],
  ['', true],
  [null, true],
])('a stored %j means %s', (stored, on) => {
  expect(parseEnabled(stored)).toBe(on);
});

test.each([
  [undefined, 'succeeded', undefined],
  ['processing', 'succeeded', 'success'],
  ['proposed', 'declined', 'warn'],
  ['processing', 'failed', 'warn'],
  ['succeeded', 'succeeded', undefined],
  ['authorized', 'refunded', undefined],
])('a payment that went from %s to %s feels like %s', (previous, next, feedback) => {
  expect(paymentFeedback(previous, next)).toBe(feedback);
});

afterEach(() => {
  vi.doUnmock('#/platform/key-value-store');
  vi.resetModules();
});

test('a choice made before the stored one arrives is kept', async () => {
  vi.resetModules();
  // Lets the test decide when the stored value arrives: loading hangs on this promise until
  // `arrive` is called, after the choice.
  let arrive = (_stored: string) => {};
  const stored = new Promise<string>((resolve) => {
    arrive = resolve;
  });
  const set = vi.fn(async () => {});
  vi.doMock('#/platform/key-value-store', () => ({ keyValueStore: { get: () => stored, set } }));
  const { haptics, loadHapticsChoice, setHapticsEnabled } = await import('./haptic');
  const loaded = loadHapticsChoice();
  setHapticsEnabled(true);
  arrive('0');
  await loaded;
  expect(haptics.isEnabled()).toBe(true);
  expect(set).toHaveBeenCalledWith('ostrel.haptics.enabled', '1');
});
