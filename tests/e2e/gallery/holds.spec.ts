/*
 * Holds the approval button with mouse, thumb and key, and reads from a counter on the page how
 * often it approved. The interrupted holds plant a script in the page that strikes 400 ms after
 * the press; the others stay until the approval comes. Each hold is preceded by lookAt.
 */
import type { Page } from '@playwright/test';
import { lookAt } from '../look-at';
import { expect, test } from './gallery';

const hold = (page: Page) => page.getByTestId('hold');
const approved = (page: Page) => page.getByTestId('approved');

/** Lets the script run 400 ms after the next press, by the page's own clock: this one may be late. */
const inTheMiddle = (page: Page, script: string) =>
  page.evaluate(`addEventListener('mousedown', () => setTimeout(() => { ${script} }, 400), { once: true })`);

// The scripts are strings because they are pasted into the source that inTheMiddle has the page
// evaluate.
for (const [what, script] of [
  ['is lifted', "document.dispatchEvent(new MouseEvent('mouseup', { bubbles: true }))"],
  [
    'leaves',
    "document.dispatchEvent(new MouseEvent('mousemove', { bubbles: true, clientX: 5, clientY: 5 }))",
  ],
  ['gets another question', `document.querySelector('[aria-label="Another question"]').click()`],
  ['holds what is switched off', "document.querySelector('[role=switch]').click()"],
  ['loses its window', "dispatchEvent(new Event('blur'))"],
] as const) {
  test(`a finger that ${what} in the middle of a hold approves nothing`, async ({ page, gallery }) => {
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await gallery.open('holds');
    await lookAt(hold(page));
    // The listener must be there before the mouse goes down, as it starts its clock with that
    // press.
    await inTheMiddle(page, script);
    await hold(page).hover();
    await page.mouse.down();
    // The real button stays down about 1100 ms beyond the interruption, so an approval that came
    // late would still be counted.
    await page.waitForTimeout(1500);
    await expect(hold(page)).toContainText('Hold to approve');
    await expect(approved(page)).toHaveText('Approved 0 times');
  });
}

test('a finger that stays approves once', async ({ page, gallery }) => {
  await gallery.open('holds');
  await lookAt(hold(page));
  await hold(page).hover();
  await page.mouse.down();
  await expect(approved(page)).toHaveText('Approved 1 times');
  // Holding on after the approval gives a second one the time to show itself.
  await page.waitForTimeout(1300);
  await page.mouse.up();
  await expect(hold(page)).toBeDisabled();
  await expect(approved(page)).toHaveText('Approved 1 times');
});

test('it can be held by a thumb, and by a key', async ({ page, gallery, context }) => {
  await gallery.open('holds');
  await lookAt(hold(page));
  // Playwright's own touchscreen can only tap. A touch that stays has to be sent through the
  // browser's DevTools protocol.
  const touch = await context.newCDPSession(page);
  const box = await hold(page).boundingBox();
  const touchPoints = [{ x: (box?.x ?? 0) + 40, y: (box?.y ?? 0) + 20 }];
  // A phone's browser wants to open a menu for a thumb that stays.
  await page.evaluate(() => {
    // It bubbles and can be cancelled, as a real one does, so the page's own handlers get to see
    // and refuse it.
    const menu = () => new MouseEvent('contextmenu', { bubbles: true, cancelable: true });
    const open = ({ target }: Event) => setTimeout(() => target?.dispatchEvent(menu()), 400);
    addEventListener('touchstart', open, { once: true });
  });
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await expect(approved(page)).toHaveText('Approved 1 times');
  // The list holds the fingers still on the screen, so it is empty at the end.
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });

  // Opening the page again sets the counter back to 0; otherwise the thumb's approval would pass
  // for the key's.
  await gallery.open('holds');
  await lookAt(hold(page));
  await hold(page).focus();
  await page.keyboard.down('Space');
  await expect(approved(page)).toHaveText('Approved 1 times');
  await page.keyboard.up('Space');
});
