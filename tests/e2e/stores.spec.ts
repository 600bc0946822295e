import type { Page } from '@playwright/test';
import { buildBeside, expect, signIn, test } from './app';
import { pressCalmly } from './look-at';
import { act } from './on-screen';

// In this build the page's own question stands in for the fingerprint.
test.use({ web: buildBeside('e2e') });

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).locator('visible=true').first();
const says = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).locator('visible=true').first()).toBeVisible();

test('a store is connected by its own page, and again by a token', async ({ page }) => {
  await signIn(page);
  await page.goto('/shopify');
  await button(page, 'Connect another store').click();
  await page.getByRole('textbox', { name: 'Shop domain' }).fill('https://Beach-Goods.myshopify.com/admin');
  await says(page, 'Will connect beach-goods.myshopify.com');

  // Closing the page connects nothing, and says so.
  const opened = page.waitForEvent('popup');
  await button(page, 'Connect with Shopify').click();
  await (await opened).close();
  await says(page, /^The store isn't connected yet/);
  const again = page.waitForEvent('popup');
  await button(page, 'Connect with Shopify').click();
  await (await again).getByRole('button', { name: 'Install with less' }).click();
  await expect(page).toHaveURL(/\/shopify\/[\w-]+$/);
  await says(page, 'Needs new permissions');

  // Whoever allows no more than before goes on, too.
  await button(page, 'Reconnect').click();
  const same = page.waitForEvent('popup');
  await button(page, 'Connect with Shopify').click();
  await (await same).getByRole('button', { name: 'Install with less' }).click();
  await says(page, 'Needs new permissions');

  // It lacks something, so it's connected once more, in the other way.
  await button(page, 'Reconnect').click();
  await expect(page.getByRole('textbox', { name: 'Shop domain' })).toHaveValue('beach-goods.myshopify.com');
  await button(page, 'Use a custom app token instead').click();
  const token = page.getByRole('textbox', { name: 'Admin API access token' });
  await token.fill('nonsense');
  await says(page, /^That doesn't look like an Admin API token/);
  await button(page, 'Connect with token').click();
  await says(page, /^Shopify rejected that token/);
  await token.fill(' shpat_0123456789abcdef0123456789abcdef ');
  await button(page, 'Connect with token').click();
  await says(page, 'Connected with a custom app token');
  await says(page, 'Ruvo can read and change this store.');
});

test('changes are allowed and refused while others arrive', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/shopify');
  await control.storeApproval({
    title: 'refund 12 orders',
    risk: 'high',
    details: ['12 orders, $20.00 each'],
  });
  await act(page, ['Review and approve']);
  await says(page, /^You are about to allow: refund 12 orders/);

  // Whoever isn't recognized has allowed nothing.
  page.once('dialog', (question) => question.dismiss());
  await act(page, ["Confirm it's you"]);
  await says(page, 'Cancelled.');
  await control.storeApproval({ title: 'hide the mug', client: { kind: 'codex', label: 'Studio' } });
  const asked = page.waitForEvent('dialog').then(async (question) => {
    await question.accept();
    return question.message();
  });
  await act(page, ["Confirm it's you"]);
  expect(await asked).toContain('Approve: refund 12 orders');
  await says(page, 'Approved');

  const mug = page.getByRole('group', { name: /Studio wants to hide the mug/ });
  await pressCalmly(mug.getByRole('button', { name: 'Deny' }));
  await expect(mug.getByText('Denied')).toBeVisible();
  await page.getByText('Harbour House Shop').click();
  await says(page, 'Hide the mug');
  await says(page, 'Refund 12 orders');
});

test('an old change is put back over newer ones, only by who has seen them', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/shopify/history');
  const forced: object[] = [];
  page.on('request', (request) => {
    if (request.url().includes('/restore')) forced.push(request.postDataJSON());
  });
  await button(page, 'Restore…').click();
  await says(page, '• Put back Beach towel, blue');
  await act(page, ['Cancel']);
  // Ana edits it only once somebody has looked at what will happen.
  const unchanged = { dryRun: true, wouldRestore: 1, conflicts: 0, changes: [] };
  await control.fault({ kind: 'answer', on: '/restore', status: 200, body: unchanged });
  await page.getByRole('button', { name: 'Restore…' }).last().click();
  await act(page, ['Restore']);
  await says(page, 'sections/banner.liquid was edited by Ana yesterday.');
  await says(page, 'The store changed since. Restore anyway only if you are sure.');

  // Before it is forced, somebody changes more.
  const step = { action: 'conflict', operation: 'update', label: 'Banner', note: 'Ana edited it again.' };
  const plan = { dryRun: true, wouldRestore: 0, conflicts: 1, changes: [{ steps: [step] }] };
  await control.fault({ kind: 'answer', on: '/restore', times: 2, status: 200, body: plan });
  await act(page, ['Restore anyway']);
  await says(page, 'Ana edited it again.');
  expect(forced).not.toContainEqual({ force: true });
  await act(page, ['Restore anyway']);
  await says(page, 'Restored. The restore is in your history.');
  await says(page, 'Restored: New banner on the home page');
  expect(forced.filter((how) => !('dryRun' in how))).toEqual([{ force: false }, { force: true }]);
});

