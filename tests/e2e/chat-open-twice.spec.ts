/*
 * Opens one chat on several screens at once, in two tabs or twice within the history of one, and
 * checks that edits, drafts and the class a chat belongs to agree between them. Moving by the menu
 * keeps earlier screens alive underneath, whereas page.goto loads the app anew, and the tests
 * choose between the two on purpose. Because hidden screens repeat the same texts and buttons, the
 * helpers for these look at visible elements only.
 */
import type { Page } from '@playwright/test';
import { expect, isKept, send, signIn, test } from './app';
import { pressCalmly } from './look-at';

const QUESTION = 'How do we get from the airport to Alfama?';

const visible = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true });
/**
 * The name has to match in full, so "Approvals: Smart" doesn't find "Approvals: Smart · this
 * chat".
 */
const button = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true });
const field = (page: Page) => page.getByRole('textbox', { name: 'Message' }).filter({ visible: true });
const editing = (page: Page) => visible(page, 'Edit your message');

/** Goes there by the menu, which leaves the screens open that lie below. */
async function go(page: Page, name: string | RegExp) {
  const menu = page.getByRole('dialog', { name: 'Menu' });
  await button(page, 'Menu').click();
  // An entry may be a link or a button, so both are tried, and the first match is pressed.
  await menu.getByRole('link', { name }).or(menu.getByRole('button', { name })).first().click();
  await expect(menu).toHaveCount(0);
}

async function edit(page: Page, message: string) {
  const bubble = button(page, message);
  await bubble.focus();
  await bubble.press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'Edit' }).click();
  // The old text in the field is the sign that the edit has begun. A test that typed sooner could
  // have its text overwritten.
  await expect(field(page)).toHaveValue(message);
}

test('an edit begins and ends wherever its chat is open', async ({ page, context, control }) => {
  await control.speed(1000);
  await signIn(page);
  await go(page, /^A weekend in Lisbon/);
  const other = await context.newPage();
  await other.goto(page.url());
  // The chat is now open twice in this tab, with a new chat between, and a third time in the other
  // tab.
  await go(page, 'New chat');
  await go(page, /^A weekend in Lisbon/);

  await edit(page, QUESTION);
  await expect(editing(other)).toBeVisible();
  await button(page, 'Cancel').click();
  await expect(editing(other)).toHaveCount(0);
  await page.goBack();
  // Two steps back lead past the new chat to the first screen of the same chat, which must have
  // left the edit as well.
  await page.goBack();
  await expect(visible(page, QUESTION)).toBeVisible();
  await expect(editing(page)).toHaveCount(0);

  await edit(page, QUESTION);
  await field(page).fill('How do we get to Belém?');
  // Nothing has been sent yet: the unfinished text itself has to reach the other tab.
  await expect(field(other)).toHaveValue('How do we get to Belém?');
  await button(page, 'Send').click();
  await expect(editing(other)).toHaveCount(0);
  await send(other, 'And back?');
  await expect(other.getByText('Got it: “And back?')).toBeVisible();
  await expect(visible(other, 'How do we get to Belém?')).toBeVisible();

  // One whose text was emptied ends with the last screen.
  await edit(page, 'And back?');
  await field(page).fill('');
  // The other tab leaves the chat, and the step back takes this one off its last screen. Reopened,
  // the chat shows the old message and no edit.
  await other.goto('/');
  await page.goBack();
  await go(page, /^A weekend in Lisbon/);
  await expect(visible(page, 'And back?')).toBeVisible();
  await expect(editing(page)).toHaveCount(0);
});

