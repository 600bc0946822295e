/*
 * Opens sheets and menus and tries the ways in which they move, close or refuse to. `pull` plays a
 * thumb on the handle, and `settled` waits until a sheet has stopped, which has to come before
 * measuring or pulling because the opening slide changes its position. Most tests then check that
 * the sheet is back at its place or gone; others cover the on-screen keyboard, unsaved text and a
 * change of colour scheme.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './gallery';

/** Pulls the sheet down by its handle, as a thumb does. */
async function pull(page: Page, sheet: Locator, distance: number, aside = 0) {
  const box = await sheet.boundingBox();
  if (!box) throw new Error('There is no sheet to pull.');
  const x = box.x + box.width / 2;
  const y = box.y + 12;
  await page.mouse.move(x, y);
  await page.mouse.down();
  for (let step = 1; step <= 10; step += 1) {
    await page.mouse.move(x + (aside * step) / 10, y + (distance * step) / 10);
    await page.waitForTimeout(16);
  }
  // A thumb that rests before it lifts has no speed left.
  await page.waitForTimeout(150);
  await page.mouse.up();
}

/**
 * Compares each position with the one before and accepts a difference under half a pixel. The
 * first comparison is with NaN, which is never below the limit, so at least two measurements are
 * needed; a missing sheet gives NaN as well and keeps the wait going.
 */
const settled = async (sheet: Locator) => {
  let top = Number.NaN;
  await expect
    .poll(async () => {
      const before = top;
      top = (await sheet.boundingBox())?.y ?? Number.NaN;
      return Math.abs(top - before);
    })
    .toBeLessThan(0.5);
  return top;
};

test('a sheet follows the thumb, comes back from a short or sideways pull and leaves on a long one', async ({
  page,
  gallery,
}) => {
  await gallery.open('sheets');
  await page.getByRole('button', { name: 'Plain' }).click();
  const sheet = page.getByTestId('plain');
  const top = await settled(sheet);

  await pull(page, sheet, 80);
  // With 0 digits, `toBeCloseTo` allows a difference of less than half a pixel.
  expect(await settled(sheet)).toBeCloseTo(top, 0);
  // Further down than the pull that closes the sheet below, but even further aside: 110 against
  // 130. That makes it a sideways pull, and the sheet returns.
  await pull(page, sheet, 110, 130);
  expect(await settled(sheet)).toBeCloseTo(top, 0);
  // Counted from the first touch.
  await pull(page, sheet, 100, 80);
  await expect(sheet).toHaveCount(0);
});

test('a sheet whose owner refuses to close slides back', async ({ page, gallery }) => {
  await gallery.open('sheets');
  await page.getByRole('button', { name: 'Refuses to close' }).click();
  const sheet = page.getByTestId('refusing');
  const top = await settled(sheet);

  // Longer than the pull of 100 that closes the plain sheet, so it is the owner's refusal that
  // brings this one back.
  await pull(page, sheet, 150);
  expect(await settled(sheet)).toBeCloseTo(top, 0);
});

test('a long text runs to the edge of the screen and ends above it', async ({ page, gallery }) => {
  await gallery.open('sheets');
  await page.getByRole('button', { name: 'Longer than the screen' }).click();
  const sheet = page.getByTestId('long');
  await settled(sheet);
  const bottomOf = (part: Locator) => part.evaluate((element) => element.getBoundingClientRect().bottom);
  const end = sheet.getByText(/^40\./);
  // The box two levels above the last paragraph reaches the lower edge of the screen, at 844.
  expect(await bottomOf(end.locator('xpath=../..'))).toBe(844);
  await end.scrollIntoViewIfNeeded();
  await page.mouse.wheel(0, 500);
  // Scrolled to its end, the text itself stops at least 12 pixels above that edge.
  await expect.poll(() => bottomOf(end)).toBeLessThanOrEqual(844 - 12);
});

