function ignore(event: MouseEvent) {
  // Keys and screen readers press without a finger.
  if (event.detail === 0) return;
  event.preventDefault();
  event.stopPropagation();
}

/**
 * After a long press, a browser presses whatever lies under the finger when it is lifted: what has just opened there. It
 * takes its first press once a finger comes down again.
 */
export function ignoreRelease() {
  addEventListener('click', ignore, true);
  addEventListener('pointerdown', () => removeEventListener('click', ignore, true), {
    capture: true,
    once: true,
  });
}
