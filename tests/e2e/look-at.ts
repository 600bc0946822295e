import type { Locator } from '@playwright/test';

/** Scrolls to a button and reads its question. What allows something does so once it has stood in its place for half a second. */
export async function lookAt(button: Locator) {
  await button.scrollIntoViewIfNeeded();
  await button.evaluate(async (seen) => {
    let last = '';
    for (let looks = 0; looks < 8; looks++) {
      await new Promise((look) => setTimeout(look, 100));
      const { x, y } = seen.getBoundingClientRect();
      if (last !== `${x} ${y}`) looks = 0;
      last = `${x} ${y}`;
    }
  });
}

/** Scrolls, and presses before anybody can see what stands there now. */
export const pressBlindly = (button: Locator) =>
  button.evaluate((part) => {
    const scrolls = (around: Element) =>
      around.scrollHeight > around.clientHeight + 40 && getComputedStyle(around).overflowY === 'auto';
    let list = part.parentElement;
    while (list && !scrolls(list)) list = list.parentElement;
    const before = list?.scrollTop;
    list?.scrollBy(0, 40);
    if (list?.scrollTop === before) list?.scrollBy(0, -40);
    for (const type of ['mousedown', 'mouseup', 'click'])
      part.dispatchEvent(new MouseEvent(type, { bubbles: true, cancelable: true, detail: 1 }));
  });
