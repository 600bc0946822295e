/*
 * Drives gallery screens by keyboard and checks after each step which element has focus: a heading
 * after a push, the opener after going back, the sheet itself, a button through its busy state.
 * `press` starts from a button it focuses itself, so each check shows where the screen moved focus
 * next. The segments test runs twice, once for each reading direction.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './gallery';

/**
 * Focus and then a key, so no pointer event takes part. The exact name keeps 'Save' from also
 * matching 'Saved' on the same page.
 */
const press = async (page: Page, name: string, key = 'Enter') => {
  await page.getByRole('button', { name, exact: true }).focus();
  await page.keyboard.press(key);
};

test('a new screen has the keyboard at its heading, and Back gives it back', async ({ page, gallery }) => {
  await gallery.open('');
  await expect(page.locator('body')).toBeFocused();
  await press(page, 'A pushed screen');
  await expect(page.getByRole('heading', { name: 'Approvals' })).toBeFocused();
  await expect(page).toHaveTitle(/^A pushed screen · /);
  await press(page, 'Back');
  await expect(page.getByRole('button', { name: 'A pushed screen' })).toBeFocused();
  await expect(page).toHaveTitle(/^Gallery · /);
});

test('the keyboard begins at a sheet itself, which shows no frame for that', async ({ page, gallery }) => {
  await gallery.open('sheets');
  await press(page, 'Plain');
  const sheet = page.getByTestId('plain');
  await expect(sheet).toBeFocused();
  await expect(sheet).toHaveCSS('outline-style', 'none');
});

test('a button that works keeps the keyboard, and one that goes hands it over', async ({ page, gallery }) => {
  await gallery.open('buttons');
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await press(page, 'Save');
  await expect(save).toBeDisabled();
  await expect(save).toBeFocused();
  // A dispatched event leaves focus where it is; a real click could move it to 'Saved' and spoil
  // the check below.
  await page.getByRole('button', { name: 'Saved' }).dispatchEvent('click');
  await expect(save).toBeEnabled();
  await expect(save).toBeFocused();

  await press(page, 'Second');
  await expect(page.getByRole('button', { name: 'Third' })).toBeFocused();
  await press(page, 'Third', 'Space');
  await expect(page.getByRole('button', { name: 'First' })).toBeFocused();
});

for (const rtl of [undefined, 1] as const) {
  test(`segments are one stop, and the arrow keys choose${rtl ? ' from right to left' : ''}`, async ({
    page,
    gallery,
  }) => {
    await gallery.open('choices', { rtl });
    // Left and right swap with the direction, while up and down below keep their meaning.
    const [onward, back] = rtl ? ['ArrowLeft', 'ArrowRight'] : ['ArrowRight', 'ArrowLeft'];
    const segment = (name: string) => page.getByRole('radio', { name }).first();
    await expect(segment('Day')).toHaveAccessibleDescription('');
    await segment('Day').focus();
    await page.keyboard.press(onward ?? '');
    await expect(segment('Week')).toBeChecked();
    // From Week, up leads to Day, and one more step back passes the start and comes round to
    // Month.
    await page.keyboard.press('ArrowUp');
    await page.keyboard.press(back ?? '');
    await expect(segment('Month')).toBeChecked();
    await expect(segment('Month')).toBeFocused();

    await page.keyboard.press('Tab');
    await expect(page.getByRole('radio', { name: 'Auto' })).toBeFocused();
    // The last one is locked.
    await page.keyboard.press('ArrowDown');
    await expect(page.getByRole('radio', { name: 'Ask' })).toBeChecked();
  });
}
