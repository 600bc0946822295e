/*
 * Checks how a sheet fits around a keyboard, and which wish to close really closes it. The
 * keyboard is faked and the delay is run by hand, so nothing waits for real time.
 */
import { expect, test, vi } from 'vitest';
import { dismissOrClose, overlapOf, sheetLayout } from './sheet-geometry';

// In the third row 88% of 800 would be 704, but 800 - 300 - 24 - 16 leaves 460. In the last the
// room is negative, so the height stops at 0.
test.each([
  // keyboard, bottom inset, window, top inset, wanted → padding under the panel, greatest height
  [0, 0, 800, 24, '92%', 12, 736],
  [0, 34, 800, 60, '92%', 46, 724],
  [300, 34, 800, 24, '88%', 12, 460],
  [0, 0, 800, 24, 320, 12, 320],
  [900, 0, 800, 24, '88%', 12, 0],
] as const)(
  'with a keyboard of %i, a sheet stands clear of it',
  (keyboard, bottom, height, top, wanted, pad, max) => {
    expect(sheetLayout(keyboard, bottom, height, top, wanted)).toEqual({
      rootPad: keyboard,
      panelPad: pad,
      maxH: max,
    });
  },
);

test('a keyboard covers no more than what lies below its top edge', () => {
  expect(overlapOf({ height: 300, top: 500 }, 800)).toBe(300);
  expect(overlapOf({ height: 300, top: 600 }, 800)).toBe(200);
  expect(overlapOf({ height: 0, top: 800 }, 800)).toBe(0);
});

/**
 * Wishes to close twice and returns the arguments of each `close` call: none from the first wish,
 * 'second' from the other.
 */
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
  const later: (() => void)[] = [];
  dismissOrClose(keyboard, close, (run) => later.push(run));
  expect(close).not.toHaveBeenCalled();
  for (const run of later) run();
  dismissOrClose({ ...keyboard, isVisible: () => false }, () => close('second'));
  return close.mock.calls;
}

test('the first wish to close puts the keyboard away, the second closes', () => {
  expect(dismissWith({ announced: true, leaves: true })).toEqual([['second']]);
  expect(dismissWith({ announced: false, leaves: true })).toEqual([['second']]);
});

test('a keyboard that stays does not keep the sheet open', () => {
  // The empty list is the first wish's own close, made once the delayed check still finds the
  // keyboard visible.
  expect(dismissWith({ announced: false, leaves: false })).toEqual([[], ['second']]);
});
