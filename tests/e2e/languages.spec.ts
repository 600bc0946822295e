/*
 * Walks through the main screens once for every language file and checks that no text was left in
 * English. Each file name becomes a locale and a test of its own, and the file's texts, looked up
 * by their English wording, are what the test uses to find buttons and fields. A missing
 * translation therefore shows either as marked English or as an element that isn't found. Some
 * screens need something to show first, so a chat message or a computer's question is sent before
 * looking.
 */
import { readdirSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Page } from '@playwright/test';
import { TEST_ID } from '@ruvo/local-service/learning/material';
import { SEEDED } from '@ruvo/local-service/seed';
import { expect, test } from './app';
import { lookAt } from './look-at';

const FOLDER = '../../apps/phone/src/i18n/languages/';
/**
 * Read while the file loads, because tests have to be declared before any of them runs.
 */
const FILES = readdirSync(new URL(FOLDER, import.meta.url));
const load: (file: string) => { texts: () => Record<string, string> } = createRequire(import.meta.url);

/** Texts that show in English for want of a translation are marked for those who hear them. */
const leftEnglish = (page: Page) => page.locator('[lang=en]').allTextContents();

/** As "Forward" does: to load the page anew for every screen of every language would take minutes. */
const go = (page: Page, path: string) =>
  page.evaluate((to) => {
    // pushState changes the address without telling the page, so the event that "Forward" would
    // cause is sent by hand.
    history.pushState(null, '', to);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);

for (const file of FILES) {
  const locale = file.replace('.ts', '');
  test.describe(locale, () => {
    test.use({ locale, contextOptions: { reducedMotion: 'reduce' } });

    test(`the screens speak ${locale}`, async ({ page, control }) => {
      const texts = load(FOLDER + file).texts();
      const button = (name: string) => page.getByRole('button', { name: texts[name], exact: true });
      /** Looks at the screen once this text is there. */
      const look = async (text: string) => {
        await page.getByText(texts[text]!, { exact: true }).filter({ visible: true }).first().waitFor();
        // Looked at only after the text is there, or an empty page would pass. The check is soft,
        // so one bad screen doesn't hide the next.
        expect.soft(await leftEnglish(page), text).toEqual([]);
      };
      const ask = async (text: string) => {
        await go(page, '/session/new');
        await page.getByRole('textbox', { name: texts.Message }).fill(text);
        await lookAt(button('Send'));
        await button('Send').click();
      };

      await control.speed(20);
      // Must come before the first goto: with the introduction marked as seen, the page opens at
      // the sign-in.
      await page.addInitScript(() => localStorage.setItem('ostrel.onboarding.v1', '{"seen":true}'));
      await page.goto('/');
      await look('Forgot password?');
      await page.getByRole('textbox', { name: texts.Email }).fill(SEEDED.email);
      await page.getByLabel(texts.Password!, { exact: true }).fill(SEEDED.password);
      await button('Sign in').click();
      await look('Recent chats');

      // The message itself stays English in every language; only the screen around it is checked.
      await ask('Ask me first');
      await look('Allow once');
      await ask('Buy tickets');
      await look('How to pay');

      await go(page, '/calendar');
      await page.getByRole('radio', { name: texts.Month, exact: true }).click();
      await look('Month');
      await go(page, '/settings');
      await look('Appearance');
      await go(page, '/inbox');
      await look('Open chat');
      await go(page, '/places');
      await look('Place reminders');

      await control.computer('Studio', { os: 'mac' });
      await control.computerAsks({ computer: 'Studio', summary: 'Open Notes' });
      await go(page, '/computers');
      await look('Later');
      await lookAt(button('Later'));
      // The computer's question is put away before the next screen is opened.
      await button('Later').click();
      await go(page, `/learn/quiz/${TEST_ID}`);
      await button('Start test').click();
      await look('Save and next');
    });
  });
}
