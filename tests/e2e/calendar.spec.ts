/*
 * Drives the calendar through a browser the way people do, by finger, mouse and keys, and checks
 * what they then see. Events are found by their accessible names, which hold title and hours, so a
 * match also proves the time. Locators look anew at each use, which is why the same one can be
 * asked before and after a change. Gestures go through swipe, whose rest before moving tells a
 * drag from a scroll. Where a test makes the server refuse or answer differently, it arranges that
 * before the step that asks the server.
 */
import type { Locator, Page } from '@playwright/test';
import { changeAnswer, expect, isKept, signIn, test } from './app';
import { lookAt } from './look-at';
import { swipe } from './swipe';

// Playwright's tap refuses to work in a context without touch.
test.use({ hasTouch: true });

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
/**
 * Takes the last dialog in the page, so that a question asked over an open sheet is found rather
 * than the sheet beneath. With no dialog open it matches nothing, and a count of 0 means that all
 * are closed.
 */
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
  await expect(page.getByRole('dialog')).toHaveCount(0);

  const lunch = button(page, /^lunch with Ana, 1:00 PM to 2:00 PM/);
  await expect(lunch).toBeVisible();
  // The width of a day's head, such as "Mon 12", is how far one day lies from the next. Measuring
  // it keeps the drag at exactly one day, whatever the width of the screen.
  const day =
    (
      await page
        .getByRole('button', { name: /^\w{3} ?\d+$/ })
        .first()
        .boundingBox()
    )?.width ?? 0;
  const before = await lunch.boundingBox();
  await drag(page, /^lunch with Ana, 1:00 PM to 2:00 PM/, { x: day });
  // The name still says 1:00 to 2:00, so a place further right means that the day has changed and
  // the hours have not.
  await expect.poll(async () => (await lunch.boundingBox())?.x).toBeGreaterThan((before?.x ?? 0) + 20);
  await expect(page.getByText(/^\w+, \w+ \d+ · 1:00 – 2:00.PM · lunch with Ana$/)).toBeVisible();
  // Held at 95% of its height, the event is taken by its lower end and gets longer instead of
  // moving. The 40 pixels turn an end at 2:00 into one at 2:45, while the start stays.
  await drag(page, /^lunch with Ana, 1:00 PM to 2:00 PM/, { y: 40 }, { x: 0.5, y: 0.95 });
  await expect(button(page, /^lunch with Ana, 1:00 PM to 2:45 PM/)).toBeVisible();

  await button(page, /^lunch with Ana/).click();
  await inSheet(page, 'Edit').click();
  await sheet(page).getByRole('radio', { name: 'Weekly' }).click();
  await inSheet(page, 'Save').click();
  await view(page, 'List').click();
  const each = button(page, 'lunch with Ana, 1:00 – 2:45 PM');
  // Repeated weekly, the event stands four times in the list. The counts below all follow from
  // this number.
  await expect(each).toHaveCount(4);

  await each.nth(1).click();
  await inSheet(page, 'Edit').click();
  await sheet(page).getByPlaceholder('Title').fill('lunch with Ana and Mo');
  await inSheet(page, 'Save').click();
  await button(page, 'This event. Change only this one').click();
  await expect(button(page, /^lunch with Ana and Mo/)).toHaveCount(1);
  // One of the four now has another name, so three still match.
  await expect(each).toHaveCount(3);

  // The renamed one no longer matches, so the second match is the third event of the series.
  // Deleting it and those that follow takes away the third and fourth: of three matches one is
  // left, and the renamed event before them stays.
  await each.nth(1).click();
  await inSheet(page, 'Delete').click();
  await button(page, 'This and following events').click();
  await expect(each).toHaveCount(1);
  await expect(button(page, /^lunch with Ana and Mo/)).toHaveCount(1);
});

test('keys move an event and make it longer, too', async ({ page }) => {
  await openCalendar(page);
  // Focuses a part and presses a key, without any pointer, so a part that only listens to touch or
  // mouse would fail here.
  const press = async (part: Locator, key = 'Enter') => {
    await part.focus();
    await page.keyboard.press(key);
  };
  await press(button(page, /^Lunch with Ana, 1:00 PM to 2:00 PM/));
  await press(inSheet(page, 'Edit'));
  await press(inSheet(page, 'Later start time'));
  // A later start moves 1:00 to 1:15, and an hour and a half from there ends at 2:45. Radios are
  // chosen with Space, as Enter doesn't choose them.
  await press(sheet(page).getByRole('radio', { name: '1.5 h', exact: true }), 'Space');
  await press(inSheet(page, 'Save'));
  await expect(button(page, /^Lunch with Ana, 1:15 PM to 2:45 PM/)).toBeVisible();
});

