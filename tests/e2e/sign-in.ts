import type { Page } from '@playwright/test';
import { SEEDED } from '@ruvo/local-service/seed';

/** Opens the app in a browser that has been greeted before, and signs in to the seeded account through the form. */
export async function signInFrom(page: Page, link: string) {
  await page.context().addInitScript(() => localStorage.setItem('ostrel.onboarding.v1', '{"seen":true}'));
  await page.goto(link);
  await fillIn(page);
}

/** Signs in to the seeded account through the form that is open. */
export async function fillIn(page: Page) {
  await page.getByRole('textbox', { name: 'Email' }).fill(SEEDED.email);
  await page.getByLabel('Password', { exact: true }).fill(SEEDED.password);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
}

/** Signs in to the seeded account, and waits for the home screen. */
export async function signIn(page: Page, app = '/') {
  await signInFrom(page, app);
  await page.getByRole('heading', { name: /^Good / }).waitFor();
}
