/*
 * Works with cards that a chat answer brings along: a booking form, a card that can't be drawn,
 * and a merge. The setup leaves each test in a new chat with the form drawn, the answer finished
 * and exactly one message sent, which is what the later counts build on. The tests then fill in
 * the card, interrupt it with new versions, reloads, lost connections and other screens, and check
 * that what was entered survives. What was finally sent is read from the control's messages or
 * from the confirmation in the chat.
 */
import type { Page } from '@playwright/test';
import { expect, goToChats, send, signIn, test } from './app';

const book = (page: Page) => page.getByRole('button', { name: 'Book', exact: true });
const field = (page: Page, name: string) => page.getByRole('textbox', { name });
const time = (page: Page, name: string) => page.getByRole('radio', { name });

/**
 * Stop is there only while an answer runs, so its absence means that the answer is finished.
 */
const idle = (page: Page) => expect(page.getByRole('button', { name: 'Stop' })).toHaveCount(0);

test.beforeEach(async ({ page, control }) => {
  await control.speed(20);
  await signIn(page);
  await page.goto('/session/new');
  await send(page, 'Please book a table');
  await expect(page.getByText('Tell me which one you want')).toBeVisible();
  await idle(page);
});

test('a form is filled, refused with errors beside its fields, corrected and accepted', async ({
  page,
  control,
}) => {
  await book(page).click();
  // The two are the name and the time. Guests isn't among them: a booking without it is made for
  // 2.
  await expect(page.getByText('Required', { exact: true })).toHaveCount(2);
  await expect(field(page, 'Name')).toHaveAttribute('aria-invalid', 'true');
  // Still only the opening message: the card found these errors without sending anything.
  expect(await control.messages()).toHaveLength(1);

  await field(page, 'Name').fill('Ann');
  await field(page, 'Guests').fill('6');
  await time(page, '19:30').click();
  await expect(page.getByText('Required', { exact: true })).toHaveCount(0);
  // However quickly somebody presses, it is sent once.
  await book(page).dblclick();
  await expect(page.getByText('At 19:30 there are only tables for up to four.')).toBeVisible();
  // The refusal comes as an answer from the other side and must not empty the form.
  await expect(field(page, 'Name')).toHaveValue('Ann');

  await time(page, '18:00').click();
  await book(page).click();
  await expect(page.getByText('Booked: a table for 6 at 18:00.')).toBeVisible();
  await expect(book(page)).toHaveCount(0);
  // The opening message, the refused booking and the accepted one. The double click added just one
  // of them.
  expect(await control.messages()).toHaveLength(3);
});

test('what somebody types outlives a new version, and the screen', async ({ page, control }) => {
  const [{ sessionId = '' } = {}] = await control.messages();
  await field(page, 'Name').fill('Ann');
  await time(page, '21:00').click();
  // Left in the middle of a word on purpose, so that the new version arrives while somebody is
  // typing.
  await field(page, 'Wishes').pressSequentially('By the win');
  // The card's head, where it says so, is out of sight.
  await page.setViewportSize({ width: 390, height: 400 });
  await field(page, 'Wishes').scrollIntoViewIfNeeded();
  await control.startRun(sessionId, 'The kitchen closes early');
  await expect(page.getByTestId('toast')).toContainText('This card changed');
  await expect(field(page, 'Wishes')).toHaveValue('By the win');
  // The old version can't be sent any more. Refresh brings the new one and carries the entries
  // over.
  await expect(book(page)).toBeDisabled();

  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(field(page, 'Name')).toHaveValue('Ann');
  // Puts the caret behind the kept text, so that "dow" completes "By the window".
  await field(page, 'Wishes').press('End');
  await field(page, 'Wishes').pressSequentially('dow');
  // This time is no longer offered.
  await expect(time(page, '21:00')).toHaveCount(0);
  await time(page, '18:00').click();

  await goToChats(page);
  // Waits until the card has really left the screen; what shows on return then comes from what was
  // kept.
  await expect(field(page, 'Wishes')).toHaveCount(0);
  await page.getByRole('link', { name: 'Please book a table' }).click();
  await expect(field(page, 'Wishes')).toHaveValue('By the window');
  await book(page).click();
  // The message reaches the server some time after the press, so its text is polled for.
  await expect
    .poll(async () => (await control.messages()).at(-1)?.text)
    .toContain('"wishes":"By the window"');
});

