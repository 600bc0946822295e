// A browser's keyboard works on the element that has the focus. When that element goes, nothing has it, and whoever moves by
// keyboard or listens is back at the top of the page. Here the focus goes on to what stands in the gap.

/** Fields are left out: they would open a phone's keyboard. */
const CONTROLS = 'button:not([aria-disabled=true]), a[href], [role][tabindex="0"]';

let last: Element | undefined;

export const isInSight = (element: Element) =>
  element.checkVisibility() && !element.closest('[aria-hidden=true], [inert]');

/** Whether something had the focus, and nothing in sight has it now. */
function isFocusLost(): boolean {
  const holder = document.activeElement;
  return last !== undefined && (!holder || holder === document.body || !holder.checkVisibility());
}

/** Passes a lost focus on. */
export function offerFocus(heir: unknown) {
  if (heir instanceof HTMLElement && isInSight(heir) && isFocusLost()) heir.focus({ preventScroll: true });
}

const seenIn = (part: ParentNode, selector: string) => [...part.querySelectorAll(selector)].filter(isInSight);

export const controlsIn = (part: Element) => seenIn(part, CONTROLS);

/** The control after a gap or, at the end of a group, the one before it. */
function controlAt({ target, previousSibling }: MutationRecord): Element | undefined {
  let place = previousSibling;
  for (let group = target as Element | null; group && group !== document.body; group = group.parentElement) {
    const controls = controlsIn(group);
    const after = controls.find(
      (control) => !place || place.compareDocumentPosition(control) === Node.DOCUMENT_POSITION_FOLLOWING,
    );
    if (controls.length > 0) return after ?? controls.at(-1);
    place = group;
  }
}

document.addEventListener('focusin', ({ target }) => {
  last = target as Element;
});

new MutationObserver((changes) => {
  if (!last || last.isConnected || !isFocusLost()) return;
  const gone = last;
  const gap = changes.find(({ removedNodes }) => [...removedNodes].some((node) => node.contains(gone)));
  // Whoever took it away may know better where to go on.
  if (gap) setTimeout(() => offerFocus(controlAt(gap) ?? seenIn(document, 'h1')[0]));
}).observe(document, { childList: true, subtree: true });
