import { randomBytes } from 'node:crypto';
import type { Page } from '@playwright/test';
import type { AuthResponse, AuthTokens } from '@ruvo/client/client-options';
import { TOKENS_KEY } from '@ruvo/client/constants';
import { DEVICE_KEY, deviceKeyFromSeed } from '@ruvo/client/sign-in/device-key';
import { SEEDED } from '@ruvo/local-service/seed';

/** The browser's owner has read before what Ruvo can do. */
const greet = (page: Page) =>
  page.context().addInitScript(() => localStorage.setItem('ostrel.onboarding.v1', '{"seen":true}'));

/** Opens the app in a browser that has been greeted before, and signs in to the seeded account through the form. */
export async function signInFrom(page: Page, link: string) {
  await greet(page);
  await page.goto(link);
  await fillIn(page);
}

/** Signs in to the seeded account through the form that is open. */
export async function fillIn(page: Page) {
  await page.getByRole('textbox', { name: 'Email' }).fill(SEEDED.email);
  await page.getByLabel('Password', { exact: true }).fill(SEEDED.password);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
}

/** Opens the app in a browser that is signed in to the seeded account already, and waits until it is connected. */
export async function signIn(page: Page, app = '') {
  const seed = randomBytes(32);
  const { publicKey } = deviceKeyFromSeed(seed);
  const device = { name: 'Web browser', platform: 'android', publicKey };
  const { email, password } = SEEDED;
  const answer = await page.request.post(`${app}/v1/auth/login`, { data: { email, password, device } });
  const { accessToken, refreshToken, expiresIn, device: known }: AuthResponse = await answer.json();
  const expiresAt = Date.now() + expiresIn * 1000;
  const tokens: AuthTokens = { accessToken, refreshToken, deviceId: known.id, expiresAt };
  const secrets = { [DEVICE_KEY]: seed.toString('base64url'), [TOKENS_KEY]: JSON.stringify(tokens) };

  await greet(page);
  await page.context().addInitScript((kept) => {
    // As the app makes it. Only the first page finds none, and the app's own request waits for this one.
    const request = indexedDB.open('ruvo', 1);
    request.onupgradeneeded = () => {
      const table = request.result.createObjectStore('secrets');
      for (const [key, value] of Object.entries(kept)) table.put(value, key);
    };
    request.onsuccess = () => request.result.close();
  }, secrets);
  await page.goto(`${app}/`);
  await page.getByRole('heading', { name: /^Good / }).waitFor();
  // Before that, the app may miss what happens at the service.
  await page.getByText('Online', { exact: true }).waitFor();
}
