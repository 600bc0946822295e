/*
 * Takes a student through study plans, notes, class codes and the school settings, judging by what
 * the page shows. Faults are set through `control` just before the action that should meet them,
 * since the next matching request takes them. Where an answer has to be caught, the wait for it is
 * created before the click and awaited after it. The plan's count carries over within the first
 * test: it begins with one session done, goes to three, then four, and stays there when a save is
 * refused.
 */
import type { Page } from '@playwright/test';
import { NOTES_ID, PLAN_ID, SET_ID } from '@ruvo/local-service/learning/material';
import { expect, send, signIn, test } from './app';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
/**
 * The pattern is fixed at the start and open at the end, so a label may go on after the title. The
 * title goes into it unescaped: a dot or bracket in it would act as a pattern.
 */
const tick = (page: Page, title: string) =>
  page.getByRole('checkbox', { name: new RegExp(`^Mark ${title}`) });
/**
 * Counts the finished sessions in a request's body. A missing body or one without a finished
 * session gives undefined, not 0, so neither can equal a number that is waited for.
 */
const doneIn = (plan: string | null) => plan?.match(/"done":true/g)?.length;

test('a study set leads to a plan, whose sessions are ticked off and open what they work on', async ({
  page,
  control,
}) => {
  await signIn(page);
  await page.goto(`/learn/set/${SET_ID}?tab=plan`);
  // On the set's own page the box can be seen but not used. The plan has to be opened first.
  await expect(tick(page, 'Learn the words')).toBeDisabled();
  await button(page, 'Open').click();

  // Two quick ones, the first of them slow.
  await control.fault({ on: 'PATCH /v1/edu/plans', kind: 'delay', ms: 800 });
  // One session is done beforehand, so the body with three is that of the second tick. It can only
  // hold three if that tick builds on the first, whose save is still under way.
  const saved = page.waitForResponse((answer) => doneIn(answer.request().postData()) === 3);
  // Several boxes can match here, and Playwright refuses to click when a locator finds more than
  // one. The last in document order is taken.
  await tick(page, 'Learn the words').last().click();
  await tick(page, 'Check yourself').last().click();
  await expect(page.getByText('3 of 5 sessions done')).toBeVisible();
  await button(page, /^Learn the words/).click();
  await expect(page).toHaveURL(/learn\/review/);
  await page.goBack();
  await expect(page.getByText('3 of 5 sessions done')).toBeVisible();
  // The slow saves have to be over before the next fault is set for the same path.
  await saved;

  // Only its answer gets lost.
  await control.fault({ on: 'PATCH /v1/edu/plans', kind: 'cut', after: 0, how: 'torn' });
  const lost = page.waitForEvent('requestfailed');
  await tick(page, 'Talk through').last().click();
  await lost;
  // A fresh load asks the service again. Four of five shows that the tick was saved there, though
  // the page never heard so.
  await page.goto(`/learn/plan/${PLAN_ID}`);
  await expect(page.getByText('4 of 5 sessions done')).toBeVisible();

  await control.fault({ on: 'PATCH /v1/edu/plans', kind: 'answer', status: 409 });
  // The save is refused, so the tick has to be taken back: the count is still four once the dialog
  // is closed.
  await tick(page, 'Take the test').click();
  await expect(page.getByRole('dialog')).toContainText("Couldn't save");
  await button(page, 'OK').click();
  await expect(page.getByText('4 of 5 sessions done')).toBeVisible();

  // Whoever is quick to leave finds it done all the same.
  await page.goto(`/learn/set/${SET_ID}?tab=plan`);
  await button(page, 'Open').click();
  await control.fault({ on: 'PATCH /v1/edu/plans', kind: 'delay', ms: 800 });
  await tick(page, 'Take the test').last().click();
  // Leaves within the 800 ms that the save takes. The set's page must show the tick without having
  // waited for the answer.
  await button(page, 'Back').click();
  await expect(tick(page, 'Take the test').first()).toBeChecked();
});

