/**
 * The paddings and greatest height of an open sheet, so that it stays between status bar and keyboard. Runs on every
 * frame, so it is a worklet and uses nothing but its arguments.
 */
export function sheetLayout(
  keyboard: number,
  bottomInset: number,
  windowHeight: number,
  topInset: number,
  maxHeight: number | `${number}%`,
) {
  'worklet';
  const wanted =
    typeof maxHeight === 'number' ? maxHeight : (Number.parseFloat(maxHeight) / 100) * windowHeight;
  return {
    rootPad: keyboard,
    panelPad: Math.max(12, bottomInset + 12 - keyboard),
    maxH: Math.max(0, Math.min(wanted, windowHeight - keyboard - topInset - 16)),
  };
}
