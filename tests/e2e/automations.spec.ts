/*
 * Takes automations through their screens, from template or empty form to saving, running, pausing
 * and deleting, and checks that edits outlast navigation, refusals and changes from a second
 * device. There is no common setup: each test signs in by itself, and those that set a speed do so
 * before that. The locators at the top are looked up anew at each use, so they stay valid when the
 * page moves from the list to a form and back. A fault is set just before the press or load that
 * it should meet.
 */
import type { Page } from '@playwright/test';
import { expect, signIn, test } from './app';
import { lookAt, pressTwice } from './look-at';

/**
 * Strings match anywhere in a name. Rows are found by patterns tied to the start, as their names
 * go on with schedule and state.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const radio = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });
const nameField = (page: Page) => page.getByRole('textbox', { name: 'Name', exact: true });
/**
 * Exact, because 'Save' would also match 'Save and run' in the question about unsaved changes.
 */
const save = (page: Page) => page.getByRole('button', { name: 'Save', exact: true });

test('an automation is made from a template, run, and paused', async ({ page, control }) => {
  await control.speed(20);
  await signIn(page);
  await page.goto('/automations');
  await button(page, 'Weekly review Friday 5pm').click();
  await expect(radio(page, 'Weekly')).toBeChecked();
  await radio(page, 'Weekdays').click();
  await button(page, 'Later Time').click();
  // Five times are listed: one, and four more after a dot. One press has moved 5:00 to 5:15, and
  // the dot before PM in the pattern accepts whichever space the date format puts there.
  await expect(page.getByText(/^Next: .*5:15.PM( · .*5:15.PM){4}$/)).toBeVisible();
  // Keeps the save unanswered for half a second, so that the second click of the double click
  // falls into the wait.
  await control.fault({ on: 'POST /v1/automations', kind: 'delay', ms: 500 });
  await save(page).dblclick();
  // What is typed now would begin another one.
  await expect(nameField(page)).not.toBeEditable();
  await expect(page).toHaveURL(/\/automations\/aut_/);
  await expect(page.getByText('Weekdays at 5:15 pm', { exact: true })).toBeVisible();

  await button(page, 'Run now').click();
  await expect(button(page, /Done.*|.*All done/).last()).toBeVisible();
  await lookAt(button(page, 'Pause'));
  // The second press mustn't undo the first: the button that appears in its place is Resume, and
  // it has to be there still.
  await pressTwice(button(page, 'Pause'));
  await expect(button(page, 'Resume')).toBeVisible();
  await button(page, 'Back').click();
  await expect(button(page, /^Morning news/)).toBeVisible();
  // The row above was waited for first, so this zero means that the automation is filtered out and
  // not that the list is still loading.
  await expect(button(page, /^Weekly review. Weekdays/)).toHaveCount(0);
  await button(page, 'Paused').click();
  // Exactly one, which also shows that the double click on Save made no second automation.
  await expect(button(page, /^Weekly review. Weekdays/)).toHaveCount(1);
});

test('only what was edited is saved, and it waits for its writer', async ({
  page,
  browser,
  baseURL,
  control,
}) => {
  await signIn(page);
  await page.goto('/automations');
  await button(page, /^Morning news/).click();
  await nameField(page).fill('Evening news');

  const other = await browser.newPage({ baseURL });
  await signIn(other);
  await other.goto(page.url());
  await other.getByPlaceholder('What should Ruvo do each time?').fill('Sum up the news about books.');
  await save(other).click();
  await expect(other.getByTestId('toast').getByText('Saved')).toBeVisible();
  await other.close();

  // Leaves with the new name unsaved and comes back, so the draft has to outlast a full page load.
  await page.goto('/inbox');
  await page.goBack();
  await expect(nameField(page)).toHaveValue('Evening news');
  const refusal = { error: { code: 'busy', message: 'Try that again later.' } };
  // The refusal's own message is to appear, and the draft has to stay for the next press.
  await control.fault({ on: 'PATCH /v1/automations', kind: 'answer', status: 409, body: refusal });
  await save(page).click();
  await expect(page.getByText('Try that again later.')).toBeVisible();
  await expect(nameField(page)).toHaveValue('Evening news');
  await save(page).click();
  await expect(page.getByTestId('toast').getByText('Saved')).toBeVisible();

  await page.goto('/automations');
  // The row carries the name from this page and the task from the other one. Had the save sent the
  // whole form, the old task would have replaced the new one.
  await expect(button(page, /^Evening news/)).toContainText('Sum up the news about books.');
});

test('what didn’t load is asked for again, and a run counts as begun although its answer is lost', async ({
  page,
  control,
}) => {
  // Fails up to 50 times, so that further attempts by the page fail as well until the faults are
  // cleared.
  await control.fault({ on: 'GET /v1/automations', kind: 'answer', status: 500, times: 50 });
  await signIn(page);
  await page.goto('/automations');
  await expect(page.getByText("Your automations couldn't be loaded")).toBeVisible();
  await control.clearFaults();
  await button(page, 'Try again').click();
  await button(page, /^Morning news/).click();

  await control.fault({ on: 'POST /v1/automations', kind: 'cut', after: 0, how: 'torn' });
  await button(page, 'Run now').click();
  await expect(page.getByTestId('toast').getByText('Running now')).toBeVisible();
  await control.fault({ on: '/cancel ', kind: 'cut', after: 0, how: 'torn' });
  await page.getByRole('button', { name: 'Stop', exact: true }).click();
  await expect(page.getByText('Stopped', { exact: true })).toBeVisible();
});

