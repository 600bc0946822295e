/*
 * Tests the dock in which the user takes over a page of the assistant's remote browser. Before
 * each test a chat asks for library books and waits until the page is handed over and its picture
 * is there. Presses are given as places in the remote page's own pixels and turned into points on
 * the screen through the picture's current box; typing goes through a text field beside it. The
 * control fixture sets how fast the assistant talks, injects faults and reports which messages
 * arrived. Requests to the input address show what the remote page was really told.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, goToChats, send, signIn, test } from './app';
import { lookAt } from './look-at';
import { noteRedraws, takeRedraws } from './redrawn-turns';

// All tests run as on a phone with touch, except those in the group below, which sets its own size
// and turns touch off.
test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });

const dock = (page: Page) => page.getByTestId('browser-dock');
const picture = (page: Page) => page.getByTestId('browser-page');
const field = (page: Page) => page.getByRole('textbox', { name: 'Type into the page…' });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * The name is matched as a part, so a tab is still found when something such as ", waiting"
 * follows it.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name: `${name} · Harbour Library` });

/** Where the page's fields and buttons are, in the assistant's own pixels. */
const PLACES = {
  email: [400, 350],
  password: [400, 520],
  signIn: [210, 656],
  useCard: [550, 656],
  /** In the window that this opens. */
  continue: [210, 656],
} as const;
/**
 * The size in which PLACES are given. Its ratio, 1280 / 800 = 1.6, is also what the picture must
 * keep at every width.
 */
const PAGE = { width: 1280, height: 800 };

/**
 * A part that isn't visible has no box. Failing here says so, where arithmetic on null would fail
 * less clearly.
 */
async function boxOf(part: Locator) {
  const box = await part.boundingBox();
  if (!box) throw new Error('It is not on the screen.');
  return box;
}

/**
 * Scales a place to the picture as it stands now, so it must be asked again after each change of
 * size. In a picture of 384 by 240 points, email at 400, 350 lies 400 / 1280 × 384 = 120 across
 * and 350 / 800 × 240 = 105 down from its corner.
 */
async function pointOf(page: Page, place: keyof typeof PLACES): Promise<[x: number, y: number]> {
  const { x, y, width, height } = await boxOf(picture(page));
  const [across, down] = PLACES[place];
  return [x + (across / PAGE.width) * width, y + (down / PAGE.height) * height];
}

const press = async (page: Page, place: keyof typeof PLACES) =>
  page.touchscreen.tap(...(await pointOf(page, place)));

/**
 * Needs the sign-in page in front and ends once the loans are shown.
 */
async function signInToLibrary(page: Page) {
  await press(page, 'email');
  await field(page).pressSequentially('robin@example.com');
  await press(page, 'password');
  // The field empties when another field of the page gets the focus. Without this wait the
  // password could be added to the address.
  await expect(field(page)).toHaveValue('');
  await field(page).pressSequentially('sunflower');
  await press(page, 'signIn');
  await expect(tab(page, 'Your loans')).toBeVisible();
}

test.beforeEach(async ({ context, page, control }) => {
  await control.speed(10);
  // The hook is an init script, so it has to be in place before signIn loads the app.
  await noteRedraws(context);
  await signIn(page);
  await page.goto('/session/new');
  await send(page, 'Please renew my library books');
  await expect(button(page, 'Done with the page')).toBeVisible();
  await expect(picture(page).locator('img')).toBeVisible();
});

test('the assistant hands a page over, and goes on once it has it back', async ({ page, control }) => {
  await expect(tab(page, 'Sign in')).toHaveAccessibleName(/, waiting$/);
  await signInToLibrary(page);
  // The answer gets lost: the assistant has the page all the same.
  await control.fault({ kind: 'cut', on: '/release', after: 0, how: 'torn' });
  // The reply to this press is the one that gets cut off. The message must nevertheless stand in
  // the chat exactly once, not once for each try.
  await button(page, 'Done with the page').tap();
  await expect(page.getByText(/I’ve renewed them/)).toBeVisible();
  await expect(page.getByText('Done with the page.', { exact: true })).toHaveCount(1);
  await expect(page.getByText('Yours to use')).toBeVisible();
});

test('a page that is given back while the assistant still talks is told of once it is done', async ({
  page,
  control,
}) => {
  // The first reply has to be over, so that the slow one started below is the one that is still
  // running at the press.
  await expect(button(page, 'Copy answer')).toBeVisible();
  await control.speed(0.2);
  await send(page, 'library books, please');
  await expect(page.getByRole('button', { name: 'Stop' })).toBeVisible();
  await button(page, 'Done with the page').tap();
  await expect(button(page, 'Done with the page')).toHaveCount(0);
  // Gives the answer to each such message that has arrived, so an empty list means that nothing
  // was told yet.
  const told = async () =>
    (await control.messages())
      .filter(({ text }) => text === 'Done with the page.')
      .map(({ answer }) => answer);
  expect(await told()).toEqual([]);
  await control.speed(100);
  // Exactly one entry: the message comes through after the reply, and isn't sent twice.
  await expect.poll(told).toEqual(['accepted']);
});

