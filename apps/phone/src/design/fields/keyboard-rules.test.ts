/*
 * Checks how much of a window a keyboard covers, and that a wish to close puts the keyboard away
 * before it closes anything, using a fake keyboard and no real timers.
 */
import { expect, test, vi } from 'vitest';
import { dismissOrClose, overlapOf } from './keyboard-rules';

test('a keyboard covers no more than what lies below its top edge', () => {
  expect(overlapOf({ height: 300, top: 500 }, 800)).toBe(300);
  expect(overlapOf({ height: 300, top: 600 }, 800)).toBe(200);
  expect(overlapOf({ height: 0, top: 800 }, 800)).toBe(0);
});

function dismissWith({ announced, leaves }: { announced: boolean; leaves: boolean }) {
  let visible = true;
  let tell = () => {};
  const close = vi.fn();
  const keyboard = {
    isVisible: () => visible,
    dismiss: () => {
      if (announced) tell();
      if (leaves) visible = false;
    },
    onWillHide: (listener: () => void) => {
      tell = listener;
      return () => {};
    },
  };
  // Collects what would run later, so the test can first see that nothing has closed yet and then
  // let the time pass.
  const later: (() => void)[] = [];
  dismissOrClose(keyboard, close, (run) => later.push(run));
  expect(close).not.toHaveBeenCalled();
  for (const run of later) run();
  // The second wish finds no keyboard and closes with a mark of its own, which tells it apart from
  // a close that the first one caused.
  dismissOrClose({ ...keyboard, isVisible: () => false }, () => close('second'));
  return close.mock.calls;
}

test('the first wish to close puts the keyboard away, the second closes', () => {
  expect(dismissWith({ announced: true, leaves: true })).toEqual([['second']]);
  expect(dismissWith({ announced: false, leaves: true })).toEqual([['second']]);
});

test('a keyboard that stays does not keep the sheet open', () => {
  expect(dismissWith({ announced: false, leaves: false })).toEqual([[], ['second']]);
});
