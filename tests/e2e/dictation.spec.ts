import type { Page } from '@playwright/test';
import { expect, signIn, test } from './app';
import { hear, playRecognizer } from './played-recognizer';

const field = (page: Page) => page.getByRole('textbox', { name: 'Message' });
const microphone = (page: Page) => page.getByRole('button', { name: 'Dictate' });
const listening = (page: Page) => page.getByText("Listening… let go when you're done.");

test.beforeEach(async ({ page }) => {
  await playRecognizer(page);
  await signIn(page);
  await page.goto('/session/new');
  await microphone(page).dispatchEvent('click');
  await expect(page.getByText('Microphone is on. Hold the mic and speak.')).toBeVisible();
});

test('nothing follows a message that was sent in the middle of a sentence', async ({ page }) => {
  await microphone(page).dispatchEvent('click');
  await expect(listening(page)).toBeVisible();
  await hear(page, 'What is the weather');
  await expect(field(page)).toHaveValue('What is the weather');
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await hear(page, 'What is the weather tomorrow');
  await expect(listening(page)).toBeHidden();
  await expect(field(page)).toHaveValue('');
  await expect(page.getByText('Got it: “What is the weather”')).toBeVisible();
});

test('the microphone stays under the finger that holds it, and hears who strays from it', async ({
  page,
}) => {
  const place = await microphone(page).boundingBox();
  const [x, y] = [(place?.x ?? 0) + 16, (place?.y ?? 0) + 16];
  await page.mouse.move(x, y);
  await page.mouse.down();
  await expect(listening(page)).toBeVisible();
  await hear(page, 'Something long that takes more than one line of the field in which it appears');
  await expect(field(page)).toHaveValue(/appears$/);
  await page.mouse.move(x - 150, y - 100);
  await page.waitForTimeout(400);
  await expect(listening(page)).toBeVisible();
  await page.mouse.up();
  await expect(listening(page)).toBeHidden();
  expect(await microphone(page).boundingBox()).toEqual(place);
});
