/*
 * Checks what can be set for a single chat: how much the assistant asks, which model answers and
 * which computer it uses. Choices are made in the sheets of the app, and control.messages() then
 * shows the mode under which a message really went out, which the label on the screen alone
 * wouldn't prove. Faults and a lost connection are set up before the step they are to hit. The
 * names on the screen differ from those that are sent: Ask travels as "manual".
 */
import type { Page } from '@playwright/test';
import { expect, goToChats, send, signIn, test } from './app';
import { lookAt, pressTwice } from './look-at';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

/** Chooses how much the assistant asks in the open chat. */
async function chooseMode(page: Page, mode: 'Ask' | 'Smart' | 'Auto') {
  // The name of this button ends with the current mode, so only its beginning is matched.
  await button(page, /^Approvals: /).click();
  await page.getByRole('radio', { name: mode }).click();
  await page.keyboard.press('Escape');
  // The sheet has to be gone before a test goes on to the field and buttons of the chat.
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

test('the first run of a chat keeps to what was chosen before it', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/session/new');
  await chooseMode(page, 'Ask');
  await button(page, /^Model in this chat: /).click();
  await button(page, /^Fast/).click();
  await send(page, 'Please ask me first');
  await expect(button(page, 'Allow once')).toBeVisible();
  // The list has to match in length, too, so this also proves that one message went out and no
  // more.
  expect(await control.messages()).toMatchObject([{ mode: 'manual', tier: 'fast' }]);
  await page.getByRole('textbox', { name: 'Message' }).click();
  await expect(button(page, 'Approvals: Ask · this chat')).toBeVisible();
});

test('a message never goes out under a laxer mode than its writer chose', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/session/new');
  await chooseMode(page, 'Ask');
  // The server refuses the mode, not the message. The message must then be held back, as sending
  // it would run it under another mode than Ask.
  await control.fault({ kind: 'answer', on: '/approval-mode', status: 403 });
  await send(page, 'Tidy up');
  await expect(page.getByText('This chat can’t have the approval mode you chose.')).toBeVisible();
  expect(await control.messages()).toEqual([]);

  // The laxer mode is used only after this press, and the text doesn't have to be written again.
  await button(page, 'Send with Smart').click();
  await expect.poll(() => control.messages()).toMatchObject([{ text: 'Tidy up', mode: 'smart' }]);
});