test('a plan in a chat knows what was changed since, by whomever', async ({ page, control }) => {
  await control.speed(20);
  await signIn(page);
  await page.goto('/session/new');
  await send(page, 'Help me with my physics exam');
  await button(page, 'View plan').click();
  await tick(page, 'Learn the words').click();
  await expect(page.getByText('2 of 5 sessions done')).toBeVisible();
  await button(page, 'Back').click();
  await expect(page.getByText(/^Next: Check yourself/)).toBeVisible();

  // Fetches the real plan and changes its title alone, as if somebody else had edited it. The page
  // hasn't made this change itself, so it can learn of it only by fetching again after the event
  // below.
  await page.route(`**/v1/edu/plans/${PLAN_ID}`, async (route) => {
    const plan = await (await route.fetch()).json();
    await route.fulfill({ json: { ...plan, title: 'An easier plan' } });
  });
  await control.pushEvent('edu', {});
  await expect(page.getByText('An easier plan')).toBeVisible();
});

test('notes are printed alone, and nothing in them runs', { tag: '@whole-browser' }, async ({ page }) => {
  await signIn(page);
  // The exported page carries a handler that would set `ran` on the window around the frame, if it
  // were allowed to run.
  await page.route('**/v1/edu/export/notes/**', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: '<p>Forces</p><img src="" onerror="parent.ran = true">',
    }),
  );
  await page.goto(`/learn/notes/${NOTES_ID}`);
  await expect(page.getByText('[1] p. 4: “A body remains')).toBeVisible();
  await button(page, 'Export PDF').click();
  // Asks for the text to exist, not to be visible. It also makes sure that the frame has loaded
  // before `ran` is looked for.
  await expect(page.frameLocator('iframe').getByText('Forces')).toHaveCount(1);
  expect(await page.evaluate(() => 'ran' in window)).toBe(false);
});

test('a code leads into a class, unless its student has gone elsewhere', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/learn/join');
  const code = page.getByRole('textbox', { name: 'Class code' });
  await expect(code).toBeFocused();
  // Goes to whatever has the focus, so this works only because the field took it by itself.
  await page.keyboard.type('abcd 2345');
  await page.keyboard.press('Enter');
  await expect(page.getByText('No class has this code.')).toBeVisible();
  await page.keyboard.press('Backspace');
  await expect(page.getByText('No class has this code.')).toHaveCount(0);

  await code.fill('k7q2-mxp9');
  await control.fault({ on: 'POST /v1/edu/join', kind: 'delay', ms: 1000 });
  const joined = page.waitForResponse('**/v1/edu/join');
  await page.keyboard.press('Enter');
  // Back is pressed while the join is held up for a second. Its answer then comes to somebody who
  // has left, and must not pull them into the class.
  await button(page, 'Back').click();
  await joined;
  await expect(page.getByRole('heading', { name: /^Good / })).toBeVisible();

  await page.goto('/learn/join');
  // The same code as before, now in capitals and without the dash.
  await code.fill('K7Q2MXP9');
  await button(page, 'Join class').click();
  await expect(page.getByRole('heading', { name: 'Chemistry for everybody' })).toBeVisible();
  await button(page, 'Back').click();
  await expect(page.getByRole('heading', { name: /^Good / })).toBeVisible();
});

test('who looks after a school finds it in the settings', async ({ page, control }) => {
  await control.openSchool();
  await signIn(page);
  await page.goto('/settings/account');
  // The refusal is spent on the first request, so "Try again" gets the real school.
  await control.fault({ on: 'GET /v1/edu/school', kind: 'answer', status: 403 });
  await button(page, /^School. Classes, people/).click();
  await expect(page.getByText('School tools need a school admin account.')).toBeVisible();
  await button(page, 'Try again').click();
  await expect(page.getByRole('heading', { name: 'Harbour House', level: 1 })).toBeVisible();
  await expect(page.getByText('90 h')).toBeVisible();
});
