/*
 * Puts questions to the user in a chat, through the text of the message that is sent, and checks
 * both what the screen shows and which answers leave the page. Each test starts signed in at
 * '/session/new', and some move on to the home screen or another chat from there. Where the number
 * of answers matters, a test starts collecting them before it sends its message and compares the
 * list at the end. Faults are set through control shortly before the step that they are meant for,
 * so that earlier requests don't use them up.
 */
import type { Page } from '@playwright/test';
import { answer, expect, goToChats, send, signIn, test } from './app';
import { lookAt, pressTwice } from './look-at';

/**
 * A string matches any part of the accessible name, so 'Allow once' also finds a button whose name
 * goes on with what would be deleted.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name });

/** The answers that the app has sent. */
function answersOf(page: Page) {
  const answers: string[] = [];
  // The listener goes on filling the returned array, so callers hold on to it and read it late. A
  // request counts when it is sent, whatever becomes of it, so a repeated answer shows as a second
  // entry.
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith('/approval')) {
      answers.push(request.postDataJSON().choice);
    }
  });
  return answers;
}

test.beforeEach(async ({ page, control }) => {
  await control.speed(20);
  await signIn(page);
  await page.goto('/session/new');
});

test('what was asked is done once it is allowed, and a press that came too soon allows nothing', async ({
  page,
}) => {
  const answers = answersOf(page);
  // Presses it in every frame, from the first one on.
  const hurry = page.evaluate(async () => {
    // The promise hands its resolve function to requestAnimationFrame as the callback, so it
    // settles with the next frame.
    const frame = () => new Promise(requestAnimationFrame);
    const find = () => document.querySelector<HTMLElement>('[role=button][aria-label^="Allow once"]');
    while (!find()) await frame();
    // One click per frame for 400 ms after the first sight. The button is looked up anew each
    // time, as it may be replaced or gone between two frames.
    for (const end = performance.now() + 400; performance.now() < end; await frame()) find()?.click();
  });
  await send(page, 'Ask me first');
  await hurry;
  expect(answers).toEqual([]);

  await expect(button(page, 'Allow once')).toHaveAccessibleName(/Delete \/opt\/data\/workspaces\/site/);
  await answer(page, 'Allow once');
  await expect(page.getByText('both folders are gone')).toBeVisible();
  expect(answers).toEqual(['once']);
});

test('who presses twice to close the menu allows nothing that lay below it', async ({ page }) => {
  const answers = answersOf(page);
  await send(page, 'Ask me first');
  await lookAt(button(page, 'Allow once'));
  // The handle stays with this very element, so that events can still be sent to it while the menu
  // is open or closing.
  const allow = await button(page, 'Allow once').elementHandle();
  await button(page, 'Menu').click();
  await page.waitForTimeout(600);
  await button(page, 'Close menu').click({ position: { x: 380, y: 300 } });
  // Stands for the second press, which reaches what lay below. With detail 1 it looks like a
  // single click, so the click count doesn't give it away.
  await allow?.evaluate((below) => {
    for (const type of ['mousedown', 'mouseup', 'click'])
      below.dispatchEvent(new MouseEvent(type, { bubbles: true, cancelable: true, detail: 1 }));
  });
  // They know what they have pressed.
  await expect(page.getByTestId('toast')).toHaveText('');
  // Gives a late request time to show up before the list is expected to be empty.
  await page.waitForTimeout(500);
  expect(answers).toEqual([]);
});

test('who answers on the home screen with two presses opens nothing that has moved up there', async ({
  page,
}) => {
  await page.goto('/');
  await button(page, 'Ask Ruvo anything').click();
  await send(page, 'Ask me first');
  await lookAt(button(page, 'Allow once'));
  await pressTwice(button(page, 'Allow once'));
  await expect(page.getByText('both folders are gone').first()).toBeVisible();
  // Still home: the address of an opened chat would end in its id, not in a slash.
  await expect(page).toHaveURL(/\/$/);
});

test('what is denied is left alone', async ({ page }) => {
  await send(page, 'Ask me first');
  await answer(page, 'Deny');
  await expect(page.getByText('I left them alone')).toBeVisible();
});

