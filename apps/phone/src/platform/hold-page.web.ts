// The router follows a browser's back button without asking anybody, so it has to be stopped before.

import { askToClose } from './ask-to-close';

/** Tells of every step through the browser's history. Old browsers don't have it, and go back at once. */
const steps = (window as { navigation?: EventTarget }).navigation;

/** The last one hears of it. */
let holds: { onBack: () => void; isOver: boolean }[] = [];

function stay(event: Event & { navigationType?: string; userInitiated?: boolean }) {
  // The app may go back by itself below what lies over its screens.
  const over = event.userInitiated ? holds.findLast(({ isOver }) => isOver) : undefined;
  const hold = over ?? holds.findLast(({ isOver }) => !isOver);
  // A browser lets itself be stopped once for each time that somebody has pressed something.
  if (!hold || event.navigationType !== 'traverse' || !event.cancelable) return;
  event.preventDefault();
  hold.onBack();
}

interface Options {
  /** It lies over the screens: what they hold waits until it is gone. */
  isOver?: boolean;
  /** Nothing would be lost. */
  mayClose?: boolean;
}

/**
 * Calls `onBack` for the browser's back button, in place of going back, and has the browser ask before it closes the page, unless
 * it may. Returns a function that ends both.
 */
export function holdPage(onBack: () => void, { isOver = false, mayClose = isOver }: Options): () => void {
  const hold = { onBack, isOver };
  holds.push(hold);
  steps?.addEventListener('navigate', stay);
  const letClose = mayClose ? undefined : askToClose();
  return () => {
    holds = holds.filter((other) => other !== hold);
    letClose?.();
  };
}
