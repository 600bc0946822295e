import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { expect, goToChats, signIn, test } from './app';
import { lookAt } from './look-at';
import { filmCode } from './played-camera';

test.use({ permissions: ['camera'] });

test.beforeEach(() => filmCode('http://menu.cafe-olimpia.example/today'));

async function openScanner(page: Page) {
  await signIn(page);
  await goToChats(page);
  await page.getByRole('link', { name: 'A weekend in Lisbon' }).click();
  await page.getByRole('button', { name: 'Attach' }).click();
  await page.getByRole('button', { name: /^Scan/ }).click();
}

test('the camera reads codes and photographs pages, and asks no foreign address for help', {
  tag: '@whole-browser',
}, async ({ page, service }) => {
  const foreign: string[] = [];
  page.on('request', (request) => {
    if (!request.url().startsWith(service.url) && /^https?:/.test(request.url())) foreign.push(request.url());
  });
  await openScanner(page);
  await expect(page.getByRole('heading', { name: 'Website' })).toBeVisible();
  await expect(page.getByText("This link isn't secure (http).")).toBeVisible();
  await page.getByRole('button', { name: 'Open link' }).click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByRole('button', { name: 'Keep scanning' }).click();

  const shutter = page.getByRole('button', { name: 'Take photo of page' });
  await shutter.click();
  await expect(page.getByRole('button', { name: 'Use 1 page' })).toBeVisible();
  await shutter.click();
  await expect(page.getByRole('button', { name: 'Use 2 pages' })).toBeVisible();
  // The code is still there, and nobody wants to hear of it again.
  await expect(page.getByRole('heading', { name: 'Website' })).toHaveCount(0);
  const cross = page.getByRole('button', { name: 'Remove page 1' });
  await lookAt(cross);
  await cross.dblclick();
  await page.getByRole('button', { name: 'Use 1 page' }).click();
  await expect(page.getByRole('img', { name: /^scan-\d{8}-\d{6}\.jpg, \d+ KB/ })).toBeVisible();
  await page.getByRole('button', { name: 'Extract text' }).click();
  await expect(page.getByRole('textbox', { name: 'Message' })).toHaveValue(
    /^Extract all the text from this page/,
  );
  expect(foreign).toEqual([]);
});

test.describe('without a camera', () => {
  test.use({ permissions: [] });

  test('pages come from the photos', async ({ page }) => {
    await openScanner(page);
    await expect(page.getByRole('heading', { name: 'Camera access is off' })).toBeVisible();
    const choosing = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Choose photos instead' }).click();
    const name = join(import.meta.dirname, '../../apps/phone/src/assets/icons/icon.png');
    await (await choosing).setFiles(Array(12).fill(name));
    await expect(page.getByRole('dialog')).toContainText('Only ten pages fit');
    await page.getByRole('button', { name: 'OK' }).click();
    await page.getByRole('button', { name: 'Close' }).click();
    await expect(page.getByRole('dialog')).toContainText('Leave without finishing?');
    await page.getByRole('button', { name: 'Stay' }).click();
    await page.evaluate(() => history.back());
    await expect(page.getByRole('dialog')).toContainText('Leave without finishing?');
    await page.getByRole('button', { name: 'Stay' }).click();
    await page.getByRole('button', { name: 'Attach 10 photos' }).click();
    await expect(page.getByRole('img', { name: /-p10\.jpg, \d+ KB/ })).toBeVisible();
  });
});
