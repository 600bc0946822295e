/*
 * Files that the assistant makes, or that somebody attaches, are followed through viewing,
 * sharing, reopening and sign-out. Most tests begin with the same helper, which has three files
 * made and reloads the chat, so that they look at what was kept and not at what was just streamed.
 * Where requests matter, the listener is set before that helper runs. The control handle sets the
 * pace of the local service and brings in its faults.
 */
import { join } from 'node:path';
import type { Locator, Page } from '@playwright/test';
import type { Control } from '@ruvo/local-service/control-client';
import { expect, send, signIn, test } from './app';

/** Has the assistant make a picture, a PDF and a sound, and comes back to them later. */
async function getFiles(page: Page, control: Control) {
  await control.speed(20);
  await signIn(page);
  await page.goto('/session/new');
  await send(page, 'Make me some files');
  // The reload must wait for this text, or it would cut into an answer that is still being
  // written.
  await expect(page.getByText('Whoever has the link')).toBeVisible();
  await page.reload();
  await expect(page.getByText('PDF · 789 B · 1 page')).toBeVisible();
}

test('what the assistant made is looked at, read and heard', { tag: '@whole-browser' }, async ({
  page,
  control,
}) => {
  await getFiles(page, control);

  await page.getByRole('button', { name: 'evening.png' }).click();
  const viewer = page.getByRole('dialog', { name: 'evening.png' });
  const picture = viewer.getByRole('img');
  // A picture without a box counts as 0 wide, so polling goes on until it is laid out.
  const width = async () => (await picture.boundingBox())?.width ?? 0;
  await expect(viewer.getByText('1200×800')).toBeVisible();
  const fitted = await width();
  await page.keyboard.press('+');
  // One press enlarges by half: a picture fitted to 360 pixels grows to 540. The double click then
  // has to bring back the fitted width.
  await expect.poll(width).toBeCloseTo(1.5 * fitted);
  await picture.dblclick();
  await expect.poll(width).toBeCloseTo(fitted);
  await page.keyboard.press('Escape');
  await expect(viewer).toHaveCount(0);

  // The wait starts before the click, as a tab that opens at once would otherwise be missed.
  const tab = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Open plan.pdf' }).click();
  expect((await tab).url()).toContain('blob:');
  await (await tab).close();

  await page.getByRole('button', { name: 'Play tune.wav' }).click();
  const heard = page.getByRole('slider', { name: 'tune.wav' });
  await expect(heard).toHaveAttribute('aria-valuetext', '0:01 / 0:07');
  await page.getByRole('button', { name: 'Pause tune.wav' }).click();
  await expect(page.getByRole('button', { name: 'Play tune.wav' })).toBeVisible();
  // The end of the sound takes the player away, even when it is paused.
  await heard.press('End');
  await expect(heard).toHaveCount(0);
});

test('each answer keeps its file, though another one of its name is made', async ({
  page,
  control,
  browser,
  baseURL,
}) => {
  // Paths are gathered from the very start, so that lookups made while the answer is still
  // arriving count too.
  const lookedUp: string[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/files/resolve')) lookedUp.push(request.postDataJSON().path);
  });
  await getFiles(page, control);
  // Nothing while half of its name has been written.
  expect(lookedUp.filter((path) => !/\.(?:png|pdf|wav)$/.test(path))).toEqual([]);
  const plans = page.getByRole('button', { name: 'Open plan.pdf' });
  // Gives the address from which the PDF was really fetched, which tells two files of the same
  // name apart. The content type picks out the right response.
  const opened = async (plan: Locator) => {
    // Pictures come by themselves.
    const file = page.waitForResponse((answer) => answer.headers()['content-type'] === 'application/pdf');
    await plan.click();
    return (await file).url();
  };
  const first = await opened(plans);
  await send(page, 'Make some files again');
  await expect(plans).toHaveCount(2);
  const second = await opened(plans.last());
  expect(second).not.toBe(first);
  // After a reload the two buttons must still lead to their own addresses, so the link between
  // answer and file can't live in the page's memory alone.
  await page.reload();
  await expect(plans).toHaveCount(2);
  expect(await opened(plans.first())).toBe(first);
  expect(await opened(plans.last())).toBe(second);
  const isNewer = 'This file may have changed since this answer.';
  await expect(page.getByText(isNewer)).toHaveCount(0);

  // Elsewhere, only the newer ones can be found by their paths.
  const other = await browser.newPage({ baseURL });
  await signIn(other);
  await other.goto(page.url());
  // Two answers hold six files, and three of them carry the note: as many as one answer has.
  await expect(other.getByText(isNewer)).toHaveCount(3);
  await other.close();
});

