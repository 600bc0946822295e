// What the app decides about on-screen keyboards.

/** How many points of the window a keyboard covers. */
export const overlapOf = (keyboard: { height: number; top: number }, windowHeight: number) =>
  Math.max(0, Math.min(keyboard.height, windowHeight - keyboard.top));

interface Keyboard {
  isVisible: () => boolean;
  dismiss: () => void;
  /** Returns a function that stops listening. */
  onWillHide: (listener: () => void) => () => void;
}

const KEYBOARD_HIDE_MS = 700;

/**
 * Closes a sheet, unless a keyboard is up: then the first try only puts the keyboard away. If the keyboard stays, the
 * sheet closes all the same.
 */
export function dismissOrClose(
  keyboard: Keyboard,
  close: () => void,
  schedule: (run: () => void, ms: number) => unknown = setTimeout,
) {
  if (!keyboard.isVisible()) return close();
  let willHide = false;
  const stopListening = keyboard.onWillHide(() => {
    willHide = true;
  });
  keyboard.dismiss();
  schedule(() => {
    stopListening();
    if (!willHide && keyboard.isVisible()) close();
  }, KEYBOARD_HIDE_MS);
}