test('ten pictures a second draw no turn of the chat again', async ({ page }) => {
  await expect(page.getByText(/then press/)).toBeVisible();
  await page.waitForTimeout(1500);
  // Throws away what was drawn while the chat settled, so that the next two seconds are counted
  // alone.
  await takeRedraws(page);
  await page.waitForTimeout(2000);
  const updates = await takeRedraws(page);
  // Ten pictures a second make about twenty updates in this time. Having more than ten proves that
  // the screen was being updated, or the empty list of turns would say nothing.
  expect(updates.length).toBeGreaterThan(10);
  expect(updates.flat()).toEqual([]);
});

test('the page is shown undistorted, and a press lands under the finger, at every width', async ({
  page,
}) => {
  for (const [width, height] of [
    [320, 568],
    [430, 932],
    [844, 390],
    [1280, 900],
  ] as const) {
    await page.setViewportSize({ width, height });
    await page.waitForTimeout(500);
    const box = await boxOf(picture(page));
    // With one decimal place the ratio may be off by less than 0.05.
    expect(box.width / box.height).toBeCloseTo(1.6, 1);
    const request = page.waitForRequest(/browser\/input/);
    await press(page, 'email');
    const { x, y } = (await request).postDataJSON();
    // In a picture 320 points wide, one point stands for four pixels of the page, so a small
    // difference is within what rounding costs.
    expect(Math.abs(x - 400)).toBeLessThan(10);
    expect(Math.abs(y - 350)).toBeLessThan(10);
  }
});

test('a press lands where the finger came down, though the picture changes its size under it', async ({
  page,
}) => {
  const { width } = await boxOf(picture(page));
  const [across, down] = PLACES.email;
  const [x, y] = await pointOf(page, 'email');
  const finger = { x, y };
  // A tap puts the finger down and lifts it in one go. The picture has to shrink in between, so
  // the touch is sent in two halves through the DevTools protocol.
  const touch = await page.context().newCDPSession(page);
  const tell = (type: 'touchStart' | 'touchEnd', touchPoints: (typeof finger)[]) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints });
  const request = page.waitForRequest(/browser\/input/);
  await tell('touchStart', [finger]);
  await page.setViewportSize({ width: 390, height: 640 });
  // Lifting the finger before the picture is clearly smaller would test nothing.
  await expect.poll(async () => (await boxOf(picture(page))).width).toBeLessThan(width - 50);
  await tell('touchEnd', []);
  const place = (await request).postDataJSON();
  // The place is compared with the one under the finger at touchStart; reckoned with the smaller
  // picture it would be a different one.
  expect(Math.abs(place.x - across)).toBeLessThan(10);
  expect(Math.abs(place.y - down)).toBeLessThan(10);
});

test('on a slow line, a press shows where it was made, and none lands on the page that it leads to', async ({
  page,
  control,
}) => {
  const presses = page.getByTestId('page-press');
  const sent: string[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/browser/input')) sent.push(request.postDataJSON().type);
  });
  await press(page, 'email');
  await field(page).pressSequentially('robin@example.com');
  await press(page, 'password');
  await field(page).pressSequentially('sunflower');
  await expect(presses).toHaveCount(0);
  // Emptied in place, because the listener above goes on adding to this same array.
  sent.length = 0;
  await control.fault({ kind: 'delay', on: '/browser/input', ms: 1500, times: 9 });
  // The first press is still on its slow way when the others are made, so three marks show at
  // once.
  for (let times = 0; times < 3; times++) await press(page, 'signIn');
  await expect(presses).toHaveCount(3);
  await button(page, 'Enter').tap();
  await button(page, 'Done with the page').tap();
  await expect(page.getByText(/I’ve renewed them/)).toBeVisible();
  await expect(presses).toHaveCount(0);
  // Just the first press was sent. The other two and Enter were meant for the page that it leads
  // away from, so they never leave the app.
  expect(sent).toEqual(['click']);
});

