/*
 * Works through today's list by touch, by mouse and by keys, and checks that changes outlive
 * refusals, lost answers and reloads. `openToday` comes first in each test, and waits for the
 * field that `add` then types into. The order of the list is read from the labels of its grips,
 * and the moves are made with `swipe`, which sends real touch events. Since the page updates after
 * the action, order and position are polled and not read once.
 */
import type { Page } from '@playwright/test';
import { addDays, dayKey } from '@ruvo/client/time/days';
import { expect, isKept, signIn, test } from './app';
import { pressCalmly, pressTwice } from './look-at';
import { swipe } from './swipe';

// Gives the browser context touch support, which the swipes below depend on.
test.use({ hasTouch: true });

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const box = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true });
const addField = (page: Page) => page.getByRole('textbox', { name: 'Add a todo' });

async function openToday(page: Page) {
  await signIn(page);
  await page.goto('/calendar?tab=today');
  await expect(addField(page)).toBeVisible();
}

async function add(page: Page, ...lines: string[]) {
  for (const line of lines) {
    await addField(page).fill(line);
    await addField(page).press('Enter');
  }
}

/**
 * Gives the names in the order of the page: "Reorder. Eggs" becomes "Eggs", and a grip without a
 * label an empty string. It reads at once without waiting, hence the polling around it after a
 * move.
 */
const grips = (page: Page) =>
  page
    .getByRole('slider')
    .evaluateAll((all) => all.map((grip) => grip.ariaLabel?.replace('Reorder. ', '') ?? ''));

test('todos are planned, put off, done and put in order by a finger, which can still scroll', async ({
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 600 });
  await openToday(page);
  await add(page, 'Third', 'Second !med', 'First !high #errands');
  const first = button(page, /^First. High/);
  await expect(first).toBeVisible();

  // Upwards it scrolls, wherever it begins.
  const before = await first.boundingBox();
  await swipe(page, first, { x: 20, y: -120 });
  await expect.poll(async () => (await first.boundingBox())?.y).toBeLessThan((before?.y ?? 0) - 50);

  await swipe(page, first, { x: -150 });
  await button(page, 'Tomorrow').click();
  await expect(first).toHaveCount(0);

  // Starts a tenth into the row, which leaves the finger room for its 180 pixels to the right.
  await swipe(page, button(page, /^Second/), { x: 180 }, { x: 0.1, y: 0.5 });
  await expect(box(page, 'Second')).toHaveCount(0);
  await button(page, /^Done today/).click();
  await expect(box(page, 'Second')).toBeChecked();

  const [top = '', next = ''] = await grips(page);
  // Dragging the first grip down by 70 pixels takes it past one neighbour, so the first two names
  // change places.
  await swipe(page, page.getByRole('slider', { name: `Reorder. ${top}` }), { y: 70 });
  await expect.poll(async () => (await grips(page)).slice(0, 2)).toEqual([next, top]);
  // The same order after a reload shows that it was saved and not just drawn.
  await page.reload();
  await expect.poll(async () => (await grips(page)).slice(0, 2)).toEqual([next, top]);
});

test('who works down the list ticks what they see', async ({ page }) => {
  await openToday(page);
  await add(page, 'Eggs', 'Butter', 'Honey', 'Jam');
  await pressCalmly(box(page, 'Jam'));
  await expect(box(page, 'Jam')).toBeChecked();
  // Both leave at once, and another one comes to lie there.
  await pressTwice(box(page, 'Honey'));
  await expect(page.getByTestId('toast')).toContainText('Just moved. Press again.');
  await expect(button(page, /^Done today, 3$/)).toBeVisible();
  await expect(box(page, 'Eggs')).not.toBeChecked();
});

test('keys do what a finger can', async ({ page }) => {
  await openToday(page);
  const [top = '', next = ''] = await grips(page);
  const grip = page.getByRole('slider', { name: `Reorder. ${top}` });
  await grip.focus();
  await page.keyboard.press('ArrowDown');
  await expect.poll(async () => (await grips(page)).slice(0, 2)).toEqual([next, top]);
  await expect(grip).toBeFocused();

  await button(page, 'Look for a new desk lamp').focus();
  await page.keyboard.press('Enter');
  // Looked for inside the dialog, so that a button of the same name in the list behind it can't be
  // meant.
  await page.getByRole('dialog').getByRole('button', { name: 'Do today' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect.poll(() => grips(page)).toContain('Look for a new desk lamp');
});

test('a plan that was refused in part can be accepted again', async ({ page, control }) => {
  await openToday(page);
  // Tomorrow has free time, however late it is today.
  const date = dayKey(addDays(Date.now(), 1));
  // Replaces the date in the request alone. The plan that comes back is the service's own.
  await page.route('**/plan-day', (route) => route.continue({ postData: JSON.stringify({ date }) }));
  await button(page, 'Plan my day').click();
  await expect(page.getByText('3 blocks suggested')).toBeVisible();
  const refusal = { error: { code: 'conflict', message: 'That time is taken.' } };
  // Of the three suggested blocks one is refused, and it alone must stay on offer.
  await control.fault({ on: 'POST /v1/calendar/events', kind: 'answer', status: 409, body: refusal });
  await button(page, 'Accept all').click();
  await expect(page.getByText('1 block suggested')).toBeVisible();
  // Waits for an answer that is a success as well, so a refusal can't pass for the saved block. It
  // is set up before the click, or a quick answer would be missed.
  const made = page.waitForResponse((response) => /\/events$/.test(response.url()) && response.ok());
  await button(page, 'Accept all').click();
  await expect(button(page, 'Plan my day')).toBeVisible();
  // Leaving for the calendar while the request is still under way could break it off.
  await made;
  await page.goto('/calendar');
  await page.getByRole('radio', { name: 'List', exact: true }).click();
  // Exactly one of each: accepting for the second time must not add again what was taken the first
  // time.
  await expect(button(page, /^Answer the landlord, /)).toHaveCount(1);
  await expect(button(page, /^Send Mo the draft, /)).toHaveCount(1);
});

test('a todo that was refused is back in its field', async ({ page, control }) => {
  await openToday(page);
  const refusal = { error: { code: 'full', message: 'The list is full.' } };
  await control.fault({ on: 'POST /v1/todos', kind: 'answer', status: 409, body: refusal });
  await add(page, 'Buy a lamp #errands');
  await expect(addField(page)).toHaveValue('Buy a lamp #Errands');
  // The refusal is used up, so sending the restored text again succeeds and empties the field.
  await addField(page).press('Enter');
  await expect(box(page, 'Buy a lamp')).toBeVisible();
  await expect(addField(page)).toHaveValue('');
});

test('what was done as the app ended is done', async ({ page, control }) => {
  await openToday(page);
  await control.fault({ on: 'POST /v1/todos', kind: 'cut', after: 0, how: 'silent' });
  await add(page, 'Buy a lamp');
  await control.fault({ on: 'PATCH /v1/todos', kind: 'silence' });
  await pressCalmly(box(page, 'Send Mo the draft'));
  // It comes after the new todo.
  await isKept(page, '{\\"done\\":true,\\"at\\"');
  await page.reload();
  await expect(box(page, 'Buy a lamp')).toHaveCount(1);
  await button(page, /^Done today/).click();
  await expect(box(page, 'Send Mo the draft')).toBeChecked();
});
