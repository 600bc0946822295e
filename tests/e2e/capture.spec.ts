/*
 * Walks the ways by which photographed pages leave the app: homework handed in for an assignment,
 * and photos sent to a laptop. The played camera is loaded with a page of homework before each
 * test, and a test that needs a code in view calls filmCode again before it scans. Each test signs
 * in before it opens an address, acts through the names that buttons and dialogs show, and uses
 * control where the service has to fail, dawdle or tell what reached it.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { SKETCHES_ID } from '@ruvo/local-service/learning/homework';
import { changeAnswer, expect, signIn, test } from './app';
import { filmCode } from './played-camera';

test.use({ permissions: ['camera'] });

test.beforeEach(() => filmCode('A page of homework'));

/**
 * A string matches any part of a name, whatever its case, so "Page 2" also finds "Page 2, photo is
 * gone". Where several buttons match, a click fails.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

/** Takes photos until there are so many pages. */
async function shootUntil(page: Page, pages: number) {
  // count() doesn't wait, so pages taken earlier have to be on the screen by now. With 2 there and
  // 3 wanted, the loop runs once.
  for (let taken = await button(page, /^Page \d/).count(); taken < pages; taken++) {
    await button(page, 'Take photo').click();
    // The next press waits for this page. The count is exact, so a press that took two photos
    // fails here.
    await expect(button(page, /^Page \d/)).toHaveCount(taken + 1);
  }
}

test('homework is photographed, outlives the app, and is handed in once all of it has arrived', async ({
  page,
  control,
}) => {
  await signIn(page);
  await page.goto(`/learn/assignment/${SKETCHES_ID}`);
  await button(page, 'Submit with camera').click();
  await shootUntil(page, 4);
  await button(page, 'Page 2').click();
  await button(page, 'Delete').click();
  await expect(button(page, 'Next · 3 pages')).toBeVisible();

  await button(page, 'Close').click();
  await button(page, 'Leave').click();
  // A reload empties the memory of the page, so the 3 pages that are left of 4 can only come from
  // storage.
  await page.reload();
  await button(page, 'Submit with camera').click();
  await button(page, 'Next · 3 pages').click();
  // Q5 has a box on more than one page. Clearing the last leaves it without any, and ticking the
  // first matches it to another page.
  await page.getByRole('checkbox', { name: 'Q5' }).last().click();
  await expect(page.getByText('No page is matched to Q5 yet.')).toBeVisible();
  await page.getByRole('checkbox', { name: 'Q5' }).first().click();

  await control.fault({ on: '/items', kind: 'answer', status: 409 });
  await button(page, 'Submit 3 pages').click();
  await expect(page.getByText("Couldn't submit")).toBeVisible();
  await button(page, 'OK').click();
  // Whoever doesn't wait for it hears of it all the same.
  await control.fault({ on: '/items', kind: 'delay', ms: 1500 });
  // The delay of 1500 ms leaves time for the second press and for going back before the answer
  // comes.
  await button(page, 'Submit 3 pages').dblclick();
  await button(page, 'Back').click();
  await expect(page.getByText('Not submitted yet')).toBeVisible();
  await expect(page.getByRole('dialog', { name: 'Submitted' })).toBeVisible();
  await button(page, 'OK').click();
  // Nothing waits any more.
  await button(page, 'Submit again').click();
  // Had the handed in pages stayed in the queue, this button would offer "Next · 3 pages" instead.
  await expect(button(page, 'Take a photo to start')).toBeDisabled();
});

test('chosen photos are handed in as pictures that open anywhere, and may replace what was there', async ({
  page,
}) => {
  const photo = readFileSync(join(import.meta.dirname, '../../apps/phone/src/assets/icons/icon.png'));
  await signIn(page);
  // This has to stand before the page is opened, or the assignment would be loaded with its real
  // due date.
  await changeAnswer(page, `**/assignments/${SKETCHES_ID}`, (assignment: object) => ({
    ...assignment,
    dueAt: '2020-01-01T00:00:00Z',
  }));
  async function handIn() {
    // The wait begins before the click, or the event could pass before anybody listens.
    const choosing = page.waitForEvent('filechooser');
    await button(page, 'Choose from photos').click();
    // The first file only claims to be a picture, and its bytes are plain text. So one of two is
    // turned down, and one page remains.
    await (await choosing).setFiles([
      { name: 'a.heic', mimeType: 'image/heic', buffer: Buffer.from('unknown') },
      { name: 'b.png', mimeType: 'image/png', buffer: photo },
    ]);
    await expect(page.getByRole('dialog')).toContainText("1 photo can't be read");
    await button(page, 'OK').click();
    await button(page, 'Next · 1 page').click();
    await button(page, 'Submit 1 page').click();
  }
  await page.goto(`/learn/submit/${SKETCHES_ID}`);
  const sent = page.waitForRequest('**/items');
  await handIn();
  expect((await sent).headers()['content-type']).toBe('image/jpeg');
  // A header can claim anything, so the body is looked at, too. JPEG data begins with ff d8 ff,
  // and a PNG was chosen, so it must have been converted.
  expect((await sent).postDataBuffer()?.subarray(0, 3).toString('hex')).toBe('ffd8ff');
  await button(page, 'OK').click();

  await button(page, 'Submit again').click();
  await handIn();
  const question = page.getByRole('dialog', { name: 'Your teacher may see only these pages' });
  await expect(question).toContainText('The due date has passed, so they will be late.');
  // Searched within the dialog, because a button of the same name began this second round.
  await question.getByRole('button', { name: 'Submit again' }).click();
  await expect(page.getByRole('dialog', { name: 'Submitted' })).toBeVisible();
});

