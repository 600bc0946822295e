import { expect, test } from 'vitest';
import { sheetLayout } from './sheet-layout';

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
