/*
 * A browser extension is connected by typing its code, answering the app's question and then
 * confirming in a native dialog, which stands for the finger. One test goes through refusals,
 * success and disconnecting on the connections page, the other starts from a request in a chat.
 * Both use the same helper for the code and the question, and set up their answer to the native
 * dialog beforehand.
 */
import type { Page } from '@playwright/test';
import { BROWSER_CODES } from '@ruvo/local-service/connections/browsers';
import { buildBeside, expect, send, signIn, test } from './app';

// In this build the page's own question stands in for the fingerprint.
test.use({ web: buildBeside('e2e') });

/**
 * Names must match exactly, because a loose “Connect. Chrome” would also find “Disconnect. Chrome”
 * and pass before the browser is cut off.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Types the code that the extension shows, and answers the question about it. */
async function letIn(page: Page, code: string, answer: 'Allow' | 'Not now') {
  await page.getByLabel('Code shown by the extension').fill(code);
  await button(page, 'Approve').click();
  await page
    .getByRole('dialog', { name: /^Allow Chrome on Robin’s laptop/ })
    .getByRole('button', { name: answer })
    .click();
}

test.beforeEach(async ({ page, control }) => {
  await control.speed(20);
  await signIn(page);
});

test('a browser’s extension is let in with a code and a finger, and cut off', async ({ page }) => {
  await page.goto('/connections?focus=chrome');
  await button(page, 'Connect. Chrome').click();
  await page.getByLabel('Code shown by the extension').fill('ZZZZ-9999');
  await button(page, 'Approve').click();
  await expect(page.getByText("That code didn't work. Check it and try again.")).toBeVisible();

  await letIn(page, BROWSER_CODES.chrome, 'Not now');
  await expect(button(page, 'Approve')).toBeEnabled();
  // The listener has to be there before the question is answered, since Playwright dismisses a
  // dialog by itself when nobody listens.
  page.once('dialog', (finger) => finger.dismiss());
  await letIn(page, BROWSER_CODES.chrome, 'Allow');
  await expect(page.getByText('Cancelled.')).toBeVisible();
  page.once('dialog', (finger) => finger.accept());
  // Small letters and spaces around the code must not matter.
  await letIn(page, ` ${BROWSER_CODES.chrome.toLowerCase()} `, 'Allow');

  await button(page, 'Disconnect. Chrome').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Disconnect' }).click();
  await expect(button(page, 'Connect. Chrome')).toBeVisible();
});

test('a chat that asks for the browser goes on once it is let in', async ({ page }) => {
  await page.goto('/session/new');
  await send(page, 'Please use my Chrome');
  await button(page, 'Connect').click();
  page.once('dialog', (finger) => finger.accept());
  await letIn(page, BROWSER_CODES.chrome, 'Allow');
  await expect(page.getByText('Thank you, Chrome works.')).toBeVisible();
});
