/*
 * Follows a team of helpers from the choice of team to its end: questions, answers, approvals, a
 * lost answer and stopping. Before each test the service is sped up and a new chat is opened; both
 * tests then send the same request and pick Smart team.
 */
import type { Page } from '@playwright/test';
import { expect, send, signIn, test } from './app';
import { lookAt } from './look-at';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const team = (page: Page) => page.getByRole('group', { name: 'Helpers working on this' });

test.beforeEach(async ({ page, control }) => {
  await control.speed(10);
  await signIn(page);
  await page.goto('/session/new');
});

/**
 * A countdown is running that would pick the team by itself, so the press has to come before it
 * ends.
 */
async function chooseSmartTeam(page: Page) {
  await expect(page.getByRole('timer')).toHaveText(/Picking “Smart team” in \d+ s/);
  await lookAt(button(page, 'Smart team (cheaper)'));
  await button(page, 'Smart team (cheaper)').click();
}

test('a team asks, is answered, asks for an OK, and is stopped', async ({ page }) => {
  await send(page, 'Help me plan the party');
  await chooseSmartTeam(page);
  await expect(page.getByText('You chose Smart team.')).toBeVisible();
  await expect(team(page)).toContainText('Working · 3 helpers · Smart team · 3 of 3 helpers');

  await expect(page.getByText('Waiting for your answer')).toBeVisible();
  await page.getByRole('textbox', { name: 'Answer' }).fill('In a garden, with a tent');
  // More than one button can be called Send; the first here is the one that sends the answer.
  await button(page, 'Send').first().click();
  await expect(page.getByText('You answered: In a garden, with a tent')).toBeVisible();
  // The reply still goes on, and asks by itself.
  await expect(page.getByText('Adds the day to your calendar', { exact: true })).toBeVisible();
  await expect(page.getByText('Waiting for your answer')).toBeVisible({ timeout: 1000 });
  await page.waitForTimeout(5000);
  // Still exactly one after five seconds: the waiting request may neither vanish nor be shown
  // twice.
  await expect(page.getByText('Adds the day to your calendar', { exact: true })).toHaveCount(1);
  const allow = page.getByRole('button', { name: 'Allow once' });
  await lookAt(allow);
  // Pressed by key, because the place the focus goes to next is part of what is checked.
  await allow.press('Enter');
  // The same key, pressed once more, would otherwise end the team.
  await expect(page.locator(':focus')).toContainText('Allowed once');
  await expect(page.getByText('Waiting for your answer')).toHaveCount(0, { timeout: 2000 });
  await expect(page.getByText('Read the small print of the contract', { exact: true })).toBeVisible();

  // The reply is over, and one helper goes on.
  await expect(page.getByText('One helper still writes to them')).toBeVisible();
  const approval = page.getByRole('heading', { name: 'A helper needs your OK' });
  await expect(approval).toBeVisible();
  await expect(page.getByText('Sends an e-mail in your name', { exact: true })).toBeVisible();
  await lookAt(button(page, 'Allow once'));
  await button(page, 'Allow once').press('Enter');
  await expect(approval).toHaveCount(0);
  // With the approval gone its button is gone too, and the focus must land on the team and not get
  // lost.
  await expect(team(page)).toBeFocused();

  await button(page, 'Stop all').click();
  await expect(team(page)).toContainText('Stopped');
  await expect(button(page, 'Stop all')).toHaveCount(0);
});

test('an answer that gets lost stays in its field, also when its team has ended', async ({
  page,
  control,
}) => {
  await send(page, 'Help me plan the party');
  await chooseSmartTeam(page);
  const field = page.getByRole('textbox', { name: 'Answer' });
  await field.fill('In a garden');
  // Fails one answer. The text has to outlast the failure, the reload and the end of the team,
  // where it moves from the field to a `Not sent` notice.
  await control.fault({ kind: 'answer', on: '/answer', status: 500 });
  await field.press('Enter');
  await expect(page.getByText('Couldn’t send your answer. Try again.')).toBeVisible();
  await expect(field).toHaveValue('In a garden');

  await page.reload();
  await expect(field).toHaveValue('In a garden');
  await button(page, 'Stop all').click();
  await expect(page.getByText('Not sent')).toBeVisible();
  await expect(page.getByText('In a garden', { exact: true })).toBeVisible();
  await expect(team(page)).toContainText('Stopped');
  await expect(page.getByText('Waiting for your answer')).toHaveCount(0);
  await button(page, 'Dismiss').click();
  await expect(page.getByText('Not sent')).toHaveCount(0);

  // The reply is seen, and the helpers are there for whoever asks.
  const helper = page.getByText('Compare three caterers');
  await expect(helper).toHaveCount(0);
  // The button needs no name, because by now the group must hold just one; a click on several
  // matches would throw.
  await team(page).getByRole('button').click();
  await expect(helper).toBeVisible();
});