test('who denies by keyboard goes on from there when the next step begins', async ({ page, control }) => {
  await send(page, 'Play the long task');
  await expect(button(page, 'Deny')).toBeVisible();
  // Else the next step may begin before the answer has been seen beside its own.
  await control.speed(1);
  await button(page, 'Deny').press('Enter');
  // The same locator now finds the Deny of the next question. Its name proves that the step has
  // changed before the focus is checked.
  await expect(button(page, 'Deny')).toHaveAccessibleName(/Send Maria a message/);
  await expect(page.locator('*:focus')).toContainText('Sending a message to Maria');
});

test('a no that gets lost is sent again by itself', async ({ page, control }) => {
  const answers = answersOf(page);
  await send(page, 'Ask me first');
  // Set after the message has gone out, so that the 500 meets the answer. The second 'deny' below
  // then comes without another press.
  await control.fault({ kind: 'answer', on: 'POST /u/v1/runs', status: 500 });
  await answer(page, 'Deny');
  await expect(page.getByText('I left them alone')).toBeVisible();
  expect(answers).toEqual(['deny', 'deny']);
});

test('who closes the app before the reply has come finds what they allowed', async ({ page, control }) => {
  const answers = answersOf(page);
  await send(page, 'Ask me first');
  // With isDone the answer takes effect although the page is told 504, which is why the reload can
  // find it allowed.
  await control.fault({ kind: 'answer', on: 'POST /u/v1/runs', status: 504, isDone: true });
  await control.fault({ kind: 'silence', on: '/state' });
  // The wait begins before the press, or a quick 504 could pass unnoticed.
  const lost = page.waitForResponse((response) => response.status() === 504);
  await answer(page, 'Allow once');
  await lost;
  await control.clearFaults();
  await page.reload();
  await expect(page.getByText('Allowed once')).toBeVisible();
  await expect(button(page, 'Allow once')).toHaveCount(0);
  expect(answers).toEqual(['once']);
});

test('an answer given on another device settles the question here', async ({ page, control }) => {
  await send(page, 'Ask me first');
  await button(page, 'Allow once').waitFor();
  // The question is on the screen by now, so the last part of the address is the id of the chat:
  // '/session/abc' gives 'abc'.
  await control.answer(page.url().split('/').pop() ?? '', 'deny');
  await expect(page.getByText('I left them alone')).toBeVisible();
  await expect(button(page, 'Allow once')).toHaveCount(0);
});

test('another device shows what was allowed', async ({ page, browser, baseURL }) => {
  await send(page, 'Ask me first');
  await answer(page, 'Allow once');
  await expect(page.getByText('both folders are gone')).toBeVisible();
  // A page opened from the browser has a context of its own, with separate cookies and storage,
  // and so counts as another device.
  const other = await browser.newPage({ baseURL });
  await signIn(other);
  await other.goto(new URL(page.url()).pathname);
  await expect(other.getByText('both folders are gone')).toBeVisible();
  await expect(other.getByText('Allowed once')).toBeVisible();
  await other.close();
});

test('nobody can hold to allow in a browser, and it says why', async ({ page }) => {
  const answers = answersOf(page);
  await send(page, 'Delete the old photos');
  await expect(page.getByText("a browser can't check that it's you")).toBeVisible();
  const hold = button(page, 'Hold to allow');
  await expect(hold).toBeDisabled();
  // The pattern is tied to the start of the name, so 'Hold to allow' doesn't match it.
  await expect(page.getByRole('button', { name: /^(Allow|Always)/ })).toHaveCount(0);
  await page.waitForTimeout(600);
  // A disabled button would keep an ordinary hover waiting, so force skips that check.
  await hold.hover({ force: true });
  await page.mouse.down();
  await page.waitForTimeout(1300);
  await page.mouse.up();
  expect(answers).toEqual([]);
  await answer(page, 'Deny');
  await expect(page.getByText('the old photos stay')).toBeVisible();
});