test('a chat can keep the mode that is the default, whatever becomes of that', async ({ page }) => {
  await signIn(page);
  await goToChats(page);
  await page.getByRole('link', { name: 'A weekend in Lisbon' }).click();
  await page.getByRole('textbox', { name: 'Message' }).click();
  await button(page, 'Approvals: Smart').click();
  await expect(page.getByText('Your default')).toBeVisible();
  // Smart is the default already, but choosing it makes it the chat's own, and the label gains
  // "this chat".
  await page.getByRole('radio', { name: 'Smart' }).click();
  await expect(page.getByText('This chat', { exact: true })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Approvals: Smart · this chat')).toBeVisible();

  await button(page, 'Approvals: Smart · this chat').click();
  await lookAt(button(page, 'Use default'));
  // The second press may land on whatever takes the place of the button. The address shows that it
  // didn't lead out of the chat.
  await pressTwice(button(page, 'Use default'));
  await expect(page.getByText('Your default')).toBeVisible();
  await expect(page).toHaveURL(/\/session\//);
});

test('who comes back to a new chat finds what they wrote with the mode they chose for it', async ({
  page,
}) => {
  await signIn(page);
  await goToChats(page);
  // Screens that lie below can hold a button of the same name, so only the visible one counts.
  const beginChat = () => button(page, 'New chat').filter({ visible: true }).click();
  await beginChat();
  await chooseMode(page, 'Ask');
  const field = page.getByRole('textbox', { name: 'Message' });
  await field.fill('Tidy up');
  await page.goBack();
  await beginChat();
  await expect(field).toHaveValue('Tidy up');
  await expect(button(page, 'Approvals: Ask · this chat')).toBeVisible();
});

test('a mode that was chosen offline replaces none that asks more and was chosen elsewhere since', async ({
  page,
  context,
  control,
  browser,
  baseURL,
}) => {
  // A page made by the browser has a context of its own: it stays online when the other goes
  // offline, and has to be closed here.
  const other = await browser.newPage({ baseURL });
  for (const device of [page, other]) {
    await signIn(device);
    await goToChats(device);
    await device.getByRole('link', { name: 'A weekend in Lisbon' }).click();
    await device.getByRole('textbox', { name: 'Message' }).click();
    await expect(button(device, 'Approvals: Smart')).toBeVisible();
  }
  await context.setOffline(true);
  await chooseMode(page, 'Auto');
  await expect(button(page, 'Approvals: Auto · this chat')).toBeVisible();
  await send(page, 'Tidy up');
  await chooseMode(other, 'Ask');
  await expect(button(other, 'Approvals: Ask · this chat')).toBeVisible();
  await context.setOffline(false);
  // Auto was chosen first, offline, and Ask later on the other device. The waiting message goes
  // out as "manual", so the stricter choice holds.
  await expect.poll(() => control.messages()).toMatchObject([{ text: 'Tidy up', mode: 'manual' }]);
  await page.getByRole('textbox', { name: 'Message' }).click();
  await expect(button(page, 'Approvals: Ask · this chat')).toBeVisible();
  await other.close();
});

test('a suggestion begins the chat', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/session/new');
  await button(page, /^How much disk space/).click();
  await expect
    .poll(() => control.messages())
    .toMatchObject([{ text: expect.stringContaining('disk space') }]);
});

test('what the server suggests stays when a setting is saved', async ({ page, control }) => {
  const starter = { key: 'sing', icon: 'spade', action: 'send', label: 'Sing along', text: 'Sing' };
  const body = { starters: [starter], refreshing: false };
  await control.fault({ kind: 'answer', on: 'GET /v1/starters', status: 200, body, times: 100 });
  await signIn(page);
  await page.goto('/session/new');
  await expect(button(page, /^Sing along/)).toBeVisible();
  await control.clearFaults();
  // From here on the server gives no starters, so a suggestion still on the screen must come from
  // the earlier answer.
  await control.fault({ kind: 'silence', on: 'GET /v1/starters', times: 100 });
  await button(page, /^Approvals: /).click();
  await button(page, 'Change default').click();
  // Listening starts before the press, and going back waits for the answer, so that the default is
  // saved by then.
  const saved = page.waitForResponse((answer) => answer.request().method() === 'PATCH');
  await page.getByRole('radio', { name: 'Ask every time' }).click();
  await saved;
  await page.goBack();
  await expect(button(page, /^Sing along/)).toBeVisible();
  await expect(button(page, 'Approvals: Ask')).toBeVisible();
});

test('a chat uses the computer that is connected to it, and no other', async ({ page, control }) => {
  await control.computer('Barn');
  await signIn(page);
  await goToChats(page);
  await page.getByRole('link', { name: 'A weekend in Lisbon' }).click();
  await button(page, 'Use a computer in this chat').click();
  const connect = button(page, 'Connect Studio to this chat');
  await lookAt(connect);
  // Measured before the press, because the list is in another order afterwards.
  const place = await connect.boundingBox();
  await connect.click();
  await expect(button(page, 'Disconnect Studio from this chat')).toBeVisible();
  // It has gone to the top, and another one stands under a finger that presses twice.
  await page.mouse.click((place?.x ?? 0) + 20, (place?.y ?? 0) + 20);
  // Nothing is supposed to happen, so there is nothing to wait for. A wrong connection gets half a
  // second to show itself.
  await page.waitForTimeout(500);
  await expect(button(page, 'Connect Barn to this chat')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Computer: Studio, online')).toBeVisible();
});
