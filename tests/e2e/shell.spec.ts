/*
 * Drives the app in a real browser and checks what has to hold around its screens: starting
 * without a server, links, screens that fail, the drawer, keyboard focus, signing out, hasty
 * presses and the way back. The tests sign in first or set up a failure before that, then act by
 * role and visible name as a user would. Failures come from `control`, from blocked script files
 * or from elements removed in the page. Their order matters: a failure has to stand before the
 * request it is to hit, and be lifted before the retry that is to succeed.
 */
import type { Page } from '@playwright/test';
import { expect, goToChats, isKept, send, signIn, signInFrom, test } from './app';
import { lookAt, pressCalmly } from './look-at';

/**
 * A locator is looked up anew at each use, so it may be made before the chat is shown. `first()`
 * is needed where several links carry the title, since Playwright refuses to act on more than one
 * match.
 */
const chat = (page: Page, title: string) => page.getByRole('link', { name: title }).first();
const menu = (page: Page) => page.getByRole('button', { name: 'Menu' });
/**
 * The button and the drawer share the name "Menu"; only the role tells them apart.
 */
const drawer = (page: Page) => page.getByRole('dialog', { name: 'Menu' });

test('opened again, the app shows the chats at once, though no server answers', async ({
  page,
  context,
  control,
}) => {
  await signIn(page);
  // The page opened later gets no answers, so what it shows has to be kept before this one closes.
  await isKept(page, 'A weekend in Lisbon');
  await page.close();
  // Set only after the sign-in, which needs answers itself. These patterns name no method, unlike
  // the "GET …" ones in other tests.
  for (const on of [' /v1/', ' /u/']) await control.fault({ kind: 'silence', on, times: 1000 });

  const reopened = await context.newPage();
  await reopened.goto('/');
  // The short limit is the point: a list that waited for requests to give up would come too late.
  await expect(chat(reopened, 'Lecture videos')).toBeVisible({ timeout: 3000 });
  expect(new URL(reopened.url()).pathname).toBe('/');
});

test('chats that couldn’t be loaded are no empty list', async ({ page, control }) => {
  for (const on of ['GET /u/api/sessions', 'GET /v1/sessions']) {
    await control.fault({ kind: 'answer', on, status: 500, times: 1000 });
  }
  await signIn(page);
  await goToChats(page);
  await expect(page.getByText("Your chats couldn't be loaded")).toBeVisible();
  // Has to come before the press, or the retry would get status 500 again.
  await control.clearFaults();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(chat(page, 'A weekend in Lisbon')).toBeVisible();
});

test('what couldn’t be loaded comes by itself with the next connection', async ({ page, control }) => {
  await signIn(page);
  await control.fault({ kind: 'answer', on: 'GET /v1/vault', status: 500, times: 1000 });
  await page.goto('/settings/credentials');
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await control.clearFaults();
  // 1001 is the WebSocket code for "going away". Nobody presses "Try again" here, so the logins
  // can come only from what the app does after the connection is lost.
  await control.closeSockets(1001);
  await expect(page.getByText('Saved site logins')).toBeVisible();
});

