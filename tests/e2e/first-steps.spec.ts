/*
 * Covers what greets people after they sign in: questions for a newcomer, tips on a new device,
 * and nothing where the tips were already shown. Absence is checked only after the home heading is
 * visible, because a dialog is also absent while the page is still loading.
 */
import type { Page } from '@playwright/test';
import { SEEDED } from '@ruvo/local-service/seed';
import { expect, signIn, test } from './app';

const sheet = (page: Page, name: string) => page.getByRole('dialog', { name });
const home = (page: Page) => page.getByRole('heading', { name: /^Good / });
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/**
 * The same button name is pressed twice: first to reach the form, then to send it.
 */
async function createAccount(page: Page) {
  await page.goto('/');
  await press(page, 'Create account');
  await page.getByLabel('Name', { exact: true }).fill('Ada Berg');
  await page.getByLabel('Email', { exact: true }).fill('ada@example.org');
  await page.getByLabel('Password', { exact: true }).fill('a long one');
  await press(page, 'Create account');
}

test('a newcomer says what to help with, once, and gets no tips on top', async ({ page, control }) => {
  // While the list of chats is under way, nobody knows whether somebody is new.
  await control.fault({ kind: 'delay', on: 'GET /u/api/sessions', ms: 3000 });
  await createAccount(page);
  const hello = sheet(page, "Hi, I'm Ruvo");
  await expect(home(page)).toBeVisible();
  await expect(hello).toBeVisible();
  // The second “Coding” takes the first one back. What remains is saved as email before travel,
  // although travel was pressed first, so the order of pressing doesn't count.
  for (const name of ['Travel', 'Email & calendar', 'Coding', 'Coding']) {
    await hello.getByRole('button', { name, exact: true }).click();
  }
  // Waiting begins before the press, since the request may leave at once.
  const saved = page.waitForRequest(
    (request) => request.method() === 'PATCH' && /settings$/.test(request.url()),
  );
  await press(page, 'Continue');
  const { onboarding } = (await saved).postDataJSON();
  expect(onboarding).toEqual({ seenAt: expect.stringMatching(/Z$/), interests: ['email', 'travel'] });
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await page.reload();
  await expect(home(page)).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('whoever signs in on a new device sees the tips once, and again from the settings', async ({ page }) => {
  await page.goto('/');
  // Signs in by hand, because the shared helper leaves a device on which no tips appear, as the
  // last test shows.
  await page.getByLabel('Email', { exact: true }).fill(SEEDED.email);
  await page.getByLabel('Password', { exact: true }).fill(SEEDED.password);
  await press(page, 'Sign in');
  const tips = sheet(page, 'What Ruvo can do');
  await expect(tips).toBeVisible();
  await press(page, 'Got it');
  await expect(tips).toHaveCount(0);
  await page.reload();
  await expect(home(page)).toBeVisible();
  await expect(tips).toHaveCount(0);

  await press(page, 'Menu');
  await page.getByRole('link', { name: /Robin Berg.*Settings/ }).click();
  await press(page, 'What Ruvo can do');
  // Following a tip leads to its screen and must also close the sheet.
  await tips.getByRole('button', { name: /^Open Computers/ }).click();
  await expect(page).toHaveURL(/\/computers$/);
  await expect(tips).toHaveCount(0);
});

test('a device that has shown them doesn’t again', async ({ page }) => {
  await signIn(page);
  await expect(home(page)).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
