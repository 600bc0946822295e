/** Where an open sheet may stand. Runs on every frame, so it is a worklet and leans on nothing but its arguments. */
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

/** How much of the window a keyboard covers that is `height` high and begins at `top`. */
export const overlapOf = (keyboard: { height: number; top: number }, windowHeight: number) =>
  Math.max(0, Math.min(keyboard.height, windowHeight - keyboard.top));

interface Keyboard {
  isVisible: () => boolean;
  dismiss: () => void;
  /** Answers how to stop listening. */
  onWillHide: (listener: () => void) => () => void;
}

const KEYBOARD_LEAVES_MS = 700;

/** While a keyboard is up, the first wish to close only puts the keyboard away. */
export function dismissOrClose(
  keyboard: Keyboard,
  close: () => void,
  schedule: (run: () => void, ms: number) => unknown = setTimeout,
) {
  if (!keyboard.isVisible()) return close();
  let leaves = false;
  const stopListening = keyboard.onWillHide(() => {
    leaves = true;
  });
  keyboard.dismiss();
  schedule(() => {
    stopListening();
    if (!leaves && keyboard.isVisible()) close();
  }, KEYBOARD_LEAVES_MS);
}