test('a countdown pauses while somebody looks at the question, and ends when they ask for it', async ({
  page,
  control,
}) => {
  await send(page, 'Go on without me');
  const countdown = page.getByRole('timer');
  await expect(countdown).toHaveText("Paused while you're here · allows once in 20 s if you leave");
  await expect(page.locator('[aria-live]', { hasText: 'allows once in 20 s' })).toHaveCount(1);
  // A running countdown would have fallen below 20 within these 2.5 seconds.
  await page.waitForTimeout(2500);
  await expect(countdown).toContainText('in 20 s');

  await control.fault({ kind: 'answer', on: 'PUT /u/ostrel-cloud/sessions', status: 500 });
  await button(page, 'Wait for me').click();
  await expect(page.getByText("Couldn't do that. Try again.")).toBeVisible();
  await button(page, 'Wait for me').click();
  await expect(countdown).toHaveCount(0);
  await answer(page, 'Always allow this');
  await expect(page.getByText('The report is built')).toBeVisible();
});

test('a no that gets stuck on its way doesn’t become a yes', async ({ page }) => {
  await send(page, 'Go on without me');
  // A handler that does nothing leaves the request open: it neither fails nor gets an answer.
  await page.route('**/approval', () => {});
  await answer(page, 'Deny');
  // Each round waits up to 5 seconds for a further request, so three rounds show that the page
  // keeps sending them while the no is stuck.
  for (let time = 0; time < 3; time++) await page.waitForRequest(/answer-timer$/, { timeout: 5000 });
});

test('a countdown pauses on the home screen, too', async ({ page }) => {
  await page.goto('/');
  // Without exact, the name would also match 'Ask Ruvo anything'.
  await page.getByRole('button', { name: 'Ruvo', exact: true }).click();
  await send(page, 'Go on without me');
  await expect(page.getByRole('timer')).toContainText("Paused while you're here");
});

test('who hears of a question elsewhere hears when it will be allowed', async ({ page, control }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Ruvo', exact: true }).click();
  await send(page, 'Hello');
  await page.getByRole('link', { name: 'Open chat' }).click();
  await expect(page.getByRole('heading', { name: 'Hello' })).toBeVisible();
  // Read while the chat is open, since going back leaves its address.
  const sessionId = new URL(page.url()).pathname.split('/').at(-1) ?? '';
  await page.goBack();
  await goToChats(page);
  await control.startRun(sessionId, 'Go on without me');
  const spoken = page.locator('[aria-live]', { hasText: /^Ruvo needs your OK.* Allows once in \d+ s$/ });
  await expect(spoken).toHaveCount(1);
});

test('a countdown pauses as well while somebody reads back in the chat', async ({ page, control }) => {
  const { sessionId } = await control.longChat(40);
  await control.startRun(sessionId, 'Go on without me');
  await page.goto(`/session/${sessionId}`);
  await expect(page.getByRole('timer')).toBeInViewport();
  await page.mouse.move(200, 300);
  // Scrolls and looks again until the old question is in view. The short timeout makes a miss lead
  // to another turn of the wheel instead of a long wait.
  await expect(async () => {
    await page.mouse.wheel(0, -1000);
    await expect(page.getByText('Question 5', { exact: true })).toBeInViewport({ timeout: 200 });
  }).toPass();
  for (let time = 0; time < 2; time++) await page.waitForRequest(/answer-timer$/, { timeout: 5000 });
});

test('a command can neither hide nor push its beginning out of sight', async ({ page }) => {
  await send(page, 'Fool me');
  // Invisible characters are spelled out and 61 spaces are shrunk to a count. U+202E turns the
  // direction of writing, so '# ~ r- mr ;' would otherwise read as '; rm -r ~ #'.
  const command = page.getByText(/^echo tidy\[U\+200B\] up \[U\+202E\]# ~ r- mr ;\s*\[61 × ␣\] echo done/);
  await expect(command).toBeInViewport();
  await expect(button(page, 'Deny')).toBeInViewport();
});

test('who opens the chat again learns what the step costs', async ({ page }) => {
  await send(page, 'Tell me what it costs');
  await button(page, 'Deny').waitFor();
  await page.reload();
  await expect(page.getByText('This costs 12–18.5 credits · chat total 41 of 50 credits')).toBeVisible();
  await expect(page.getByRole('alert', { name: 'Over budget' })).toBeVisible();
});