test('a window that a page opens comes to the front in each chat, and goes when it is done', async ({
  page,
  control,
}) => {
  await expect(button(page, 'Copy answer')).toBeVisible();
  // The slow stream leaves a moment in which the new tab is in front but has no picture yet. The
  // old page's picture must not stand in for it.
  await control.fault({ kind: 'delay', on: '/browser/stream', ms: 1500 });
  await press(page, 'useCard');
  await expect(tab(page, 'Library card')).toHaveAttribute('aria-selected', 'true');
  // Its picture is on its way.
  await expect(picture(page).getByText('No picture')).toHaveCount(0);
  await expect(picture(page).locator('img')).toHaveCount(0);
  await expect(button(page, 'Done with the page')).toBeVisible();
  await goToChats(page);
  await page.getByRole('link', { name: 'A weekend in Lisbon' }).tap();
  // Another chat shows the same window in front, without a press on its tab.
  await expect(tab(page, 'Library card')).toHaveAttribute('aria-selected', 'true');
  await expect(picture(page).locator('img')).toBeVisible();
  // Who presses sooner means the page before.
  await page.waitForTimeout(700);
  await press(page, 'continue');
  // Continuing closes the window, and the page that opened it takes the front with its loans.
  await expect(tab(page, 'Your loans')).toHaveAttribute('aria-selected', 'true');
  await expect(tab(page, 'Library card')).toHaveCount(0);
  await button(page, 'Done with the page').tap();
  await expect(button(page, 'Done with the page')).toHaveCount(0);
});

test.describe('on a computer', () => {
  test.use({ viewport: { width: 1280, height: 800 }, hasTouch: false, isMobile: false });

  test('what is typed after a click goes into the page, and nowhere else', async ({ page, control }) => {
    const message = page.getByRole('textbox', { name: 'Message' });
    const click = async (place: keyof typeof PLACES) => page.mouse.click(...(await pointOf(page, place)));
    // The composer has the focus at first, so the typing below would land there if the click
    // didn't take it along.
    await expect(message).toBeFocused();
    await click('email');
    await page.keyboard.type('robin@example.com');
    await page.keyboard.press('Tab');
    // Tab was passed on to the remote page, whose next field is the password, so the field here
    // starts empty.
    await expect(field(page)).toHaveValue('');
    // The space matters: on a focused button it would press that button instead of being typed.
    await page.keyboard.type('sun flower');
    await expect(field(page)).toHaveValue('sun flower');
    // Who comes by keyboard leaves by keyboard.
    await page.keyboard.press('Shift+Tab');
    await expect(button(page, 'Done with the page')).toBeFocused();
    // Two Tabs from this button reach Backspace, so the remote page doesn't hold on to somebody
    // who moves by keyboard.
    await page.keyboard.press('Tab');
    await page.keyboard.press('Tab');
    await expect(button(page, 'Backspace')).toBeFocused();
    await click('password');
    // The field here is empty, and that of the page isn't.
    const deleted = page.waitForRequest((request) => request.postDataJSON()?.key === 'Backspace');
    // Deleting in an empty field changes no text, so the key itself has to be sent to the page.
    await page.keyboard.press('Backspace');
    await deleted;
    await page.keyboard.press('Enter');
    await expect(tab(page, 'Your loans')).toBeVisible();
    // The next page may ask for more.
    await expect(field(page)).toBeFocused();

    // While Ruvo is at work there, it goes nowhere.
    await control.speed(0.2);
    await send(page, 'library books, please');
    await expect(page.getByText('Ruvo is working here.').first()).toBeVisible();
    await expect(message).toBeFocused();
    // The click takes the focus from the composer, yet the page takes no input now; the text must
    // not end up in the message.
    await click('password');
    await page.keyboard.type('sunflower');
    await expect(message).toHaveValue('');
  });

  test('a key presses nothing that has taken the place of the page, and types there once it is seen', async ({
    page,
  }) => {
    await page.mouse.click(...(await pointOf(page, 'useCard')));
    await expect(tab(page, 'Library card')).toHaveAttribute('aria-selected', 'true');
    // While the new window is coming up, no button, tab or text area may have the focus, or a key
    // meant for the old page would act there.
    await expect(page.locator(':is(button, [role=button], [role=tab], textarea):focus')).toHaveCount(0);
    await expect(field(page)).toBeFocused();
  });
});

test('when nothing follows a press, the dock says so soon', async ({ page, control }) => {
  await button(page, 'Hide browser').tap();
  await expect(dock(page)).toHaveCount(0);
  await page.waitForTimeout(500);
  await control.fault({ kind: 'cut', on: 'browser/stream', after: 5, how: 'silent' });
  // Opening the view again starts a new stream, and that is the one the fault breaks off after
  // some pictures.
  await button(page, 'Open browser view').tap();
  await expect(picture(page).locator('img')).toBeVisible();
  await page.waitForTimeout(1000);
  // A new connection is tried first, and leads nowhere either.
  await control.fault({ kind: 'silence', on: 'browser/stream' });
  await press(page, 'email');
  // Six seconds instead of the usual twenty, since the point is that the notice comes soon.
  await expect(page.getByText('Reconnecting…')).toBeVisible({ timeout: 6000 });
});

