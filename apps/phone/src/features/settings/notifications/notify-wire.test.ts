/*
 * Checks how notification preferences pass between the server's form and the phone's, and when a
 * change counts as already made.
 */
import { DEFAULT_NOTIFY_PREFS, type NotifyPrefPatch } from '@ruvo/protocol/account/notify-prefs';
import { expect, test } from 'vitest';
import { fromHHMM, isSet, parseNotifyPrefs, quietFromWire, quietToWire } from './notify-wire';

// 22:00 is 22 * 60 = 1320. Hours need two digits and end at 23, and a number is refused.
test.each([
  ['22:00', 1320],
  ['00:00', 0],
  ['7:00', null],
  ['24:00', null],
  [700, null],
])('%s is minute %s', (time, minute) => {
  expect(fromHHMM(time)).toBe(minute);
});

test('quiet hours come back as they were sent, and none are read from what is odd', () => {
  // 1430 is 23:50 and 420 is 07:00, so these hours run past midnight with a start above their end.
  const quiet = { enabled: true, startMin: 1430, endMin: 420 };
  expect(quietFromWire(quietToWire(quiet))).toEqual(quiet);
  // One unreadable end drops both.
  expect(quietFromWire({ on: true, start: '24:00', end: '07:00' })).toBeNull();
});

test('what the server leaves out hides more, never less', () => {
  expect(parseNotifyPrefs(undefined)).toEqual({ hidesTexts: true, quiet: null });
  expect(parseNotifyPrefs({ previews: 'show' })).toEqual({ hidesTexts: false, quiet: null });
});

test.each<[boolean, NotifyPrefPatch]>([
  [true, { scope: 'global', previews: 'hide' }],
  [false, { scope: 'global', previews: 'show' }],
  [true, { scope: 'global', quiet: { on: true, start: '22:00', end: '07:00', tz: null } }],
  [false, { scope: 'global', quiet: { on: false, start: '22:00', end: '07:00', tz: null } }],
  [true, { scope: 'device', id: 'phone', muted: true }],
  [false, { scope: 'device', id: 'phone', muted: false }],
])('the server has it: %s %j', (is, change) => {
  // The first of each pair matches this state, and the second differs from it in a single value.
  const quiet = { on: true, start: '22:00', end: '07:00', tz: null };
  expect(isSet({ ...DEFAULT_NOTIFY_PREFS, quiet, mutedDevices: ['phone', 'laptop'] }, change)).toBe(is);
});
