/*
 * Follows calendar results in a chat: offered times, a booked event and a planned day. `ask` signs
 * in and sends the request that brings up the card, and the tests then act on it, reload, or
 * change the same event from elsewhere. A second "device" is a page with its own browser context,
 * so it shares with the first only what the service holds. What the card claims is checked against
 * the calendar's list as well.
 */
import type { Page } from '@playwright/test';
import { addDays } from '@ruvo/client/time/days';
import { fmtDatedDay } from '@ruvo/client/time/time-formats';
import { expect, send, signIn, test } from './app';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

async function ask(page: Page, text: string) {
  await signIn(page);
  await page.goto('/session/new');
  await send(page, text);
}

// The promise is returned, so the hook waits until the speed is set before a test begins.
test.beforeEach(({ control }) => control.speed(20));

test('a time is booked once, and what the assistant did is undone', async ({ page, control }) => {
  await ask(page, 'Coffee with Mo, please');
  const slot = button(page, /9:00 – 10:00/).first();
  // Two clicks in quick succession must make one event. A second one would survive the undo and be
  // found in the calendar at the end.
  await slot.dblclick();
  await expect(page.getByText('Added to your calendar')).toBeVisible();
  // The first undo is refused. The button has to stay, so that the next press can succeed.
  await control.fault({ on: '/undo', kind: 'answer', status: 400 });
  await button(page, 'Undo').click();
  await expect(page.getByTestId('toast').getByText('Something went wrong.')).toBeVisible();
  await button(page, 'Undo').click();
  await expect(page.getByText('Deleted')).toBeVisible();

  await page.reload();
  await expect(page.getByText('Deleted')).toBeVisible();
  await expect(button(page, 'Undo')).toHaveCount(0);
  // Undoing doesn't open the offer again: the other time stays disabled, even after a reload.
  await expect(button(page, /11:00/)).toBeDisabled();
  await page.goto('/calendar');
  await page.getByRole('radio', { name: 'List', exact: true }).click();
  // This event is expected first to prove that the list has loaded. On a list still empty, the
  // check for no coffee would pass at once.
  await expect(button(page, /^Read Mo’s draft/)).toHaveCount(1);
  await expect(button(page, /^Coffee with Mo/)).toHaveCount(0);
});

test('another device adds no second event, and is asked before what became of one since is undone', async ({
  page,
  browser,
}) => {
  await ask(page, 'Coffee with Mo, please');
  await button(page, /9:00 – 10:00/)
    .first()
    .click();
  await expect(page.getByText('Added to your calendar')).toBeVisible();
  // The new page has its own cookies and storage and therefore signs in anew. The origin is handed
  // over so that relative paths lead to the same app.
  const laptop = await browser.newPage({ baseURL: new URL(page.url()).origin });
  await signIn(laptop);
  await laptop.goto(page.url());
  // Presses another time than the one already booked. The card must answer with the 9:00 event
  // instead of adding one at 11:00.
  await button(laptop, /11:00/).click();
  await expect(laptop.getByText(/9:00.*Added to your calendar/)).toBeVisible();
  await expect(button(laptop, /11:00/)).toBeDisabled();

  await button(page, 'Open').click();
  await button(page, 'Edit').click();
  await page.getByPlaceholder('Title').fill('Coffee with all');
  await page.getByRole('radio', { name: 'Weekly' }).click();
  await button(page, 'Save').click();
  // The dialog closes once the change is saved. Going on earlier could show the list as it was
  // before.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.getByRole('radio', { name: 'List', exact: true }).click();
  await button(page, 'Go to today').click();
  await expect(button(page, /^Read Mo’s draft/)).toHaveCount(1);
  // The event now repeats weekly, and the list shows four of the series.
  await expect(button(page, /^Coffee with all/)).toHaveCount(4);

  // The laptop's card was made before the event was renamed and repeated. Undo therefore names
  // what would go now, by the new title and with the whole series.
  await button(laptop, 'Undo').click();
  await expect(
    laptop.getByText('"Coffee with all" will be deleted, with every event in the series.'),
  ).toBeVisible();
  // Cancelling must leave everything as it was, so the next press has to ask again before "Undo
  // anyway" deletes.
  await button(laptop, 'Cancel').click();
  await button(laptop, 'Undo').click();
  await button(laptop, 'Undo anyway').click();
  // The first page hasn't been reloaded. Its list loses the series because of what the laptop did.
  await expect(button(page, /^Coffee with all/)).toHaveCount(0);
  await laptop.close();
});

test('a card tells when its event is by now, and that it is gone', async ({ page, browser }) => {
  await ask(page, 'Coffee with Mo, please');
  // Matches any date but just this time of day, so the card is found again after the event has
  // moved to another day. The dot before PM takes whatever kind of space is put there.
  const when = page.getByText(/^\w{3}, \w{3} \d+ · 3:00 – 3:45.PM$/);
  const before = (await when.textContent()) ?? '';
  const laptop = await browser.newPage({ baseURL: new URL(page.url()).origin });
  await signIn(laptop);
  await laptop.goto('/calendar');
  await laptop.getByRole('radio', { name: 'List', exact: true }).click();
  const coffee = button(laptop, /^Coffee with Mo/);
  await coffee.click();
  await button(laptop, 'Edit').click();
  await button(laptop, 'Later day').click();
  await laptop.getByRole('radio', { name: 'Weekly' }).click();
  await button(laptop, 'Save').click();
  // The laptop made the change, and the chat's card has to follow by itself.
  await expect(when).not.toHaveText(before);

  // The event is weekly by now, so the name fits several entries, and a click needs one of them.
  await coffee.first().click();
  await button(laptop, 'Delete').click();
  await button(laptop, /^All events/).click();
  await expect(page.getByText('That event is no longer on your calendar')).toBeVisible();
  await expect(button(page, 'Undo')).toHaveCount(0);
  await laptop.close();
});

test('a plan marks what stands in the calendar, and the rest can be accepted again', async ({
  page,
  control,
}) => {
  await ask(page, 'Plan my day');
  const refusal = { error: { code: 'conflict', message: 'That time is taken.' } };
  await expect(button(page, 'Accept all')).toBeVisible();
  await expect(
    page.getByText(fmtDatedDay(addDays(Date.now(), 1), Date.now(), 'short'), { exact: true }),
  ).toBeVisible();
  // One of the three events is refused with a conflict. The other two are added, and accepting
  // again later adds the one that is left.
  await control.fault({ on: 'POST /v1/calendar/events', kind: 'answer', status: 409, body: refusal });
  await button(page, 'Accept all').click();
  await expect(page.getByTestId('toast').getByText('2 blocks added')).toBeVisible();
  // After a reload the card can't rely on what the page remembered. It still has to tell the added
  // blocks from the refused one.
  await page.reload();
  await expect(button(page, 'Accept all')).toBeVisible();
  // Days later, what was refused isn't offered any more.
  await page.clock.setSystemTime(Date.now() + 4 * 24 * 60 * 60 * 1000);
  await expect(page.getByText('Added to your calendar')).toBeVisible();
  // Back to the real time, since the refused block is to be accepted after all.
  await page.clock.setSystemTime(new Date());
  await button(page, 'Accept all').click();
  await expect(page.getByTestId('toast').getByText('1 block added')).toBeVisible();
  await expect(page.getByText('Added to your calendar')).toBeVisible();

  const todo = page.getByRole('checkbox', { name: 'Answer the landlord' });
  await todo.click();
  await expect(todo).toBeChecked();
});