test('a page enlarged three times keeps room for the days', async ({ page }) => {
  // What is left of a window of about 1280 by 900 when everything in it is three times as large.
  await page.setViewportSize({ width: 427, height: 300 });
  await signIn(page);
  await page.goto('/calendar');
  const days = page.getByTestId('time-grid');
  await days.hover();
  await page.mouse.wheel(0, 400);
  await expect(days).toBeInViewport({ ratio: 0.7 });
  expect((await days.boundingBox())?.height).toBeGreaterThan(200);
});

test.describe('where weekdays are hardly shortened', () => {
  test.use({ locale: 'sw' });

  test('none is cut off', async ({ page }) => {
    await openCalendar(page);
    // The Swahili names of all seven weekdays begin in one of these three ways, such as Jumatatu,
    // Alhamisi and Ijumaa. The counts below make sure that none is missed.
    const heads = button(page, /^Juma|^Al|^Ij/);
    for (const [name, count] of [['Week', 7] as const, ['3 days', 3] as const]) {
      await view(page, name).click();
      await expect(heads).toHaveCount(count);
      const texts = heads.locator('[dir]');
      const cut = await texts.evaluateAll(
        (all) => all.filter((one) => one.scrollWidth > one.clientWidth).length,
      );
      expect(cut).toBe(0);
    }
  });
});

test('a slow press on an event opens it, also where the finger slips or holds its end', async ({ page }) => {
  await openCalendar(page);
  const lunch = /^Lunch with Ana, 1:00 PM to 2:00 PM/;
  // How many pixels the finger slips, and how far down the event it presses. At 0.95 it holds the
  // end that would make the event longer.
  for (const [slip, part] of [
    [0, 0.3],
    [7, 0.3],
    [7, 0.95],
  ] as const) {
    await drag(page, lunch, { y: slip }, { x: 0.5, y: part });
    await expect(inSheet(page, 'Ask Ruvo')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  }
  // The old hours are still in the name, so none of the three presses moved or lengthened the
  // event.
  await expect(button(page, lunch)).toBeVisible();
});

test('a switch between light and dark leaves the hours where they were', async ({ page }) => {
  await openCalendar(page);
  const lunch = button(page, /^Lunch with Ana/);
  const top = async () => Math.round((await lunch.boundingBox())?.y ?? 0);
  const before = await top();
  // The calendar stays beneath what is opened over it.
  await button(page, 'Automations').click();
  await expect(lunch).toBeHidden();
  const ink = () =>
    page.getByRole('heading', { level: 1 }).evaluate((title) => getComputedStyle(title).color);
  const light = await ink();
  await page.emulateMedia({ colorScheme: 'dark' });
  // Waits until the new colours are really there. Going back earlier could compare the position
  // before the switch had any effect.
  await expect.poll(ink).not.toBe(light);
  await page.goBack();
  await expect.poll(top).toBe(before);
});

test('a finger that scrolls moves nothing, a day’s head opens it, and an empty day invites', async ({
  page,
  control,
}) => {
  await openCalendar(page);
  const lunch = button(page, /^Lunch with Ana, 1:00 PM to 2:00 PM/);
  // On the event, and beside it, where a tap would add one.
  for (const [x, restMs] of [
    [0.5, 0],
    [0.5, 300],
    [-0.5, 0],
  ] as const) {
    // Every round scrolls the hours by about 100 pixels, which may push the event out of view
    // before the next finger is put on it.
    await lunch.scrollIntoViewIfNeeded();
    const before = await lunch.boundingBox();
    // Rests of 0 and 300 ms are shorter than the 450 that drag uses, so the finger scrolls. An x
    // of -0.5 lies half the event's width to the left of it, on the empty hours.
    await swipe(page, lunch, { y: 100 }, { x, y: 0.5 }, restMs);
    await expect.poll(async () => (await lunch.boundingBox())?.y).toBeGreaterThan((before?.y ?? 0) + 50);
  }
  await expect(sheet(page)).toHaveCount(0);

  await page
    .getByRole('button', { name: /^\w{3} ?\d+$/ })
    .nth(1)
    .click();
  await expect(view(page, 'Day')).toBeChecked();
  await expect(lunch).toBeVisible();

  await view(page, 'Month').click();
  await page
    .getByRole('button', { name: /, 0 events$/ })
    .last()
    .click();
  const invitation = page.getByText('Tap a time to add an event');
  await expect(invitation).toBeVisible();
  // What is loaded anew hides nothing meanwhile.
  const asked = page.waitForRequest(/calendar\/events\?/);
  // The wait for the request was begun before this, since a request that comes right after the
  // event would otherwise be missed.
  await control.pushEvent('calendar.changed', {});
  await asked;
  // Asks once, at this moment. An expectation that tries again would also pass if the invitation
  // vanished and came back.
  expect(await invitation.isVisible()).toBe(true);
  // Forced, so that Playwright doesn't insist on the text itself receiving the tap, which may go
  // to the hours around it.
  await invitation.tap({ force: true });
  await expect(sheet(page).getByPlaceholder('Title')).toBeFocused();
  await expect(sheet(page).getByText(/^9:\d\d – .* AM$/)).toBeVisible();
});

test('on a small phone a finger folds the line away that adds events, and the hours keep still', async ({
  page,
}) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await openCalendar(page);
  const [line, days] = [page.getByLabel('Quick add an event or todo'), page.getByTestId('time-grid')];
  const lunch = button(page, /^Lunch with Ana, 1:00 PM to 2:00 PM/);
  await lunch.scrollIntoViewIfNeeded();
  const top = async (part: Locator) => (await part.boundingBox())?.y ?? 0;
  // Both places are noted before the finger moves: that of the grid tells whether the line is
  // folded away, that of the event how far the hours went.
  const [before, hour] = [await top(days), await top(lunch)];
  // After 100 pixels upwards the event should stand 100 higher, give or take 25. If folding the
  // line moved the hours as well, its height would be added to that.
  await swipe(page, lunch, { y: -100 });
  await expect.poll(() => top(days)).toBeLessThan(before - 40);
  // They follow the finger, and nothing else.
  expect(Math.abs(hour - 100 - (await top(lunch)))).toBeLessThan(25);

  await swipe(page, lunch, { y: 60 });
  await expect.poll(() => top(days)).toBe(before);
  await swipe(page, lunch, { y: -60 });
  await expect.poll(() => top(days)).toBeLessThan(before - 40);
  // Whoever reaches the line by keyboard must see it, so focus alone has to unfold it.
  await line.focus();
  await expect.poll(() => top(days)).toBe(before);
});

