/*
 * Dictates into the message field through a played recognizer and checks how spoken words join
 * typed ones. Before each test the recognizer is set up and the page opened; each test then
 * presses once to get the microphone allowed and again to listen. Words are fed in with hear, and
 * the field's value is what counts.
 */
import type { Page } from '@playwright/test';
import { hear, playRecognizer } from '../played-recognizer';
import { expect, test } from './gallery';

// The page is opened in "en", yet listening is expected in "de-AT": the language of speech follows
// the browser.
test.use({ locale: 'de-AT' });

const field = (page: Page) => page.getByRole('textbox', { name: 'Message' });
const microphone = (page: Page) => page.getByRole('button', { name: 'Dictate' }).first();
/**
 * Gives back an unfinished expectation; the caller adds the matcher and awaits it.
 */
const isListening = (page: Page) => expect.poll(() => page.evaluate(() => window.played.language()));

test.beforeEach(async ({ page, gallery }) => {
  await playRecognizer(page);
  await gallery.open('dictation', { language: 'en' });
});

const isAllowed = (page: Page) =>
  expect(page.getByText('Microphone is on. Hold the mic and speak.')).toBeVisible();

test('words appear after what was typed while a finger holds the microphone', async ({ page }) => {
  await field(page).fill('Buy milk');
  await microphone(page).click({ delay: 400 });
  await isAllowed(page);
  await microphone(page).hover();
  await page.mouse.down();
  await isListening(page).toBe('de-AT');
  await hear(page, 'and bread');
  await expect(field(page)).toHaveValue('Buy milk and bread');
  await hear(page, { text: 'and bread,', isFinal: true }, 'or');
  await page.waitForTimeout(400);
  // Each call hands over all results so far, so "and bread," must not be written twice.
  await hear(page, { text: 'and bread,', isFinal: true }, { text: 'or cake', isFinal: true });
  await page.mouse.up();
  await isListening(page).toBeNull();
  await expect(field(page)).toHaveValue('Buy milk and bread, or cake');
});

test('somebody types in the middle of the text while words arrive at its end', async ({ page }) => {
  await field(page).fill('Buy milk');
  // A screen reader presses without a finger.
  await microphone(page).dispatchEvent('click');
  await isAllowed(page);
  await microphone(page).dispatchEvent('click');
  await isListening(page).toBe('de-AT');
  await field(page).focus();
  // Four steps back from the end of "Buy milk" put the caret before "milk". One letter of "oat "
  // then follows each batch of words, so a caret that jumped to the end would scatter the letters.
  for (let step = 0; step < 4; step++) await page.keyboard.press('ArrowLeft');
  const typed = 'oat ';
  const spoken = ['and', 'and bre', 'and bread', 'and bread please'];
  for (const [index, words] of spoken.entries()) {
    await hear(page, words);
    await page.keyboard.type(typed[index] ?? '');
  }
  await expect(field(page)).toHaveValue('Buy oat milk and bread please');
});