test('what somebody types outlives the app until it is sent', async ({ page }) => {
  const stored = () => page.evaluate(() => localStorage.getItem('ostrel.cards.v1'));
  await field(page, 'Name').fill('Ann');
  await time(page, '18:00').click();
  await field(page, 'Guests').fill('2');
  await field(page, 'Wishes').pressSequentially('By the window');
  // Storing may lag behind typing. A reload before this could lose the last letters.
  await expect.poll(stored).toContain('By the window');
  await page.reload();
  await expect(field(page, 'Wishes')).toHaveValue('By the window');
  await expect(field(page, 'Name')).toHaveValue('Ann');
  await expect(time(page, '18:00')).toBeChecked();

  await book(page).click();
  await expect(page.getByText('Booked: a table for 2 at 18:00.')).toBeVisible();
  // Once the booking is confirmed, nothing of the draft may remain in storage.
  expect(await stored()).toBe('{}');
});

test('what went along with a press that never arrived stays, and can be sent again', async ({
  page,
  context,
  control,
}) => {
  await field(page, 'Name').fill('Ann');
  await time(page, '18:00').click();
  await context.setOffline(true);
  await book(page).click();
  await expect(page.getByText('Waiting for signal')).toBeVisible();
  await expect(book(page)).toBeDisabled();
  // Taking the waiting message back returns the card to use, with its entries.
  await page.getByRole('button', { name: 'Cancel this message' }).click();
  await expect(book(page)).toBeEnabled();
  await expect(field(page, 'Name')).toHaveValue('Ann');
  await context.setOffline(false);
  await page.reload();
  // The press has neither used up the draft nor removed it from storage.
  await expect(field(page, 'Name')).toHaveValue('Ann');

  const refusal = { error: { code: 'invalid_request', message: 'Refused' } };
  // Unlike the lost signal, this is an answer, and a refusal. The message stays as "Not sent",
  // even over a reload, until it is deleted by hand.
  await control.fault({ kind: 'answer', on: '/chat/stream', status: 400, body: refusal });
  await book(page).click();
  await expect(page.getByText('Not sent')).toBeVisible();
  await page.reload();
  await expect(field(page, 'Name')).toHaveValue('Ann');
  await expect(time(page, '18:00')).toBeChecked();
  await page.getByRole('button', { name: 'Delete this message' }).click();
  await book(page).click();
  await expect(page.getByText('Booked: a table for 2 at 18:00.')).toBeVisible();
});

test('a card that can’t be drawn says so, and takes nothing with it', async ({ page }) => {
  await send(page, 'Show me a broken card');
  // The text and the other parts of the same chat still show beside the card that failed.
  await expect(page.getByText('A walk through the hall.')).toBeVisible();
  await expect(page.getByText("This card can't be shown")).toBeVisible();
  await expect(page.getByText('ahead of its time')).toBeVisible();
});

test('a merge is settled partly by hand, left, scrolled away and sent', async ({ page, control }) => {
  await send(page, 'Then merge the branches');
  await expect(page.getByText('Tell me what to keep')).toBeVisible();
  await idle(page);
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const file = page.getByRole('button', { name: 'packing-list.md' });
  const editor = field(page, 'Edit 2');

  await file.click();
  await press('Keep theirs, 1');
  await press('Edit, 2');
  await editor.fill('- Earplugs, and a blanket');
  // Closes the file while the second conflict is typed but not yet saved. That unsaved text is
  // what has to survive.
  await press('Done');

  // The long answer pushes the card off the screen, and leaving the chat then takes it out of the
  // page.
  await send(page, 'Now a long answer, please');
  await idle(page);
  await expect(file).not.toBeInViewport();
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('link', { name: 'Chats' }).click();
  await expect(file).toHaveCount(0);
  await page.getByRole('link', { name: 'Please book a table' }).first().click();
  // Hovering scrolls the card back into view.
  await page.getByText('Tell me what to keep').filter({ visible: true }).hover();
  await file.click();
  await expect(editor).toHaveValue('- Earplugs, and a blanket');
  await press('Save, 2');
  await press('Keep both, 3');
  await expect(page.getByText('3 of 3 resolved')).toBeVisible();
  await press('Done');
  await press('Merge');
  await expect(page.getByText('The packing list is one again.').last()).toBeVisible();
  // The three presses in order: "Keep theirs, 1" is the departure, the edit saved as 2 is the bed,
  // and "Keep both, 3" is the breakfast. It is compared as plain text, so the order of the keys
  // counts too.
  const picks =
    '{"departure":"theirs","bed":{"choice":"edit","lines":["- Earplugs, and a blanket"]},"breakfast":"both"}';
  expect((await control.messages()).at(-1)?.text).toContain(`with {"list":${picks}}`);
});
