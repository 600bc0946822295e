/*
 * Moves the focus from one radio to its neighbour in the same group and clicks it, so that the
 * choice follows the focus, past disabled options and round at both ends.
 */
import { layoutIsRtl } from '#/platform/locale';

const STEPS = new Map([
  ['ArrowRight', 1],
  ['ArrowDown', 1],
  ['ArrowLeft', -1],
  ['ArrowUp', -1],
]);

/** In a browser the arrow keys choose among the options of a group. */
export function chooseByArrow(event: KeyboardEvent) {
  const option = event.currentTarget as HTMLElement;
  const group = option.closest('[role=radiogroup]');
  const step = STEPS.get(event.key);
  if (!step || !group) return;
  event.preventDefault();
  const options = [...group.querySelectorAll<HTMLElement>('[role=radio]:not([aria-disabled=true])')];
  const isMirrored = layoutIsRtl() && (event.key === 'ArrowRight' || event.key === 'ArrowLeft');
  // From the first of three, -1 % 3 stays -1, which `at` reads as the last; from the last, 3 % 3
  // is 0.
  const next = options.at((options.indexOf(option) + (isMirrored ? -step : step)) % options.length);
  next?.focus();
  next?.click();
}
