// A computer's browser has no on-screen keyboard. This simulates one while a field has the focus, and reports it to the
// page as a phone's browser does.
import { currentSettings } from './settings';

class VisibleArea extends EventTarget {
  covered = 0;
  readonly scale = 1;
  readonly offsetTop = 0;
  get height() {
    return window.innerHeight - this.covered;
  }
  get width() {
    return window.innerWidth;
  }
}

const isField = (element: Element | null) =>
  element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement;

export function pretendKeyboard() {
  const area = new VisibleArea();
  Object.defineProperty(window, 'visualViewport', { value: area });

  const keys = document.createElement('div');
  keys.ariaHidden = 'true';
  keys.dataset.testid = 'keyboard';
  keys.style.cssText = `position: fixed; inset: auto 0 0; z-index: 100000; pointer-events: none; height: 0;
    transition: height 200ms; background: repeating-linear-gradient(#8884 0 1px, transparent 1px 54px), #9a9aa2`;
  document.body.append(keys);

  const follow = () => {
    const covered = isField(document.activeElement) ? currentSettings().keyboard : 0;
    if (covered === area.covered) return;
    area.covered = covered;
    keys.style.height = `${covered}px`;
    area.dispatchEvent(new Event('resize'));
  };
  // While the focus moves from one field to the next, no element has it for a moment.
  const soon = () => setTimeout(follow, 50);
  document.addEventListener('focusin', soon);
  document.addEventListener('focusout', soon);
}