test('what was written for an automation that another device deletes begins a new one', async ({
  page,
  browser,
  baseURL,
}) => {
  await signIn(page);
  await page.goto('/automations');
  await button(page, /^Morning news/).click();
  const task = page.getByPlaceholder('What should Ruvo do each time?');
  await task.fill('Sum up the news about tigers.');

  const other = await browser.newPage({ baseURL });
  await signIn(other);
  await other.goto(page.url());
  await button(other, 'Delete').click();
  // Looked up inside the dialog, because the button that opened it has the same name.
  await other.getByRole('dialog').getByRole('button', { name: 'Delete', exact: true }).click();
  // Nothing was pressed on this page: it learns of the deletion and moves to the new form by
  // itself.
  await expect(page).toHaveURL(/\/automations\/new$/);
  await expect(task).toHaveValue('Sum up the news about tigers.');
  await save(page).click();
  await expect(page).toHaveURL(/\/automations\/aut_/);
  await other.close();
});

test('a half-filled one says what is missing, and asks before it is dropped', async ({ page }) => {
  await signIn(page);
  await page.goto('/automations/new');
  await nameField(page).fill('Water the plants');
  await expect(save(page)).toBeDisabled();
  // It takes presses, but does nothing else with them.
  await save(page).click({ force: true });
  await expect(page.getByTestId('toast').getByText('Say first what should happen.')).toBeVisible();

  // The locator serves both openings of the question, since it is resolved only when used.
  const question = page.getByRole('dialog', { name: 'Discard your changes?' });
  await button(page, 'Back').click();
  await question.getByRole('button', { name: 'Keep editing' }).click();
  await expect(nameField(page)).toHaveValue('Water the plants');
  await button(page, 'Back').click();
  await question.getByRole('button', { name: 'Discard' }).click();
  await expect(page).toHaveURL(/\/automations$/);
  // A fresh load of the form proves that the discarded draft wasn't merely hidden.
  await page.goto('/automations/new');
  await expect(nameField(page)).toHaveValue('');
});

test('one that has finished runs again when it gets another time', async ({ page, control }) => {
  await control.speed(20);
  await signIn(page);
  await page.goto('/automations/new?template=reminder');
  await page.getByPlaceholder('Reminder text').fill('Water the plants');
  await radio(page, 'Tomorrow').click();
  await save(page).click();
  await button(page, 'Run now').click();
  await expect(page.getByText('Finished', { exact: true })).toBeVisible();
  // The single run has used up the reminder's time, so only a later one gives it a next run again.
  await button(page, 'Later Time').click();
  await save(page).click();
  await expect(button(page, /^Reminder. .*Next/)).toBeVisible();
});

test('what runs now is what is on the screen, and once', async ({ page, control }) => {
  const runs: string[] = [];
  // Counts requests as they go out, so a start that should wait for the question shows even if it
  // is never answered.
  page.on('request', (request) => {
    if (/\/run$/.test(request.url())) runs.push(request.url());
  });
  await control.speed(20);
  await signIn(page);
  await page.goto('/automations');
  await button(page, /^Morning news/).click();
  const task = page.getByPlaceholder('What should Ruvo do each time?');
  await task.fill('Send it to Ana only, as a test.');
  await button(page, 'Run now').click();
  const question = page.getByRole('dialog', { name: 'Save your changes first?' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  // The dialog has to be gone before the list is checked, so that the effect of Cancel is over.
  await expect(question).toHaveCount(0);
  expect(runs).toEqual([]);

  await button(page, 'Run now').click();
  await question.getByRole('button', { name: 'Save and run' }).click();
  await expect(page.getByTestId('toast').getByText('Running now')).toBeVisible();
  // Pressed by its text while a run has just begun. The count at the end has to stay at one.
  await page.getByText('Run now', { exact: true }).click();
  await page.reload();
  await expect(task).toHaveValue('Send it to Ana only, as a test.');
  expect(runs).toHaveLength(1);
});

test('a row that was paused stays under the finger, and says while nobody knows of it', async ({
  page,
  context,
}) => {
  await signIn(page);
  await page.goto('/automations');
  const row = button(page, /^Morning news/);
  const active = page.getByRole('switch', { name: 'Active' }).first();
  // Measured before the switch is used: equal boxes afterwards mean that the row has neither moved
  // nor changed its size.
  const place = await row.boundingBox();
  await active.click();
  await expect(active).not.toBeChecked();
  expect(await row.boundingBox()).toEqual(place);

  await row.click();
  await lookAt(button(page, 'Resume'));
  // The connection goes only after the screen has loaded, so that just the change itself has to
  // wait.
  await context.setOffline(true);
  await button(page, 'Resume').click();
  // The button already offers Pause, so the change shows at once, while its name says that it
  // hasn't been sent.
  await expect(button(page, /^Pause. Waiting for signal/)).toBeVisible();
  await button(page, 'Back').click();
  await expect(row).toContainText('Waiting for signal');
  await row.click();
  await button(page, 'Delete').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page.getByTestId('toast')).toContainText('It may still run until then.');
});
