import type { Page } from '@playwright/test';
import { expect, goToChats, isKept, signIn, test } from './app';

const note = (page: Page) => page.getByRole('textbox', { name: 'Describe the problem' });
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function reportFromSettings(page: Page) {
  await press(page, 'Menu');
  await page.getByRole('link', { name: /Settings/ }).click();
  await press(page, 'Report a problem');
}

test('a report holds what finds the fault, and no secret', async ({ page, control }) => {
  await signIn(page);
  await reportFromSettings(page);
  await expect(page.getByRole('button', { name: 'Send report' })).toBeDisabled();
  await note(page).fill(
    'The list jumps.\nToken ghp_abcdefghijklmnopqrstuvwxyz012345, my password is ruvo-at-home, card 4242 4242 4242 4242. Since Monday.',
  );
  await press(page, 'Send report');
  await expect(page.getByText('We got your report. Thank you for telling us.')).toBeVisible();
  await press(page, 'Done');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  const [report] = await control.reports();
  expect(report).toMatchObject({
    kind: 'problem',
    note: 'The list jumps. Token [hidden], my password is [hidden], card [hidden]. Since Monday.',
    env: { platform: 'web', screen: '/settings', signedIn: true, online: true, instanceStatus: 'running' },
  });
});

test('without signal the note stays until it has arrived, and it arrives once', async ({
  page,
  context,
  control,
}) => {
  await signIn(page);
  await reportFromSettings(page);
  await note(page).fill('The list jumps.');
  await isKept(page, 'The list jumps.');
  await page.reload();
  await press(page, 'Report a problem');
  await expect(note(page)).toHaveValue('The list jumps.');
  // It arrives, but the answer gets lost.
  await control.fault({ kind: 'cut', on: 'POST /v1/feedback', after: 0, how: 'torn' });
  await press(page, 'Send report');
  await expect(page.getByText("No signal, so this couldn't be sent.")).toBeVisible();
  await expect(page.getByRole('button', { name: 'Email us' })).toBeEnabled();
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await press(page, 'Copy details');
  await expect(page.getByRole('button', { name: 'Copied' })).toBeVisible();
  const copied = await page.evaluate(() => navigator.clipboard.readText());
  expect(copied).toMatch(/^The list jumps\.\n\n— Details —\nApp: Ruvo AI /);

  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await press(page, 'Report a problem');
  await expect(note(page)).toHaveValue('The list jumps.');
  await press(page, 'Try sending again');
  await expect(page.getByText('We got your report.')).toBeVisible();
  expect(await control.reports()).toHaveLength(1);
});

test('an answer is reported by its id, with a note if somebody likes', async ({ page, control }) => {
  await signIn(page);
  await goToChats(page);
  await page.getByText('A weekend in Lisbon').click();
  await page.getByRole('button', { name: 'More' }).last().click();
  await press(page, 'Report this answer');
  await page
    .getByRole('dialog', { name: 'Report this answer?' })
    .getByText('Report this answer', { exact: true })
    .click();
  await expect(page.getByText('Not the answer itself.')).toBeVisible();
  await press(page, 'Send report');
  await expect(page.getByText('We got your report.')).toBeVisible();
  const [report] = await control.reports();
  expect(report).toMatchObject({ kind: 'content', note: '', env: { screen: '/session/:id' } });
  expect(report).toHaveProperty('messageId');
});
