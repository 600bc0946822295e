// A browser's keyboard works on the element that has the focus. When that element goes, nothing has it, and whoever moves by
// keyboard or listens is back at the top of the page. Here the focus goes on to what stands in the gap.
import { isRepeatedAt } from '#/design/buttons/second-press';

/** Fields are left out: they would open a phone's keyboard. */
const CONTROLS = 'button:not([aria-disabled=true]), a[href], [role][tabindex="0"]';

let last: Element | undefined;

/** What is still coming in takes no focus. */
export const isInSight = (element: Element) =>
  element.checkVisibility({ visibilityProperty: true }) && !element.closest('[aria-hidden=true], [inert]');

/** Whether something had the focus, and nothing in sight has it now. */
function isFocusLost(): boolean {
  const holder = document.activeElement;
  return last !== undefined && (!holder || holder === document.body || !isInSight(holder));
}

let isByKeyboard = false;
document.addEventListener('keydown', () => {
  isByKeyboard = true;
});
document.addEventListener('pointerdown', () => {
  isByKeyboard = false;
});

// A second press would take the focus from the field that the first one has opened, and what is typed then would be lost.
document.addEventListener(
  'mousedown',
  (event) => {
    const isField = event.target instanceof Element && event.target.closest('input, textarea');
    if (!isField && isRepeatedAt(event)) event.preventDefault();
  },
  true,
);

/** Whoever moves by keyboard must see where they are. Nothing scrolls for others. */
function showFocus(holder: Element) {
  if (isByKeyboard) holder.scrollIntoView({ block: 'nearest' });
}

/** Passes a lost focus on. */
export function offerFocus(heir: unknown) {
  if (!(heir instanceof HTMLElement) || !isInSight(heir) || !isFocusLost()) return;
  heir.focus({ preventScroll: true });
  showFocus(heir);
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

const HEADINGS = 'h1, h2, h3, h4, h5, h6';

/** The key that has answered one question would answer the next one, too: that is read first. */
function readFirst(next: Element | undefined): Element | undefined {
  if (!next?.closest('[data-answers]')) return next;
  const isBefore = (heading: Element) =>
    heading.compareDocumentPosition(next) === Node.DOCUMENT_POSITION_FOLLOWING;
  const question = (seenIn(document, HEADINGS) as HTMLElement[]).findLast(isBefore);
  if (!question) return next;
  question.tabIndex = -1;
  question.style.outline = 'none';
  return question;
}

const dialogAround = (element: Element) => element.closest('[aria-modal=true]');

/** Where the focus was before each dialog took it. */
const openers = new WeakMap<Element, Element>();

/** What led to the dialog that held the element, and is still there: a menu that opened it may have gone, too. */
function openerAround(element: Element): Element | undefined {
  const dialog = dialogAround(element);
  const opener = dialog ? openers.get(dialog) : undefined;
  return opener && !opener.isConnected ? openerAround(opener) : opener;
}

document.addEventListener('focusin', ({ target }) => {
  const next = target as Element;
  const dialog = dialogAround(next);
  if (dialog && last && !dialog.contains(last) && !openers.has(dialog)) openers.set(dialog, last);
  last = next;
});

new MutationObserver((changes) => {
  const gone = last;
  const gap =
    gone && changes.find(({ removedNodes }) => [...removedNodes].some((node) => node.contains(gone)));
  if (!gap) return;
  // It stands elsewhere now.
  if (gone.isConnected) showFocus(gone);
  // Whoever took it away may know better where to go on.
  else if (isFocusLost())
    setTimeout(() =>
      offerFocus(openerAround(gone) ?? readFirst(controlAt(gap)) ?? seenIn(document, 'h1')[0]),
    );
}).observe(document, { childList: true, subtree: true });
