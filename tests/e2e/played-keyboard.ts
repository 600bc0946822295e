import type { Page } from '@playwright/test';

/** Gives the browser a keyboard on the screen: it covers so many points while a field has the focus. */
export const playKeyboard = (page: Page, height: number) =>
  page.addInitScript((height) => {
    const isField = (element: Element | null) => element?.matches('input, textarea') === true;
    class VisibleArea extends EventTarget {
      scale = 1;
      offsetTop = 0;
      covered = 0;
      get height() {
        return innerHeight - this.covered;
      }
    }
    const area = new VisibleArea();
    Object.defineProperty(window, 'visualViewport', { value: area });
    const follow = () =>
      setTimeout(() => {
        area.covered = isField(document.activeElement) ? height : 0;
        area.dispatchEvent(new Event('resize'));
      }, 50);
    addEventListener('focusin', follow);
    addEventListener('focusout', follow);
  }, height);