test('a page whose photo didn’t outlive the app is named', async ({ page }) => {
  await signIn(page);
  await page.goto(`/learn/submit/${SKETCHES_ID}`);
  await shootUntil(page, 2);
  const photos = () => page.evaluate(async () => (await (await caches.open('ruvo.photos')).keys()).length);
  await expect.poll(photos).toBe(2);
  await page.evaluate(async () => {
    const box = await caches.open('ruvo.photos');
    // Keys come in the order in which they were stored, so slice(1) spares the photo of page 1 and
    // removes that of page 2.
    for (const photo of (await box.keys()).slice(1)) await box.delete(photo);
  });
  await page.reload();
  await expect(page.getByText('The photo of page 2 is gone.')).toBeVisible();
  await expect(button(page, 'Next · 2 pages')).toBeDisabled();
  await button(page, 'Page 2, photo is gone').click();
  await button(page, 'Retake').click();
  // The new photo takes the place of the lost one: there are still 2 pages, not 3.
  await button(page, 'Take photo').click();
  await expect(button(page, 'Next · 2 pages')).toBeEnabled();
});

test('homework that arrived doesn’t wait any more, though nobody had said so when the app ended', async ({
  page,
}) => {
  await signIn(page);
  await page.goto(`/learn/submit/${SKETCHES_ID}`);
  await shootUntil(page, 1);
  await button(page, 'Next · 1 page').click();
  let isSent = false;
  const lost = new Promise<void>((resolve) =>
    page.route('**/submissions', async (route) => {
      // Once the POST is out, other requests to this address are left hanging, so the app can't
      // learn by asking that its homework arrived.
      if (route.request().method() !== 'POST') return isSent ? undefined : route.continue();
      isSent = true;
      // The server gets the homework and answers, but the answer is never passed on to the page.
      await route.fetch();
      resolve();
    }),
  );
  await button(page, 'Submit 1 page').click();
  await lost;
  // The app that starts again has to reach the server to find out what arrived.
  await page.unroute('**/submissions');
  await page.reload();
  await expect(button(page, 'Take a photo to start')).toBeVisible();
});

test('photos go to the laptop whose code is scanned, and all of them have to arrive', async ({
  page,
  context,
  control,
}) => {
  await signIn(page);
  const token = await control.openCapture('Physics notes');
  filmCode(`https://ruvo.ai/c/${token}`);
  await button(page, 'Ask Ruvo anything').click();
  await button(page, 'Attach').click();
  await button(page, /^Scan code from laptop/).click();
  await expect(page.getByText('Sending to Physics notes')).toBeVisible();

  await shootUntil(page, 2);
  await expect(page.getByText('All photos are on your laptop')).toBeVisible();
  await button(page, 'Page 1').click();
  await button(page, 'Retake').click();
  await expect(page.getByText('Retaking page 1')).toBeVisible();
  await button(page, 'Take photo').click();
  await expect(page.getByText('Retaking page 1')).toHaveCount(0);
  // Three shots make 2 photos, since the retake replaced page 1. The hint has to go first, as the
  // count is 2 before the retake as well.
  await expect.poll(() => control.captured(token)).toEqual({ count: 2, isDone: false });

  await context.setOffline(true);
  await shootUntil(page, 3);
  await button(page, 'Done · send 3').click();
  await expect(button(page, "Page 3, didn't arrive")).toBeVisible();
  await expect(page.getByText("Can't reach Ruvo AI. Check your connection.")).toBeVisible();
  await context.setOffline(false);
  await button(page, 'Close').click();
  await button(page, 'Stay').click();
  await button(page, 'Done · send 3').click();
  await expect(page.getByText('3 photos went to Physics notes.')).toBeVisible();
  expect(await control.captured(token)).toEqual({ count: 3, isDone: true });
  await button(page, 'Done').click();
  await expect(page).toHaveURL('/');
});

test('a laptop’s session ends, and says what didn’t arrive', async ({ page, control }) => {
  await signIn(page);
  const token = await control.openCapture('Physics notes');
  await page.goto('/learn/scan');
  await button(page, 'Type a link instead').click();
  const link = page.getByPlaceholder('Paste the capture link');
  await link.fill('https://evil.example/c/abcdefghijklmnop');
  await link.press('Enter');
  await expect(page.getByText("That's not a Ruvo AI code.")).toBeVisible();
  await link.fill(`ostrel://c/${token}`);
  await button(page, 'Open link').click();
  await shootUntil(page, 1);
  // Page 1 has to be sent before the session closes, so that just the second photo is missing.
  await expect(button(page, 'Page 1, sent')).toBeVisible();
  await control.closeCapture(token);
  await button(page, 'Take photo').click();
  await expect(page.getByRole('alert')).toContainText("closed on your laptop. 1 photo didn't arrive.");
});