test('what is added is seen, on whichever day it is', async ({ page }) => {
  await openCalendar(page);
  await page.getByLabel('Quick add an event or todo').fill('Late show at 11pm');
  await page.keyboard.press('Enter');
  const day = inSheet(page, 'Later day');
  for (const _ of Array(5)) await day.click();
  await inSheet(page, 'Add event').click();
  // Nobody turned the calendar to that day, so it must have gone there by itself. That today's
  // view doesn't hold the event is shown below, where it is gone after the way back.
  await expect(button(page, /^Late show, 11:00 PM/)).toBeInViewport();
  await button(page, 'Go to today').click();
  await expect(page.getByRole('button', { description: 'Today' })).toBeVisible();
  await expect(button(page, /^Late show/)).toHaveCount(0);
  await page.getByLabel('Quick add an event or todo').fill('Buy milk tomorrow');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Added for tomorrow')).toBeVisible();
});

test('whoever presses twice to add an event begins no other one', async ({ page }) => {
  await openCalendar(page);
  // The page is loaded again after this, so that the app runs on the controlled clock from its
  // start.
  await page.clock.install();
  await page.reload();
  await button(page, 'New event').click();
  await sheet(page).getByPlaceholder('Title').fill('Tennis');
  const add = inSheet(page, 'Add event');
  await lookAt(add);
  // The place is noted beforehand, because the button is gone by the time of the second press,
  // which has to land on the same spot.
  const { x, y } = (await add.boundingBox()) ?? { x: 0, y: 0 };
  // However slow the machine is, the second press comes at once.
  await page.clock.pauseAt(Date.now() + 60_000);
  await page.mouse.click(x + 10, y + 10);
  // Time moves on in steps of 20 ms until the sheet has gone, so the second press falls into the
  // first moment in which it could hit what lies beneath.
  while (await sheet(page).isVisible()) await page.clock.runFor(20);
  await page.mouse.click(x + 10, y + 10);
  await page.clock.resume();
  await expect(button(page, /^Tennis/)).toHaveCount(1);
  // Gives a sheet that opens late the time to show up. Without it, the check for none could pass
  // too early.
  await page.waitForTimeout(500);
  await expect(sheet(page)).toHaveCount(0);
});

test('in another time zone, a day that was turned to stays, with its events at that zone’s hours', async ({
  page,
}) => {
  // The zone is changed through the browser's own protocol, so that it can change while the page
  // stays open. The option of a context is fixed when that is made.
  const phone = await page.context().newCDPSession(page);
  const travel = (timezoneId: string) => phone.send('Emulation.setTimezoneOverride', { timezoneId });
  await travel('Europe/Berlin');
  await openCalendar(page);
  await page.getByLabel('Quick add an event or todo').fill('Late show at 11pm');
  await page.keyboard.press('Enter');
  const later = inSheet(page, 'Later day');
  for (const _ of Array(5)) await later.click();
  await inSheet(page, 'Add event').click();
  await view(page, 'Day').click();
  const title = page.getByRole('heading', { level: 1 });
  const day = await title.textContent();
  await travel('Europe/London');
  // London is one hour behind Berlin, so 11 PM there is 10 PM here, still on the same day. The
  // title must therefore stay as it was.
  await expect(button(page, /^Late show, 10:00 PM/)).toBeVisible();
  await expect(title).toHaveText(day ?? '');
});

