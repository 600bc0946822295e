import { join } from 'node:path';
import { test as base, expect, type Page } from '@playwright/test';
import { type Control, controlOf } from '@ruvo/local-service/control-client';
import { startLocalService } from '@ruvo/local-service/start';
import { lookAt } from './look-at';

export { fillIn, signIn, signInFrom } from './sign-in';
export { expect };

/** The folder of another build of the app, beside the one that ships. */
export const buildBeside = (name: string) => join(process.env.WEB_BUILD ?? '', '..', name);

interface Worker {
  /** The folder of the built app. */
  web: string;
  service: { url: string };
}

/** While a debugger looks on, a page stands still as it opens another one. Chromium reports what it couldn't call then. */
const STOOD_STILL = /The provided callback is no longer runnable/;

/**
 * Opens the app as it ships: `page.goto('/')`. It talks to a local service that is reset before each test, and that
 * `control` can steer meanwhile. An uncaught error in the page fails the test.
 */
export const test = base.extend<{ control: Control }, Worker>({
  web: [process.env.WEB_BUILD ?? '', { scope: 'worker', option: true }],
  service: [
    async ({ web }, use) => {
      if (!web) throw new Error('WEB_BUILD must name the folder of the built app.');
      const service = await startLocalService({ port: 0, web });
      await use(service);
      await service.close();
    },
    { scope: 'worker' },
  ],
  baseURL: ({ service }, use) => use(service.url),
  control: [
    async ({ service }, use) => {
      const control = controlOf(service.url);
      await control.reset();
      await use(control);
    },
    { auto: true },
  ],
  page: async ({ page }, use) => {
    const errors: Error[] = [];
    page.on('pageerror', (error) => {
      if (!STOOD_STILL.test(error.message)) errors.push(error);
    });
    await use(page);
    expect(errors).toEqual([]);
  },
});

/** Goes to the chats by the menu. */
export async function goToChats(page: Page) {
  const menu = page.getByRole('dialog', { name: 'Menu' });
  await page.getByRole('button', { name: 'Menu' }).click();
  await menu.getByRole('link', { name: /^Chats/ }).click();
  await expect(menu).toHaveCount(0);
}

/** Writes a message into the open chat. */
export async function send(page: Page, text: string) {
  await page.getByRole('textbox', { name: 'Message' }).fill(text);
  await page.getByRole('button', { name: 'Send', exact: true }).click();
}

/** Waits until the browser has stored it: nobody is as quick to leave a page as a test on a busy machine. */
export const isKept = (page: Page, text: string) =>
  expect.poll(() => page.evaluate(() => JSON.stringify(localStorage))).toContain(text);

/** Changes what the service answers on its way to the page, which may have gone on meanwhile. */
export const changeAnswer = <Answer>(page: Page, url: string, change: (answer: Answer) => object) =>
  page.route(url, async (route) => {
    try {
      const response = await route.fetch();
      await route.fulfill({ response, json: change(await response.json()) });
    } catch {
      // Nobody waits for it any more.
    }
  });

/** Answers a question in the chat. */
export async function answer(page: Page, name: 'Allow once' | 'Always allow this' | 'Deny') {
  const button = page.getByRole('button', { name });
  if (name !== 'Deny') await lookAt(button);
  await button.click();
}
