import type { Page } from '@playwright/test';
import { expect, signIn, test } from './app';
import { swipe } from './swipe';

test.use({ hasTouch: true });

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const sheet = (page: Page) => page.getByRole('dialog').last();
const inSheet = (page: Page, name: string) => sheet(page).getByRole('button', { name, exact: true });
const view = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });

async function openCalendar(page: Page) {
  await signIn(page);
  await button(page, 'Menu').click();
  await page.getByRole('link', { name: 'Calendar' }).click();
  await expect(view(page, '3 days')).toBeVisible();
}

/** Holds a finger down on an event, and then moves it. */
const drag = (page: Page, name: RegExp, by: { x?: number; y?: number }, from = { x: 0.5, y: 0.3 }) =>
  swipe(page, button(page, name), by, from, 450);

test('an event is typed, moved and made longer by hand, repeated, changed once and ended', async ({
  page,
}) => {
  await openCalendar(page);
  await page.getByLabel('Quick add an event or todo').fill('lunch with Ana tomorrow at one');
  await page.keyboard.press('Enter');
  await expect(sheet(page).getByPlaceholder('Title')).toHaveValue('lunch with Ana');
  await sheet(page).getByRole('radio', { name: '1 h', exact: true }).first().click();
  await inSheet(page, 'Add event').click();

  const lunch = button(page, /^lunch with Ana, 1:00 PM to 2:00 PM/);
  await expect(lunch).toBeVisible();
  const day =
    (
      await page
        .getByRole('button', { name: /^\w{3} ?\d+$/ })
        .first()
        .boundingBox()
    )?.width ?? 0;
  const before = await lunch.boundingBox();
  await drag(page, /^lunch with Ana, 1:00 PM to 2:00 PM/, { x: day });
  await expect.poll(async () => (await lunch.boundingBox())?.x).toBeGreaterThan((before?.x ?? 0) + day / 2);
  await drag(page, /^lunch with Ana, 1:00 PM to 2:00 PM/, { y: 40 }, { x: 0.5, y: 0.95 });
  await expect(button(page, /^lunch with Ana, 1:00 PM to 2:45 PM/)).toBeVisible();

  await button(page, /^lunch with Ana/).click();
  await inSheet(page, 'Edit').click();
  await sheet(page).getByRole('radio', { name: 'Weekly' }).click();
  await inSheet(page, 'Save').click();
  await view(page, 'List').click();
  const each = button(page, 'lunch with Ana, 1:00 – 2:45 PM');
  await expect(each).toHaveCount(4);

  await each.nth(1).click();
  await inSheet(page, 'Edit').click();
  await sheet(page).getByPlaceholder('Title').fill('lunch with Ana and Mo');
  await inSheet(page, 'Save').click();
  await button(page, 'This event. Change only this one').click();
  await expect(button(page, /^lunch with Ana and Mo/)).toHaveCount(1);
  await expect(each).toHaveCount(3);

  await each.nth(1).click();
  await inSheet(page, 'Delete').click();
  await button(page, 'This and following events').click();
  await expect(each).toHaveCount(1);
  await expect(button(page, /^lunch with Ana and Mo/)).toHaveCount(1);
});
