/*
 * Fills the inbox with logins, payments, class invites, a computer's question and a waiting chat,
 * then answers them as a person would. Requests are made through the control, before or while the
 * page is open, and the tests watch them appear, get answered and go. Several tests open a second
 * page to see what one device's answer does to another. Others hold back, change or break replies
 * on the network, so that a late or failed answer meets a screen that has already moved on.
 */
import type { Page } from '@playwright/test';
import { answer, expect, signIn, test } from './app';
import { pressCalmly } from './look-at';
import { act } from './on-screen';

/**
 * The amount is in minor units: 7650 is 76.50 Canadian dollars.
 */
const TICKETS = {
  merchant: { name: 'Harbour Hall' },
  purpose: 'Two tickets',
  amountMinor: 7650,
  currency: 'CAD',
  routes: { networkToken: { networkBusinessProfile: 'profile_test_harbourhall' } },
};

/** One of the seeded chats waits for an answer: it gets one, by way of the inbox. */
async function answerWaitingChat(page: Page) {
  // Answering leaves the page in the chat, so the way back to the inbox is through the menu,
  // without loading the page anew.
  await act(page, ['Open chat. Free some space', 'Deny*']);
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('link', { name: /^Inbox/ }).click();
}

test('what waits is gathered, and a login goes to the vault from there', async ({ page, control }) => {
  await signIn(page);
  await page.getByRole('button', { name: 'Menu' }).click();
  // The number in the link's name is what waits: only the seeded chat so far.
  await page.getByRole('link', { name: /^Inbox, 1/ }).click();
  await answerWaitingChat(page);
  // What a company and a shop ask isn't here.
  await expect(page.getByText('Nothing here')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Store approvals' })).toBeVisible();
  await page.getByRole('button', { name: 'Work approvals' }).click();
  await expect(page.getByText(/waiting for you$/)).toBeVisible();
  await page.goto('/inbox');

  // Both arrive while the inbox is open, and have to show up without a reload.
  await control.askForLogin('uber.com', 'To book the ride to the airport');
  await control.proposePayment(TICKETS);
  await expect(page.getByText('Payments to approve')).toBeVisible();
  await expect(page.getByText('Two tickets')).toBeVisible();

  await act(page, ['Enter securely. *']);
  const sheet = page.getByRole('dialog');
  await expect(sheet.getByText('Save your login for uber.com')).toBeVisible();
  await expect(sheet.getByRole('button', { name: 'Continue with Facebook' })).toBeVisible();
  await sheet.getByLabel('Password', { exact: true }).fill('not this one');
  await sheet.getByLabel('Password', { exact: true }).press('Enter');
  await expect(sheet.getByTestId('toast')).toContainText('Fill in all fields first.');
  // The password typed before the toast is still in its field, so adding the name completes the
  // form. That password is then refused by the service, and the sheet stays open for a better one.
  await sheet.getByLabel('Username or email').fill('robin');
  await sheet.getByRole('button', { name: 'Save securely' }).click();
  await expect(sheet.getByText('The service doesn’t accept this.')).toBeInViewport();
  await sheet.getByLabel('Password', { exact: true }).fill('a better one');
  await sheet.getByRole('button', { name: 'Save securely' }).click();
  await expect(sheet).toHaveCount(0);
  // The heading goes with its last request, while the payment beside it stays.
  await expect(page.getByText('Credential requests', { exact: true })).toHaveCount(0);
  await expect(page.getByText('Two tickets')).toBeVisible();
});

test('nothing that asks for consent hides what it says, or where a login goes', async ({ page, control }) => {
  // It would turn round whatever follows, such as a price.
  const turned = { ...TICKETS, merchant: { name: 'Hall \u202E' }, purpose: 'Tickets\u200B' };
  // U+202E reverses the direction of text and U+200B has no width. Both must be shown as visible
  // codes in brackets, in the payment as well as in the reason for the login.
  await control.proposePayment(turned);
  await control.askForLogin('Your bank', 'To pay\u202E');
  // The real answer is fetched and each request in it gets an origin. The name it gives itself,
  // "Your bank", then says nothing of where the login goes, and the sheet has to show the host.
  await page.route('**/v1/credential-requests?*', async (route) => {
    const requests = await (await route.fetch()).json();
    const json = requests.map((request: object) => ({ ...request, origin: 'https://bank.example.net' }));
    await route.fulfill({ json });
  });
  await signIn(page);
  await page.goto('/inbox');
  await expect(page.getByRole('heading', { name: 'Hall [U+202E]' })).toBeVisible();
  await expect(page.getByText('Tickets[U+200B]')).toBeVisible();
  await act(page, ['Enter securely. *']);
  const sheet = page.getByRole('dialog');
  await expect(sheet.getByText('Why: To pay[U+202E]')).toBeVisible();
  await expect(sheet.getByText('Saved to your site logins for bank.example.net.')).toBeVisible();
});

test('who presses once more answers no other invite', async ({ page, control }) => {
  await control.inviteToClass({ classId: 'choir', name: 'Choir' });
  await control.inviteToClass({ classId: 'chess', name: 'Chess' });
  await signIn(page);
  // Installed before the inbox is opened, so that the page's timers run by a clock the test can
  // stop.
  await page.clock.install();
  await page.goto('/inbox');
  const decline = page.getByRole('button', { name: /^Decline/ });
  await expect(decline).toHaveCount(2);
  await expect(decline.first()).toBeEnabled();
  // The place is kept as numbers, because after the first press the locator would find the other
  // invite's button, wherever that is.
  const { x, y } = (await decline.first().boundingBox()) ?? { x: 0, y: 0 };
  // As soon as the next one has taken its place, however slow the machine is.
  await page.clock.pauseAt(Date.now() + 10_000);
  await decline.first().click();
  // Time goes on in steps of 20 ms and stands still once the first invite has gone, so the two
  // presses come at the earliest moment the next one can be hit.
  while (await page.getByText('Choir').first().isVisible()) await page.clock.runFor(20);
  await page.mouse.click(x + 20, y + 10);
  await page.mouse.click(x + 20, y + 10);
  await page.clock.resume();
  // Leaves time for a wrongly taken press to do its work. Only then does one remaining button
  // prove anything.
  await page.waitForTimeout(500);
  await expect(decline).toHaveCount(1);
});

test('what is answered on one device is gone from the other within a second', async ({
  page,
  browser,
  baseURL,
  control,
}) => {
  await control.askForLogin('uber.com', 'To book the ride to the airport');
  await control.proposePayment(TICKETS);
  await control.inviteToClass({ classId: 'choir', name: 'Choir' });
  await control.computerAsks({ computer: 'Studio', summary: 'Open Notes', forMs: 100_000 });
  // A page made from the browser has its own context, so it needs the base address handed over, a
  // sign-in of its own, and closing at the end.
  const other = await browser.newPage({ baseURL });
  for (const device of [page, other]) {
    await signIn(device);
    await device.goto('/inbox');
    await expect(device.getByRole('dialog')).toContainText('Open Notes');
  }
  // This is the second the title promises, in place of the usual longer wait.
  const soon = { timeout: 1000 };
  // The computer's question comes first because its dialog is open on both devices, in front of
  // the inbox.
  await act(page, ['dialog Decline']);
  await expect(other.getByText('Open Notes')).toHaveCount(0, soon);

  await act(page, ['Open chat. Free some space']);
  await answer(page, 'Deny');
  await expect(other.getByText('Free some space')).toHaveCount(0, soon);
  await page.goBack();

  // The invite has a Decline button as well. The payment's group is the one that also holds "Hold
  // to pay".
  const payment = page.getByRole('group').filter({ has: page.getByRole('button', { name: /^Hold to pay/ }) });
  await pressCalmly(payment.getByRole('button', { name: 'Decline' }));
  await expect(other.getByText('Two tickets')).toHaveCount(0, soon);
  await act(page, ['Decline. Choir']);
  await expect(other.getByText('Choir')).toHaveCount(0, soon);

  // A request takes its open sheet along.
  for (const device of [page, other]) await act(device, ['Enter securely. *']);
  // The sheet has to be open here before the other device declines, or its absence later would
  // show nothing.
  await expect(other.getByRole('dialog')).toBeVisible();
  await page.getByRole('button', { name: 'Decline' }).click();
  // Behind an open sheet the button may be hidden from roles. Without includeHidden it could count
  // as gone while it is still in the page.
  await expect(other.getByRole('button', { name: 'Enter securely', includeHidden: true })).toHaveCount(
    0,
    soon,
  );
  await expect(other.getByRole('dialog')).toHaveCount(0);
  await other.close();
});

test('a late reply leaves the next request’s sheet open', async ({ page, control }) => {
  await signIn(page);
  await control.askForLogin('uber.com', 'To book the ride to the airport');
  await control.askForLogin('example.com', 'To book the night train');
  await page.goto('/inbox');
  // The promise below runs its function at once, so this is the real resolver long before it is
  // called.
  let letReply = () => {};
  const reply = new Promise<void>((resolve) => {
    letReply = resolve;
  });
  await page.route('**/decline', async (route) => {
    // The decline reaches the server straight away; only the page's reply is held back until
    // letReply is called.
    const response = await route.fetch();
    await reply;
    await route.fulfill({ response });
  });
  const sheet = page.getByRole('dialog');
  await act(page, ['Enter securely. uber.com']);
  await sheet.getByRole('button', { name: 'Decline' }).click();
  await expect(sheet).toHaveCount(0);
  await act(page, ['Enter securely. example.com']);
  await sheet.getByLabel('Username or email').fill('robin');
  // Set up before the reply is let go, so that the reload of the list it causes can't be missed.
  const reloaded = page.waitForResponse(/credential-requests\?/);
  letReply();
  await reloaded;
  // As long as a sheet takes to leave.
  await page.waitForTimeout(500);
  // The typed name shows that it is still the same sheet, neither closed nor opened afresh.
  await expect(sheet.getByLabel('Username or email')).toHaveValue('robin');
});

test('a login that another device has declined isn’t taken for saved', async ({ page, context, control }) => {
  await control.askForLogin('uber.com', 'To book the ride to the airport');
  // This one hears nothing of the other.
  await page.routeWebSocket(/./, () => {});
  await signIn(page);
  // Pages of one context share their sign-in, so this one needs none.
  const other = await context.newPage();
  for (const device of [page, other]) {
    await device.goto('/inbox');
    await act(device, ['Enter securely. *']);
  }
  await other.getByRole('button', { name: 'Decline' }).click();
  await expect(other.getByRole('dialog')).toHaveCount(0);
  await page.getByLabel('Username or email').fill('robin');
  await page.getByLabel('Password', { exact: true }).fill('a better one');
  // The form is complete, but its request has been declined meanwhile. The page must report that
  // instead of closing as if it had saved.
  await page.getByRole('button', { name: 'Save securely' }).click();
  await expect(page.getByRole('dialog', { name: "Couldn't save" })).toBeVisible();
});

test('a chat that waits is there, though the list of chats can’t be read', async ({ page, control }) => {
  // Both lists of chats fail, 99 times over, so that trying again doesn't help either.
  for (const on of ['GET /v1/sessions', 'GET /u/api/sessions']) {
    await control.fault({ on, kind: 'answer', status: 503, times: 99 });
  }
  await signIn(page);
  await page.goto('/inbox');
  await expect(page.getByRole('button', { name: /^Open chat/ })).toBeVisible();
  await expect(page.getByText(/^Chats: /)).toBeVisible();
  // "Nothing here" would be untrue while the chats couldn't be read.
  await expect(page.getByText('Nothing here')).toHaveCount(0);
});

test('a long site name is there to its end, and leaves the way out on the screen', async ({
  page,
  control,
}) => {
  await page.setViewportSize({ width: 320, height: 640 });
  await signIn(page);
  // Three times 21 letters make 63, the longest a single part of a host name may be, with no place
  // to break the line.
  const site = `${'internationalrailways'.repeat(3)}.example.com`;
  await control.askForLogin(site, 'To book the night train');
  await page.goto('/inbox');
  const name = page.getByRole('heading', { name: site });
  await expect(name).toBeVisible();
  // More height inside than is shown would mean that the name is cut off. One pixel is allowed for
  // rounding.
  expect(await name.evaluate((text) => text.scrollHeight - text.clientHeight)).toBeLessThanOrEqual(1);
  await act(page, ['Enter securely. *']);
  // The first one is the sheet's handle.
  await expect(page.getByRole('dialog').getByRole('button', { name: 'Close' }).nth(1)).toBeInViewport({
    ratio: 1,
  });
});

test('an invitation to a class is answered once, and goes', async ({ page, context, control }) => {
  // The slash in the id would split a path if it were put there unescaped.
  await control.inviteToClass({ classId: 'bio/10', name: 'Biology, year 10', teacher: 'Maria' });
  const choir = { classId: 'choir', name: 'Choir', role: 'ta' } as const;
  await control.inviteToClass(choir);
  await signIn(page);
  const other = await context.newPage();
  // The second page is always told that the choir still waits, so its invite stays there after it
  // has been answered elsewhere.
  await other.route('**/v1/edu/invites', (route) => route.fulfill({ json: [choir] }));
  for (const place of [page, other]) await place.goto('/inbox');
  await page.bringToFront();
  const join = page.getByRole('button', { name: 'Join class. Biology, year 10' });
  // A refused answer must leave the invite in place, since the same button is pressed again below.
  await control.fault({ on: '/accept', kind: 'answer', status: 409 });
  await act(page, ['Join class. Biology, year 10']);
  await expect(page.getByRole('dialog').getByText('Something went wrong.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();

  // The delay keeps the first answer under way long enough to see that the other invite can't be
  // answered meanwhile.
  await control.fault({ on: '/accept', kind: 'delay', ms: 1500 });
  await act(page, ['Join class. Biology, year 10']);
  await expect(page.getByRole('button', { name: 'Decline. Choir' })).toBeDisabled();
  await expect(page.getByRole('heading', { name: 'Biology, year 10', level: 1 })).toBeVisible();
  await page.goBack();
  await expect(join).toHaveCount(0);
  // This time the connection breaks instead of answering, and the invite has to go all the same.
  await control.fault({ on: '/decline', kind: 'cut', after: 0, how: 'torn' });
  await act(page, ['Decline. Choir']);
  const invites = 'Class invites';
  await expect(page.getByText(invites, { exact: true })).toHaveCount(0);

  // The other device doesn't know yet.
  const late = other.getByRole('button', { name: 'Decline. Choir' });
  await other.bringToFront();
  await late.waitFor();
  // From now on this page gets the real list. With the made-up one the choir would come back after
  // every reload.
  await other.unroute('**/v1/edu/invites');
  await late.click();
  await expect(other.getByText(invites, { exact: true })).toHaveCount(0);
});
