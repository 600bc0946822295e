// The router follows a browser's back button without asking anybody, so it has to be stopped before.

/** Tells of every step through the browser's history. Old browsers don't have it, and go back at once. */
const steps = (window as { navigation?: EventTarget }).navigation;

/**
 * Calls `onBack` for the browser's back button, in place of going back, and has the browser ask before it closes the page,
 * unless nothing would be lost. Returns a function that ends both.
 */
export function holdPage(onBack: () => void, mayClose: boolean): () => void {
  const stay = (event: Event & { navigationType?: string }) => {
    // A browser lets itself be stopped once for each time that somebody has pressed something.
    if (event.navigationType !== 'traverse' || !event.cancelable) return;
    event.preventDefault();
    onBack();
  };
  const ask = (event: Event) => event.preventDefault();
  steps?.addEventListener('navigate', stay);
  if (!mayClose) window.addEventListener('beforeunload', ask);
  return () => {
    steps?.removeEventListener('navigate', stay);
    window.removeEventListener('beforeunload', ask);
  };
}