test('what came of a restore is told, wherever its row and its reader went', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/shopify');
  await page.getByText('Harbour House Shop').click();
  // The last of the newest three: a fourth takes its place.
  await page.getByRole('button', { name: 'Restore…' }).last().click();
  const restore = page.getByRole('button', { name: 'Restore anyway' });
  const before = await restore.boundingBox();
  const storeId = new URL(page.url()).pathname.split('/').at(-1);
  await control.pushEvent('shopify_change', { id: 'mug', storeId, seq: 99, title: 'Hide the mug' });
  await page.waitForTimeout(500);
  expect(await restore.boundingBox()).toEqual(before);
  await act(page, ['Restore anyway']);
  await says(page, 'Restored. The restore is in your history.');
  await says(page, /^Restored: /);
  await says(page, 'Hide the mug');

  await button(page, 'Restore…').click();
  await says(page, 'Restore preview (nothing changed yet)');
  await control.fault({ on: '/restore', kind: 'delay', ms: 1000 });
  await act(page, ['Restore']);
  await button(page, 'Back').click();
  await expect(page.getByTestId('toast')).toContainText('Restored. The restore is in your history.');
});

test('an idea is sent as it is tapped', async ({ page }) => {
  await signIn(page);
  await page.goto('/shopify/launcher');
  await button(page, /^Ask: Give me a snapshot/).click();
  await says(page, /^Got it: “Give me a snapshot/);
});

test('a coding agent gets a token once, works on a task, and is revoked', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/shopify/agents');
  await button(page, 'Connect Codex').click();
  await page.getByRole('textbox', { name: 'Connection name' }).fill('Studio');
  // A second connection's token would be shown to nobody.
  await button(page, 'Create connection').evaluate((create: HTMLElement) => {
    create.click();
    create.click();
  });
  await says(page, 'Copy this now. It is shown once.');
  // A switch to dark would take it away for good.
  await page.emulateMedia({ colorScheme: 'dark' });
  await page.waitForTimeout(1000);
  await says(page, 'Copy this now. It is shown once.');
  await page.emulateMedia({ colorScheme: 'light' });
  await expect(page.getByText(/^Codex · mrv_sa_/)).toHaveCount(1);
  await expect(page.getByText(/mrv_sa_[\w-]{43}/)).toHaveCount(0);
  await button(page, 'Reveal').click();
  await says(page, /^mrv_sa_[\w-]{43}$/);
  await button(page, 'I have copied it').click();
  await button(page, 'Yes, I saved it').click();
  await expect(page.getByText(/mrv_sa_[\w-]{43}/)).toHaveCount(0);

  const { id } = await control.delegateCoding('Make the menu stick');
  await says(page, 'Waiting for an agent');
  await control.workOnCoding(id, 'Reading the theme');
  await says(page, 'Reading the theme');
  await act(page, ['Cancel task*']);
  await says(page, 'Cancelled');

  await button(page, 'Revoke').click();
  await says(page, /^Revoke Studio\?/);
  await page.getByRole('button', { name: 'Revoke', exact: true }).click();
  await says(page, 'Revoked');

  // A token that opens nothing any more is shown to nobody.
  await button(page, 'Connect Codex').click();
  await button(page, 'Create connection').click();
  await says(page, 'Copy this now. It is shown once.');
  await button(page, 'Revoke').click();
  await page.getByRole('button', { name: 'Revoke', exact: true }).click();
  await expect(button(page, 'Connect Codex')).toBeVisible();
});