test('a message that waits is rewritten in the same way on all screens', async ({ page, control }) => {
  await signIn(page);
  await button(page, 'Ask Ruvo anything').click();
  await control.speed(0.3);
  await send(page, 'Please write a long answer');
  await expect(page.getByText('Here is a plan').filter({ visible: true })).toBeVisible();
  // The reply has to go on for as long as the test lasts, or the second message would be sent
  // instead of waiting to be edited.
  await control.speed(0.05);
  await send(page, 'Also delete the old photos');
  await go(page, /^Please write a long answer/);
  await pressCalmly(button(page, 'Edit: Also delete the old photos'));
  const queued = page.getByRole('textbox', { name: 'Edit queued message' }).filter({ visible: true });
  await expect(queued).toBeFocused();
  await queued.fill('Also sort the old photos');
  // Back on the first screen of this chat, the text that was typed on the second has to be there
  // unsaved.
  await page.goBack();
  await expect(queued).toHaveValue('Also sort the old photos');
  await pressCalmly(button(page, 'Save'));
  await expect(visible(page, 'Also sort the old photos')).toBeVisible();
});

test('a new chat knows nothing of what another was to be about, or might do', async ({ page, control }) => {
  await control.speed(1000);
  await signIn(page);
  const chooseAuto = async () => {
    // Since the name is exact, this press also proves that the chat began with the default and not
    // with an earlier Auto.
    await button(page, 'Approvals: Smart').click();
    await page.getByRole('radio', { name: 'Auto' }).click();
    await page.keyboard.press('Escape');
    await expect(button(page, 'Approvals: Auto · this chat')).toBeVisible();
  };
  await page.goto('/learn/class/physics-10b');
  await button(page, 'Ask Ruvo').click();
  const about = visible(page, 'Physics 10b');
  await expect(about).toBeVisible();
  await chooseAuto();
  await go(page, 'New chat');
  await expect(about).toHaveCount(0);
  await chooseAuto();
  await go(page, /^A weekend in Lisbon/);
  await go(page, 'New chat');
  await expect(button(page, 'Approvals: Smart')).toBeVisible();
  await send(page, 'I feel unwell');
  await expect(page.getByText('Got it: “I feel unwell').filter({ visible: true })).toBeVisible();
  // The list must have one entry and no more, so nothing was sent from the chats that were left.
  expect(await control.messages()).toEqual([expect.objectContaining({ mode: 'smart' })]);
  // The class must be missing altogether, not merely be empty.
  expect((await control.messages())[0]).not.toHaveProperty('edu');
});

test('what is half written for a class waits there, and nothing private comes into it', async ({
  page,
  control,
}) => {
  await control.speed(1000);
  await signIn(page);
  const askInClass = async () => {
    await page.goto('/learn/class/physics-10b');
    await button(page, 'Ask Ruvo').click();
    await expect(visible(page, 'Physics 10b')).toBeVisible();
  };
  await askInClass();
  await field(page).fill('What is a lever');
  await go(page, 'New chat');
  await expect(field(page)).toHaveValue('');
  await field(page).fill('I feel unwell and');
  // askInClass loads the app anew, so the draft has to be stored before that.
  await isKept(page, 'I feel unwell and');
  await askInClass();
  await expect(field(page)).toHaveValue('What is a lever');
  await button(page, 'Send').click();
  await expect(page.getByText('Got it: “What is a lever').filter({ visible: true })).toBeVisible();
  await go(page, 'New chat');
  // Sending the question of the class must not empty the draft that belongs to the other chat.
  await expect(field(page)).toHaveValue('I feel unwell and');
});

test('a chat of a class stays one wherever it is open', async ({ page, control }) => {
  await control.speed(1000);
  await signIn(page);
  await page.goto('/learn/class/physics-10b');
  await button(page, 'Ask Ruvo').click();
  await expect(visible(page, 'Physics 10b')).toBeVisible();
  await send(page, 'What is a force?');
  await expect(page.getByText('Got it: “What is a force?').filter({ visible: true })).toBeVisible();
  await go(page, 'New chat');
  await expect(visible(page, 'Physics 10b')).toHaveCount(0);
  await go(page, /^What is a force/);
  await expect(visible(page, 'Physics 10b')).toBeVisible();
  await send(page, 'And a mass?');
  await expect(page.getByText('Got it: “And a mass?').filter({ visible: true })).toBeVisible();
  const edu = { mode: 'socratic', classId: 'physics-10b' };
  // The second message was sent from a screen opened by the menu, and must carry the same class as
  // the first.
  expect(await control.messages()).toMatchObject([{ edu }, { edu }]);
});