test('a file is shared by a link, until that is taken back', async ({ page, context, control }) => {
  // The link can only be read back from the clipboard with this permission.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await getFiles(page, control);
  const share = page.getByRole('button', { name: 'Share or save tune.wav' });
  await share.click();
  await page.getByRole('button', { name: /^Copy public link/ }).click();
  await expect(page.getByText(/^Link copied · expires/).first()).toBeVisible();
  const link = await page.evaluate(() => navigator.clipboard.readText());
  const stranger = await page.request.get(link);
  // A WAV file begins with these four letters. Latin-1 turns each byte into one character, so four
  // bytes are enough to compare.
  expect((await stranger.body()).toString('latin1', 0, 4)).toBe('RIFF');

  await share.click();
  await page.getByRole('button', { name: 'Stop sharing link' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Stop sharing' }).click();
  await expect(page.getByText('Link stopped').first()).toBeVisible();
  expect((await page.request.get(link)).status()).toBe(404);
});

test('who deletes a chat or edits a message hears that public links stay', async ({ page, control }) => {
  const note = 'Public links to files of this chat, if any, keep working until they expire.';
  await getFiles(page, control);
  await page.getByRole('button', { name: 'Make me some files', exact: true }).press('Enter');
  await expect(page.getByRole('dialog').getByText(note)).toBeVisible();
  // Loads the list anew each time, so the second question can't show a dialog or a note left from
  // the first.
  const askToDelete = async () => {
    await page.goto('/sessions');
    await page.getByRole('button', { name: 'More options for A name for the boat' }).press('Enter');
    await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
    return page.getByRole('dialog', { name: 'Delete this chat?' });
  };
  await expect(await askToDelete()).toContainText(note);
  // Set before the list is loaded again. The question has to come even if the links are never
  // heard of, and then it says nothing about them.
  await control.fault({ on: '/files/links', kind: 'silence' });
  await expect(await askToDelete()).toBeVisible();
  await expect(page.getByText(note)).toHaveCount(0);
});

test('a link works for as long as the server says, whatever the phone’s clock does', async ({
  page,
  control,
}) => {
  // Puts the page's clock 8 days ahead, at 86,400,000 milliseconds a day, before anything is
  // loaded. The server keeps its own time, so a page that compared the expiry with its own clock
  // could take the link for expired.
  await page.clock.install({ time: Date.now() + 8 * 86_400_000 });
  await getFiles(page, control);
  await expect(page.getByText(/^Expires /)).toBeVisible();
});

test('a picture that was sent is there when the app is opened again', async ({ page, context, control }) => {
  await control.speed(1000);
  await signIn(page);
  await page.goto('/session/new');
  await page.getByRole('button', { name: 'Attach' }).click();
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Photos and images' }).click();
  await (await choosing).setFiles(join(import.meta.dirname, '../../apps/phone/src/assets/icons/icon.png'));
  await expect(page.getByRole('img', { name: /^icon.png, \d+ KB/ })).toBeVisible();
  await send(page, 'Do you like it?');
  // The reply quotes the message, which shows that it has arrived before the page is closed.
  await expect(page.getByText('Got it: “Do you like it?')).toBeVisible();
  await page.close();

  // The same context keeps the sign-in, while everything the first page held in memory is gone.
  const next = await context.newPage();
  await next.goto('/');
  await next.getByRole('link', { name: 'Do you like it?' }).first().click();
  const picture = next.getByRole('button', { name: 'icon.png' }).locator('img');
  // The natural width stays 0 until the picture is loaded and decoded, so a broken one doesn't
  // pass as it would with a check for visibility.
  await expect.poll(() => picture.evaluate((img: HTMLImageElement) => img.naturalWidth)).toBeGreaterThan(0);
});

test('a sign-out leaves nothing of the files in the browser', async ({ page, control }) => {
  const asked = new Set<string>();
  page.on('request', (request) => asked.add(request.url()));
  await getFiles(page, control);
  const picture = page.getByRole('button', { name: 'evening.png' }).locator('img');
  const copy = (await picture.getAttribute('src')) ?? '';
  /** Without a sign-in the server refuses, so that only the browser's own cache could answer. */
  const has = (address: string) =>
    page.evaluate(
      (url) =>
        fetch(url, { cache: 'force-cache' }).then(
          ({ ok }) => ok,
          () => false,
        ),
      address,
    );
  // Proves that the check can succeed at all; otherwise the refusals after the sign-out would mean
  // nothing.
  expect(await has(copy)).toBe(true);

  await page.goBack();
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('link', { name: /Settings/ }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).click();
  await expect(page.getByRole('button', { name: 'Sign in', exact: true })).toBeVisible();
  expect(await has(copy)).toBe(false);
  const files = [...asked].filter((url) => url.includes('/files/f_'));
  // With an empty list the loop below would pass without having checked a single file.
  expect(files).not.toEqual([]);
  for (const url of files) expect(await has(url), url).toBe(false);
});
