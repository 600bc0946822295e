/*
 * Dictation is tested with a played recognizer, so the tests decide which words are heard and
 * when. The setup installs it before signing in, then turns the microphone on with one click that
 * only brings up the hint. After that, a test starts listening, feeds in words, and watches the
 * message field and the listening notice.
 */
import type { Page } from '@playwright/test';
import { expect, signIn, test } from './app';
import { hear, hearLast, playRecognizer } from './played-recognizer';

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

test('who sends before the last words are in waits for them', async ({ page }) => {
  const send = page.getByRole('button', { name: 'Send', exact: true });
  const presses = [() => send.click(), () => field(page).press('Control+Enter')];
  // Pressing while listening ends the dictation but sends nothing, so the second round adds to the
  // text of the first and the field ends up with the sentence twice.
  for (const press of presses) {
    await microphone(page).dispatchEvent('click');
    await expect(listening(page)).toBeVisible();
    await hear(page, 'Invite everybody');
    await expect(field(page)).toHaveValue(/Invite everybody$/);
    // The last words replace the passing ones instead of following them.
    await hearLast(page, 'Invite everybody but not Ben');
    await press();
    await expect(listening(page)).toBeHidden();
  }
  await expect(field(page)).toHaveValue('Invite everybody but not Ben Invite everybody but not Ben');
  await send.click();
  await expect(page.getByText('Got it: “Invite everybody but not Ben Invite')).toBeVisible();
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
  // A notice that is still there passes at once, so a late stop would go unseen without this
  // pause.
  await page.waitForTimeout(400);
  await expect(listening(page)).toBeVisible();
  await page.mouse.up();
  await expect(listening(page)).toBeHidden();
  expect(await microphone(page).boundingBox()).toEqual(place);
});