test('unsaved edits are not lost without a question, whichever way out is taken', async ({
  page,
  gallery,
}) => {
  await gallery.open('sheets');
  await page.getByRole('button', { name: 'A form' }).click();
  const sheet = page.getByTestId('form');
  const goal = page.getByTestId('goal');
  await settled(sheet);
  await goal.fill('See the sea');

  // Functions, so that each way out is taken when its turn comes. The form has to be open again
  // with its text by then, which the end of each step checks.
  const waysOut = {
    'the dimmed screen': () => page.getByTestId('form-backdrop').click({ position: { x: 20, y: 20 } }),
    'the handle': () => sheet.getByRole('button', { name: 'Close' }).click(),
    'a long pull': () => pull(page, sheet, 150),
    'the Escape key': () => page.keyboard.press('Escape'),
  };
  for (const [name, leave] of Object.entries(waysOut)) {
    await test.step(name, async () => {
      await leave();
      const question = page.getByRole('dialog', { name: 'Discard your changes?' });
      await question.getByRole('button', { name: 'Keep editing' }).click();
      await expect(question).toHaveCount(0);
      await expect(goal).toHaveValue('See the sea');
    });
  }

  // The last round answers the question the other way, and now the sheet goes.
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(sheet).toHaveCount(0);
});

test('the keyboard never covers the field, and goes before the sheet does', async ({ page, gallery }) => {
  await gallery.open('sheets', { keyboard: 320 });
  await page.getByRole('button', { name: 'A form' }).click();
  const sheet = page.getByTestId('form');
  await settled(sheet);

  await page.getByTestId('goal').click();
  const bottomOf = async (part: Locator) => {
    const box = await part.boundingBox();
    return box ? box.y + box.height : Number.NaN;
  };
  // The keyboard takes up 320 of 844 pixels, so the field and the Save button must both end above
  // 524.
  await expect.poll(() => bottomOf(page.getByTestId('goal'))).toBeLessThan(844 - 320);
  await expect.poll(() => bottomOf(sheet.getByRole('button', { name: 'Save' }))).toBeLessThan(844 - 320);

  const close = () => page.getByTestId('form-backdrop').click({ position: { x: 20, y: 5 } });
  // The first tap outside puts the keyboard away and leaves the sheet open; it takes the second
  // one to close it.
  await close();
  await expect.poll(async () => (await page.getByTestId('keyboard').boundingBox())?.height).toBe(0);
  // A sheet that closed late would still be there right after the tap, so time has to pass before
  // it counts as having stayed.
  await page.waitForTimeout(800);
  await expect(sheet).toBeVisible();
  await close();
  await expect(sheet).toHaveCount(0);
});

test('a menu runs its action once it has begun to leave, so a sheet can follow', async ({
  page,
  gallery,
}) => {
  await gallery.open('menus');
  await page.getByRole('button', { name: 'Actions' }).click();
  await page.getByRole('button', { name: 'Rename' }).click();
  await expect(page.getByTestId('renaming')).toBeVisible();
  // The menu must be gone while the sheet that its action opened stays.
  await expect(page.getByTestId('actions')).toHaveCount(0);
});

test('a light or dark switch waits until nobody would lose anything by it', async ({ page, gallery }) => {
  await page.emulateMedia({ colorScheme: 'light' });
  await gallery.open('fields');
  await page.getByRole('textbox', { name: 'Name' }).focus();
  await page.emulateMedia({ colorScheme: 'dark' });
  // Focus in an untouched field doesn't hold the switch back.
  await expect(page.getByRole('button', { name: 'Dark', pressed: true })).toBeVisible();

  await page.emulateMedia({ colorScheme: 'light' });
  await gallery.open('sheets');
  await page.getByRole('button', { name: 'A form' }).click();
  await page.getByTestId('goal').fill('See the sea');
  await page.emulateMedia({ colorScheme: 'dark' });
  // That nothing happens can't be polled for, so the page gets a second in which a switch could
  // wipe the text.
  await page.waitForTimeout(1000);
  await expect(page.getByTestId('goal')).toHaveValue('See the sea');

  await page.getByRole('button', { name: 'Save' }).click();
  // Saving leaves nothing to lose, and the switch that was held back takes place without another
  // change of the system's setting.
  await expect(page.getByRole('button', { name: 'Dark', pressed: true })).toBeVisible();
});