test('a link leads to its chat, and another brings a question', async ({ page, control }) => {
  const { sessionId } = await control.longChat(1);
  // The link is opened while signed out, so its target has to survive the sign-in.
  await signInFrom(page, `/app?s=${sessionId}`);
  await expect(page).toHaveURL(`/session/${sessionId}`);
  await page.goto('/');
  await goToChats(page);
  await chat(page, 'A weekend in Lisbon').click();
  await expect(page).toHaveURL(/\/session\//);
  // The last part of the path is the id: "/session/abc" splits into "", "session" and "abc".
  const id = new URL(page.url()).pathname.split('/').at(-1);
  for (const link of [`/app?s=${id}`, `/open?session=${id}`]) {
    await page.goto(link);
    await expect(page.getByRole('heading', { name: 'A weekend in Lisbon' })).toBeVisible();
  }

  // In a query "+" stands for a space and "%3F" for "?", so the field gets "What now?". The text
  // is only filled in, not sent.
  await page.goto('/chat?q=What+now%3F');
  await expect(page.getByRole('textbox', { name: 'Message' })).toHaveValue('What now?');
  await goToChats(page);
  await expect(page).toHaveURL('/sessions');
  await expect(chat(page, 'A weekend in Lisbon')).toBeVisible();

  // What stands in the field already stays there.
  await page.goto('/?ask=And+then%3F');
  await expect(page.getByRole('textbox', { name: 'Message' })).toHaveValue('What now?\nAnd then?');

  // An unknown address gets a page of its own, whereas "/w/none" below ends at the list of chats.
  await page.goto('/nowhere');
  await expect(page.getByRole('heading', { name: "That page isn't here" })).toBeVisible();
  await page.goto('/w/none');
  await expect(page).toHaveURL('/sessions');
});

test('a screen that crashes leaves the rest working, and can be tried again', async ({ page, control }) => {
  // Listening starts before the sign-in, because a response that has already passed can't be
  // waited for.
  const listed = page.waitForResponse(/\/v1\/sessions\?/);
  await signIn(page);
  await goToChats(page);
  const { sessions }: { sessions: { id: string; title: string }[] } = await (await listed).json();

  /** Removes a row behind the app's back, as browser translators do. The app crashes when it removes the row itself. */
  async function crash(title: string) {
    await chat(page, title).evaluate((link) => {
      // Climbs from the link to the element whose parent has at least four children, and takes
      // that for the row. With a link alone in an item, and five items in the list, it stops at
      // the item. A list with fewer than four rows would make it climb too far.
      let row: Element | null = link;
      while (row?.parentElement && row.parentElement.childElementCount < 4) row = row.parentElement;
      row?.remove();
    });
    // The event names the chat by id, so the title is looked up in the list the server sent.
    const sessionId = sessions.find((session) => session.title === title)?.id;
    await control.pushEvent('session.deleted', { sessionId });
    await expect(page.getByRole('alert')).toContainText('Something went wrong on this screen');
  }

  await crash('Lecture videos');
  await menu(page).click();
  await expect(drawer(page).getByRole('link', { name: 'A weekend in Lisbon' })).toBeVisible();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Report' }).click();
  await expect(page.getByText('Thanks. We got the report.')).toBeVisible();
  // Brings the list back, which the second crash needs. That one is left by a reload instead.
  await page.getByRole('button', { name: 'Try again' }).click();

  await crash('Free some space');
  await pressCalmly(page.getByRole('button', { name: 'Reload Ruvo AI' }));
  await expect(chat(page, 'A weekend in Lisbon')).toBeVisible();
});

test('screens that nobody has opened yet come quietly, and open offline', async ({ page, context }) => {
  // The built files have a changing part in their names, as in "/Inbox-a1B2.js". The backslashes
  // are doubled because the pattern is written as a string. Both waits start before the sign-in,
  // as the files come without anybody asking.
  const come = ['ChatScreen', 'Inbox'].map((name) => page.waitForResponse(new RegExp(`/${name}-\\w+\\.js$`)));
  await signIn(page);
  // A response counts as received once its headers are there. Going offline before the body has
  // ended would lose the file.
  for (const response of await Promise.all(come)) await response.finished();
  await context.setOffline(true);
  await menu(page).click();
  await drawer(page).getByRole('link', { name: 'Inbox' }).click();
  await expect(page.getByRole('heading', { name: 'Inbox', level: 1 })).toBeVisible();
  await page.goBack();
  await chat(page, 'Lecture videos').click();
  await expect(page.getByRole('textbox', { name: 'Message' })).toBeVisible();
});

test('a screen that can’t be loaded says so, and comes with another try', async ({ page }) => {
  // Blocked before the sign-in, since the app fetches this file early and would otherwise have it
  // already.
  await page.route(/ChatScreen-\w+\.js$/, (route) => route.abort());
  await signIn(page);
  await goToChats(page);
  await chat(page, 'A weekend in Lisbon').click();
  await expect(page.getByRole('alert')).toContainText("This page couldn't be loaded");
  // The file is still blocked, so this try fails too, and only then is a reload offered.
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('button', { name: 'Reload Ruvo AI' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.unroute(/ChatScreen-\w+\.js$/);
  // The same file is needed for this chat, and it now loads without the page having been reloaded.
  await chat(page, 'Lecture videos').click();
  await expect(page.getByRole('heading', { name: 'Lecture videos' })).toBeVisible();
});

test('without what late parts share nobody can sign in yet, and the next try loads it', async ({ page }) => {
  await page.route(/__common-\w+\.js$/, (route) => route.abort());
  await signInFrom(page, '/');
  await expect(page.getByText('Can’t reach the server')).toBeVisible();
  await page.unroute(/__common-\w+\.js$/);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  // What couldn't be loaded before is tried again every few seconds.
  await expect(page.getByRole('button', { name: 'Ask Ruvo anything' })).toBeVisible({ timeout: 15_000 });
  await expect(page.getByText('Online', { exact: true })).toBeVisible();
});

test('what the first picture doesn’t need comes with another try', async ({ page }) => {
  await signIn(page);
  // Blocked only after the sign-in, which can't be completed without this file. The reload then
  // starts signed in but lacks it.
  await page.route(/__common-\w+\.js$/, (route) => route.abort());
  await page.reload();
  await expect(chat(page, 'Lecture videos')).toBeVisible();
  await page.unroute(/__common-\w+\.js$/);
  // The long limit leaves time for the app's own next try; nothing is pressed to bring it about.
  await menu(page).click({ timeout: 15_000 });
  await expect(drawer(page).getByRole('link', { name: /^Work/ })).toBeVisible({ timeout: 15_000 });
});

test.describe('the drawer', () => {
  /** Moves a thumb across the screen; one that rests before it lifts has no speed left. */
  async function swipe(page: Page, from: number, to: number, rest = 150) {
    await page.mouse.move(from, 300);
    await page.mouse.down();
    // Ten steps give the page a row of moves to follow, as a real drag does, instead of one jump.
    await page.mouse.move(to, 300, { steps: 10 });
    await page.waitForTimeout(rest);
    await page.mouse.up();
  }

  const settled = async (page: Page) => {
    // The drawer is in the page before it has finished sliding, so its left edge is polled until
    // it stands at 0. Without a box the value is undefined, and polling goes on.
    const x = async () => (await page.getByTestId('drawer').boundingBox())?.x;
    await expect.poll(x).toBe(0);
  };

  test.beforeEach(({ page }) => signIn(page));

  test('follows the thumb in and out, and a swipe presses nothing', async ({ page }) => {
    // With no speed left, distance decides: 55 pixels aren't enough to open it, 195 are. On the
    // way out 70 pixels leave it open and 150 close it.
    await swipe(page, 5, 60);
    await expect(drawer(page)).toHaveCount(0);
    await swipe(page, 5, 200);
    await settled(page);

    await swipe(page, 200, 130);
    await settled(page);
    await swipe(page, 250, 100);
    await expect(drawer(page)).toHaveCount(0);
    // The swipes went across links and buttons; an unchanged path shows that none of them led
    // anywhere.
    expect(new URL(page.url()).pathname).toBe('/');

    await menu(page).click();
    await settled(page);
    await page.mouse.click(370, 500);
    await expect(drawer(page)).toHaveCount(0);
  });

  test('has the keyboard for itself until Escape gives it back', async ({ page }) => {
    await menu(page).press('Enter');
    await expect(drawer(page)).toBeFocused();
    for (let presses = 0; presses < 15; presses += 1) {
      await page.keyboard.press('Tab');
      // Focus on the body is allowed, as it is there while Tab passes through the browser's own
      // controls. Only an element outside a dialog counts as an escape.
      const isOutside = await page.evaluate(
        () => document.activeElement !== document.body && !document.activeElement?.closest('[role=dialog]'),
      );
      expect(isOutside).toBe(false);
    }
    // The word isn't in the title that is found, and is typed in capitals: the search goes beyond
    // titles and ignores case. The array below also fixes the number and order of the links.
    await drawer(page).getByPlaceholder('Search chats').fill('ALFAMA');
    await expect(drawer(page).getByRole('link')).toHaveText(['A weekend in Lisbon', /Robin Berg/]);

    await page.keyboard.press('Escape');
    await expect(drawer(page)).toHaveCount(0);
    await expect(menu(page)).toBeFocused();
  });
});

test('the keyboard follows to another tab and into a sheet, and back to where it was', async ({ page }) => {
  await signIn(page);
  await page.getByRole('button', { name: 'Refresh' }).click();

  await page.getByRole('link', { name: 'All chats' }).press('Enter');
  await expect(page.getByRole('heading', { name: 'Chats', exact: true })).toBeFocused();
  const more = page.getByRole('button', { name: 'More options for A name for the boat' });
  await more.press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'Rename' }).press('Enter');
  await expect(page.getByRole('textbox', { name: 'Chat name' })).toBeFocused();
  await page.keyboard.press('Escape');
  // The sheet's "Rename" button is gone by now, so the focus has to return to the button that
  // opened the sheet.
  await expect(more).toBeFocused();

  await page.goBack();
  await expect(page.getByRole('link', { name: 'All chats' })).toBeFocused();
});

test('a drawer that crashes takes nothing with it, and opens again', async ({ page }) => {
  await signIn(page);
  await goToChats(page);
  await chat(page, 'A weekend in Lisbon').click();
  await expect(page).toHaveURL(/\/session\//);
  // Going into the chat and back leaves a step forward in the history. It changes the screen later
  // without a press on anything in the page.
  await page.goBack();
  await menu(page).click();
  // Removed behind the app's back, as browser translators do. It crashes when the app removes it itself.
  await drawer(page).evaluate((layer) => layer.remove());
  await page.goForward();
  await expect(page.getByRole('heading', { name: 'A weekend in Lisbon' })).toBeVisible();
  await page.waitForTimeout(500);

  await page.goBack();
  await menu(page).click();
  await drawer(page).getByRole('link', { name: 'A weekend in Lisbon' }).click();
  await expect(page.getByRole('heading', { name: 'A weekend in Lisbon' })).toBeVisible();
});

test('signing out in one tab ends a pushed screen of the other on sign-in, with nothing left behind', async ({
  page,
  context,
}) => {
  await signIn(page);
  await isKept(page, 'A weekend in Lisbon');
  const other = await context.newPage();
  await other.goto('/sessions');
  // Reached by a press, so that this tab has the list behind it in its history for the step back
  // at the end.
  await chat(other, 'A weekend in Lisbon').click();
  await expect(other).toHaveURL(/\/session\//);

  await page.bringToFront();
  await menu(page).click();
  await drawer(page).getByRole('link', { name: 'Robin Berg' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  // The page and the question both have a button of this name; the dialog's is the one that
  // confirms.
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out' }).click();

  for (const tab of [page, other]) {
    await expect(tab).toHaveURL(/\/sign-in$/);
    await expect(tab.getByText('Lisbon')).toHaveCount(0);
  }
  await other.goBack();
  await expect(other.getByText('Lisbon')).toHaveCount(0);
  // Tabs of one context share this storage, so looking from one of them is enough.
  expect(await page.evaluate(() => Object.values(localStorage).join())).not.toContain('Lisbon');
});

test('whoever presses twice answers no question that has just come under their finger', async ({ page }) => {
  await signIn(page);
  // Installed before the page loads, so that its timers run on this clock from the start.
  await page.clock.install();
  await page.goto('/settings');
  const sure = page.getByRole('dialog').getByRole('button', { name: 'Sign out' });
  const signOut = page.getByRole('button', { name: 'Sign out' });
  await expect(signOut).toBeVisible();
  // However slow the machine is, the second press comes at once.
  await page.clock.pauseAt(Date.now() + 10_000);
  await signOut.click();
  // Page time now moves only by these steps, so the question is found at most 20 ms after it
  // appears.
  while (!(await sure.isVisible())) await page.clock.runFor(20);
  const { x, y } = (await sure.boundingBox()) ?? { x: 0, y: 0 };
  // The presses come at about 0 and 300 ms after the question was seen, and neither may count.
  // They go to bare coordinates, as a finger does, without a locator's checks.
  for (let times = 0; times < 2; times++) {
    await page.mouse.click(x + 10, y + 10);
    await page.clock.runFor(300);
  }
  // This is real time, in which the page's clock stands still. A sign-out wrongly begun would have
  // time to show.
  await page.waitForTimeout(500);
  await expect(sure).toBeVisible();
  // Who knows the question, and is in haste, needn't begin to wait anew with each press.
  await page.clock.runFor(200);
  // About 800 ms of page time have passed since the question came, but only 500 since the last
  // press. That this one counts shows the wait runs from the appearance.
  await sure.click();
  await page.clock.resume();
  await expect(page.getByRole('textbox', { name: 'Email' })).toBeVisible();
});

test('a second press hits nothing in a sheet that has come under the finger, nor below one that leaves', async ({
  page,
}) => {
  await signIn(page);
  await page.goto('/session/new');
  await send(page, 'Hello');
  const replies = page.getByText('Got it: “Hello”');
  const more = page.getByRole('button', { name: 'More', exact: true });
  await more.waitFor();
  // Unsent text that would change or vanish if a press reached the field or the send button.
  await page.getByRole('textbox', { name: 'Message' }).fill('Half a thought');
  const sheet = page.getByRole('dialog');
  // Measured before the sheet opens, so that the second press lands on the same spot, now under
  // the sheet.
  const place = await more.boundingBox();
  const press = () => page.mouse.click((place?.x ?? 0) + 10, (place?.y ?? 0) + 10);

  await press();
  await sheet.waitFor();
  await press();
  await page.waitForTimeout(600);
  await expect(sheet).toHaveCount(1);
  await expect(replies).toHaveCount(1);

  const copy = await sheet.getByRole('button', { name: 'Copy' }).boundingBox();
  // The first press copies and closes the sheet; the second falls about 220 ms later on the place
  // it is leaving.
  for (let times = 0; times < 2; times++) {
    await page.mouse.click((copy?.x ?? 0) + 20, (copy?.y ?? 0) + 10);
    await page.waitForTimeout(220);
  }
  await expect(sheet).toHaveCount(0);
  await expect(page.getByRole('textbox', { name: 'Message' })).toHaveValue('Half a thought');
});

/** Somebody who presses twice whatever they press. */
async function twice(page: Page, x: number, y: number) {
  // Long enough for what has just opened to accept a press. The first press is meant to count, and
  // only the second, 150 ms later, to be ignored.
  await page.waitForTimeout(800);
  await page.mouse.click(x, y);
  await page.waitForTimeout(150);
  await page.mouse.click(x, y);
  await page.waitForTimeout(500);
}

test('nor below the menu or a question', async ({ page }) => {
  await signIn(page);
  await page.goto('/session/new');
  const starter = page.getByRole('main').getByRole('button').nth(1);
  const { x, y, width } = (await starter.boundingBox()) ?? { x: 0, y: 0, width: 0 };
  await menu(page).click();
  // The point lies beside the drawer and over a button of the screen below. The first press closes
  // the drawer; a second that got through would press that button and leave this address.
  await twice(page, x + width - 10, y + 50);
  await expect(page).toHaveURL(/\/session\/new$/);

  await page.goto('/settings');
  await page.getByRole('button', { name: 'Sign out' }).click();
  const cancel = await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).boundingBox();
  await twice(page, (cancel?.x ?? 0) + 10, (cancel?.y ?? 0) + 10);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('nor in a new screen, or what else comes in the place of what was pressed', async ({ page }) => {
  await signIn(page);
  // Each address goes with a part that disappears when pressed; the first pattern fits names like
  // "Mar 5". "/" has to stay last, because the typing after the loop goes into the field it opens.
  const parts = { '/calendar': /^\w{3} \d+$/, '/automations': /^Inbox triage/, '/': 'Ask Ruvo anything' };
  for (const [address, name] of Object.entries(parts)) {
    await page.goto(address);
    const part = page.getByRole('button', { name }).first();
    await lookAt(part);
    const { x, y, width, height } = (await part.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
    await twice(page, x + width / 2, y + height / 2);
    await expect(part).toHaveCount(0);
    await expect(page.getByRole('dialog')).toHaveCount(0);
    // The first press leads to a choice; the radio still being checked shows that the second
    // changed nothing there.
    if (address === '/automations')
      await expect(page.getByRole('radio', { name: 'Ruvo does a task' })).toBeChecked();
  }
  // Whoever has opened the field writes on.
  await page.keyboard.type('Hello');
  await expect(page.getByRole('textbox', { name: 'Message' })).toHaveValue('Hello');
});

test('back closes what lies over a screen before it leaves that', async ({ page }) => {
  await signIn(page);
  await goToChats(page);
  // Playwright waits for a page that doesn't come.
  const back = () => page.goBack({ timeout: 500 }).catch(() => {});
  const options = page.getByRole('button', { name: /^More options for / }).first();
  await options.click();
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await back();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await options.click();
  await page.getByRole('button', { name: 'Delete' }).click();
  await page.getByText('Delete this chat?').waitFor();
  // The question was reached through the options, yet one step back leaves neither open, and the
  // list stays. Only the next step leaves the screen.
  await back();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page).toHaveURL('/sessions');
  await back();
  await expect(page).toHaveURL('/');
});