test('a page that waits is found in the inbox and in other chats, and the right one hears that it is done', async ({
  page,
  control,
}) => {
  await expect(button(page, 'Copy answer')).toBeVisible();
  // The first message is the one sent before each test, so this is the chat that the page belongs
  // to.
  const [{ sessionId = '' } = {}] = await control.messages();
  await page.goto('/inbox');
  await expect(page.getByText('Sign in with your library account.')).toBeVisible();
  const open = button(page, 'Open page. Sign in · Harbour Library');
  await lookAt(open);
  await open.tap();
  await expect(page).toHaveURL(new RegExp(sessionId));
  await expect(button(page, 'Done with the page')).toBeVisible();

  await goToChats(page);
  await page.getByRole('link', { name: 'A weekend in Lisbon' }).tap();
  await button(page, 'Done with the page').tap();
  // The button was pressed in another chat, but the message has to carry the id of the chat that
  // handed the page over.
  await expect
    .poll(async () => (await control.messages()).at(-1))
    .toMatchObject({ text: 'Done with the page.', sessionId });
});

test('on a small phone, the browser and messages that wait leave the composer its place', async ({
  page,
  control,
}) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await control.speed(0.2);
  for (const text of ['library books, please', 'And the opening hours', 'And the fees'])
    await send(page, text);
  // The slow reply to the first message keeps the assistant busy, so the other two wait in the
  // list.
  await expect(page.getByRole('list', { name: 'Messages for Ruvo' }).getByRole('listitem')).toHaveCount(2);
  await expect(dock(page)).toBeVisible();
  // The whole button must be visible, not just an edge of it.
  await expect(page.getByRole('button', { name: 'Stop' })).toBeInViewport({ ratio: 1 });
});

test('the chat stays where it was while the browser comes and goes', async ({ page, control }) => {
  // Somebody reads in the middle of a long chat.
  await control.speed(1000);
  await send(page, 'Please write a long answer');
  const line = page.getByText('Here is a plan');
  // The end of the answer has to be in view first; otherwise the list could still be following it
  // and undo the scrolling.
  await expect(page.getByText('three weeks later')).toBeInViewport();
  await line.scrollIntoViewIfNeeded();
  await page.waitForTimeout(500);
  const before = await boxOf(line);
  await button(page, 'Hide browser').tap();
  await expect(dock(page)).toHaveCount(0);
  // The boxes are compared exactly, so a shift by a single point counts as a jump.
  expect(await boxOf(line)).toEqual(before);
  await button(page, 'Open browser view').tap();
  await expect(dock(page)).toBeVisible();
  await page.waitForTimeout(500);
  expect(await boxOf(line)).toEqual(before);
  // Who writes a message gets the room.
  await page.getByRole('textbox', { name: 'Message' }).tap();
  await expect(dock(page)).toBeHidden();
  // A tap in the chat takes the focus off the composer, and the dock comes back by itself.
  await page.getByText('then press').tap();
  await expect(dock(page)).toBeVisible();
});

test('after a failure typing begins anew', async ({ page, control }) => {
  await press(page, 'password');
  await control.fault({ kind: 'answer', on: '/browser/input', status: 500 });
  // This one letter meets the failed request. The field must be empty after the notice, so that
  // its text doesn't stay behind when the sign-in starts over.
  await field(page).pressSequentially('s');
  await page.getByRole('dialog', { name: 'Browser' }).getByRole('button', { name: 'OK' }).tap();
  await expect(field(page)).toHaveValue('');
  await signInToLibrary(page);
});

test('what was done in a browser can be seen step by step', async ({ page }) => {
  // A page that waits would show instead, in every chat.
  await signInToLibrary(page);
  await button(page, 'Done with the page').tap();
  await expect(page.getByText(/I’ve renewed them/)).toBeVisible();
  await page.goto('/sessions');
  await page.getByText('Summer opening hours').tap();
  await button(page, 'Open browser view').tap();
  const sheet = page.getByRole('dialog', { name: 'Your Chrome' });
  // The sheet opens at the last step. Choosing a step jumps to it, and a replay runs from the
  // first to the last and then offers itself again.
  await expect(sheet.getByText('Step 4 of 4')).toBeVisible();
  await sheet.getByRole('button', { name: 'Clicked Opening hours' }).tap();
  await expect(sheet.getByText('Step 2 of 4')).toBeVisible();
  await sheet.getByRole('button', { name: 'Replay' }).tap();
  await expect(sheet.getByText('Step 1 of 4')).toBeVisible();
  await expect(sheet.getByText('Step 4 of 4')).toBeVisible();
  await expect(sheet.getByRole('button', { name: 'Replay' })).toBeVisible();
  await sheet.getByRole('button', { name: 'Close browser view' }).tap();
  await expect(sheet).toHaveCount(0);
});
