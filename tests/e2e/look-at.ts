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

/** Waits at a button until something else lies there, and presses that at once. */
async function pressNext(part: Element, isSecond: boolean) {
  const { x, y, width, height } = part.getBoundingClientRect();
  // Where rows end with small buttons.
  const place = { clientX: x + 0.8 * width, clientY: y + height / 2 };
  const under = () => document.elementFromPoint(place.clientX, place.clientY);
  const name = () => {
    const target = under()?.closest('button, [role]');
    return target?.ariaBusy === 'true' ? before : (target?.ariaLabel ?? target?.textContent);
  };
  const press = () => {
    for (const type of ['mousedown', 'mouseup', 'click'])
      under()?.dispatchEvent(new MouseEvent(type, { ...place, bubbles: true, cancelable: true, detail: 1 }));
  };
  let before: string | null | undefined;
  before = name();
  if (isSecond) press();
  for (let looks = 0; name() === before; looks++) {
    if (looks > 500) throw new Error(`Nothing else came to lie where "${before}" was.`);
    await new Promise((look) => setTimeout(look, 10));
  }
  press();
}

/** A hurried finger: once something else lies where it has just pressed, it presses that, too. */
export const pressTwice = (button: Locator) => button.evaluate(pressNext, true);

/** A finger that is on its way as something else comes there. */
export const pressTooLate = (button: Locator) => button.evaluate(pressNext, false);

/** Answers a question that was read. */
export async function pressCalmly(button: Locator) {
  await lookAt(button);
  await button.click();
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
    const { x, y, width, height } = part.getBoundingClientRect();
    const place = { clientX: x + width / 2, clientY: y + height / 2 };
    for (const type of ['mousedown', 'mouseup', 'click'])
      part.dispatchEvent(new MouseEvent(type, { ...place, bubbles: true, cancelable: true, detail: 1 }));
  });
