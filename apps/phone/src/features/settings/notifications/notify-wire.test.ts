import { expect, test } from 'vitest';
import { fromHHMM, parseNotifyPrefs, quietFromWire, quietToWire } from './notify-wire';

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
  const quiet = { enabled: true, startMin: 1430, endMin: 420 };
  expect(quietFromWire(quietToWire(quiet))).toEqual(quiet);
  expect(quietFromWire({ on: true, start: '24:00', end: '07:00' })).toBeNull();
});

test('what the server leaves out hides more, never less', () => {
  expect(parseNotifyPrefs(undefined)).toEqual({ hidesTexts: true, quiet: null, mutedDevices: [] });
  expect(parseNotifyPrefs({ previews: 'show', mutedDevices: ['a', 5, null] })).toEqual({
    hidesTexts: false,
    quiet: null,
    mutedDevices: ['a'],
  });
});
