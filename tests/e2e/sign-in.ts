import type { Page } from '@playwright/test';
import { SEEDED } from '@ruvo/local-service/seed';

/** Signs in to the seeded account through the form, and waits for the home screen. This browser has been greeted before. */
export async function signIn(page: Page, app = '/') {
  await page.context().addInitScript(() => localStorage.setItem('ostrel.onboarding.v1', '{"seen":true}'));
  await page.goto(app);
  await page.getByRole('textbox', { name: 'Email' }).fill(SEEDED.email);
  await page.getByLabel('Password', { exact: true }).fill(SEEDED.password);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await page.getByRole('heading', { name: /^Good / }).waitFor();
}
