import type { Locator, Page } from '@playwright/test';

/**
 * Draws a finger over something, from a part of its width and height on, as the browser sees it from a real screen. With
 * `holdMs` it rests there first.
 */
export async function swipe(
  page: Page,
  over: Locator,
  by: { x?: number; y?: number },
  from = { x: 0.5, y: 0.5 },
  holdMs = 0,
) {
  await over.scrollIntoViewIfNeeded();
  const box = await over.boundingBox();
  if (!box) throw new Error('There is nothing to touch.');
  const screen = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', part = 0) =>
    screen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints:
        type === 'touchEnd'
          ? []
          : [
              {
                x: box.x + from.x * box.width + part * (by.x ?? 0),
                y: box.y + from.y * box.height + part * (by.y ?? 0),
              },
            ],
    });
  await touch('touchStart');
  await page.waitForTimeout(holdMs);
  for (let step = 1; step <= 12; step += 1) {
    await touch('touchMove', step / 12);
    await page.waitForTimeout(16);
  }
  await touch('touchEnd');
}
