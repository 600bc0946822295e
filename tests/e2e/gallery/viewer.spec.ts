/*
 * Opens one picture from the `files` page in its viewer and works it by touch: pinching, throwing
 * and tapping. The tests go through `open`, which hands back the picture and a way to measure it.
 */
import type { Page } from '@playwright/test';
import { swipe } from '../swipe';
import { expect, test } from './gallery';

const viewerIn = (page: Page) => page.getByRole('dialog', { name: 'evening-on-the-river.png' });

async function open(page: Page) {
  await page.getByRole('button', { name: 'evening-on-the-river.png' }).first().click();
  await expect(viewerIn(page).getByText('1200×800')).toBeVisible();
  const picture = viewerIn(page).getByRole('img');
  // `width` measures anew on each call, so it can be polled while the picture changes; with no box
  // it gives 0.
  return { picture, width: async () => (await picture.boundingBox())?.width ?? 0 };
}

/** Moves two fingers apart, from one distance to another. */
async function pinch(page: Page, from: number, to: number) {
  const screen = await page.context().newCDPSession(page);
  // Both fingers sit evenly about x = 195: 40 apart puts them at 175 and 215, 360 apart at 15 and
  // 375.
  const touch = (type: 'touchStart' | 'touchMove', apart: number) =>
    screen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: [-1, 1].map((side, id) => ({ x: 195 + (side * apart) / 2, y: 420, id })),
    });
  await touch('touchStart', from);
  for (let step = 1; step <= 12; step++) {
    await touch('touchMove', from + ((to - from) * step) / 12);
    await page.waitForTimeout(16);
  }
  await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('fingers enlarge a picture up to four times, and never leave it smaller than the screen', async ({
  gallery,
  page,
}) => {
  await gallery.open('files');
  const { width } = await open(page);
  const fitted = await width();
  // One pinch spreads the fingers ninefold, 360 / 40, so three go well past the limit and prove
  // that it holds.
  for (let times = 0; times < 3; times++) await pinch(page, 40, 360);
  await expect.poll(width).toBeCloseTo(4 * fitted, 0);
  for (let times = 0; times < 3; times++) await pinch(page, 360, 40);
  await expect.poll(width).toBeCloseTo(fitted, 0);
});

test('a picture goes when it is thrown down, and when the dark beside it is pressed', async ({
  gallery,
  page,
}) => {
  await gallery.open('files');
  const { picture } = await open(page);
  // Too short a throw to close it; the picture has to stay.
  await swipe(page, picture, { y: 40 });
  await expect(picture).toBeVisible();
  await swipe(page, picture, { y: 250 });
  await expect(viewerIn(page)).toHaveCount(0);
  await open(page);
  await page.touchscreen.tap(195, 740);
  await expect(viewerIn(page)).toHaveCount(0);
});