test('what was written comes back when it is refused, and when the app has ended', async ({
  page,
  control,
}) => {
  await openCalendar(page);
  await button(page, 'New event').click();
  const title = sheet(page).getByPlaceholder('Title');
  await title.fill('Dress rehearsal');
  // Set before the press, so that the first attempt to save is the one that is refused.
  await control.fault({ on: 'POST /v1/calendar/events', kind: 'answer', status: 400 });
  await inSheet(page, 'Add event').click();
  await expect(title).toHaveValue('Dress rehearsal');
  await expect(inSheet(page, 'Add event')).toBeEnabled();
  await sheet(page).getByLabel('Notes').fill('Bring the masks');
  // Reloading comes only after this check, since it ends the app and with it whatever is held in
  // memory alone.
  await isKept(page, 'Bring the masks');
  await page.reload();
  await expect(sheet(page).getByText("This wasn't saved yet.")).toBeVisible();
  await expect(title).toHaveValue('Dress rehearsal');
  await expect(sheet(page).getByLabel('Notes')).toHaveValue('Bring the masks');
  await inSheet(page, 'Add event').click();
  await view(page, 'List').click();
  // Exactly one: the refused attempt left no event behind, and the second one added it once.
  await expect(button(page, /^Dress rehearsal/)).toHaveCount(1);
  await page.reload();
  await view(page, 'List').click();
  await expect(button(page, /^Dress rehearsal/)).toHaveCount(1);
  // After saving, another start must not bring the draft back.
  await expect(sheet(page)).toHaveCount(0);
});

test('calendars are hidden and chosen for new events, also when the server refuses once', async ({
  page,
  control,
}) => {
  await openCalendar(page);
  await page.goto('/calendar-settings');
  const work = page.getByRole('switch', { name: 'Work', exact: true });
  await control.fault({ on: 'PATCH /v1/calendar/calendars', kind: 'answer', status: 400 });
  await button(page, 'Make default: Work').click();
  // The button is offered for calendars that are not the default. After the refusal it is there
  // for Work and not for Robin, so Robin is still the default; after the second press it is the
  // other way round.
  await expect(button(page, 'Make default: Work')).toBeVisible();
  await expect(button(page, 'Make default: Robin')).toHaveCount(0);
  await button(page, 'Make default: Work').click();
  await expect(button(page, 'Make default: Robin')).toBeVisible();
  await work.click();
  await expect(work).not.toBeChecked();
  await button(page, 'Later Work starts').click();
  await expect(page.getByText('9:30 AM')).toBeVisible();
  // What is still shown after this came from what was saved, not from the state of the open page.
  await page.reload();
  await expect(page.getByText('9:30 AM')).toBeVisible();
  await expect(work).not.toBeChecked();
  await page.goto('/calendar');
  await view(page, 'List').click();
  // Waiting for this event first proves that the list has loaded. In an empty list, the missing
  // Stand-up would say nothing.
  await expect(button(page, /^Lunch with Ana/)).toBeVisible();
  await expect(button(page, /^Stand-up/)).toHaveCount(0);
});

test('a list says that the days are free only when that is known', async ({ page, control }) => {
  const none = { status: 200, body: { events: [] } };
  // No events at any time, and often enough for all the reloads below, so the heading depends on
  // the status alone.
  await control.fault({ kind: 'answer', on: 'GET /v1/calendar/events', times: 99, ...none });
  // The function below reads both whenever the status is asked for, so a new value shows after the
  // next reload.
  let [status, visible] = ['syncing', true];
  type Known = Record<'accounts' | 'calendars', object[]>;
  await changeAnswer(page, '**/v1/calendar/status', ({ accounts, calendars, ...known }: Known) => ({
    ...known,
    accounts: accounts.map((account) => ({ ...account, status })),
    calendars: calendars.map((calendar) => ({ ...calendar, visible })),
  }));
  const says = async (title: string) => {
    await view(page, 'List').click();
    await expect(page.getByRole('heading', { name: title })).toBeVisible();
  };
  await openCalendar(page);
  // An empty answer during syncing isn't yet proof of free days, so the list must not claim them.
  await says('Checking your calendars');
  status = 'ok';
  await page.reload();
  await says('Nothing scheduled');
  visible = false;
  await page.reload();
  // The accounts are in order now, but no calendar is visible, so an empty list again says nothing
  // about the days.
  await says('Your calendars are hidden');
  await button(page, 'Calendars').click();
  await expect(page.getByRole('switch', { name: 'Work', exact: true })).not.toBeChecked();
});
