import { randomBytes } from 'node:crypto';
import type { Locator, Page } from '@playwright/test';
import { expect, fillIn, signIn, test } from './app';
import { pressCalmly } from './look-at';

const says = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).locator('visible=true').first()).toBeVisible();
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).locator('visible=true').first();
const chosen = (page: Page, name: string) => page.getByRole('radio', { name, checked: true });

const mailedCode = async (sheet: Locator) =>
  /\d{6}/.exec((await sheet.getByText(/^Staging code/).textContent()) ?? '')?.[0] ?? '';

/** The server does what it is asked, but nobody hears of it. */
const loseAnswers = (page: Page, url: string) =>
  page.route(url, async (route) => {
    if (route.request().method() === 'GET') return route.continue();
    await route.fetch();
    await route.abort();
  });

test('what is chosen here counts everywhere, and never what was chosen offline', async ({
  page,
  context,
  browser,
  baseURL,
}) => {
  await signIn(page);
  await page.goto('/settings/approvals');
  await expect(chosen(page, 'Smart')).toBeVisible();
  await page.getByRole('radio', { name: 'Ask every time' }).click();
  const perMonth = page.getByRole('textbox', { name: 'Per month' });
  await perMonth.fill('1,500');
  await page.getByRole('textbox', { name: /^Per purchase/ }).fill('12,5');
  await says(page, 'Nothing was changed. Write an amount like 1500 or 12.50.');
  await expect(perMonth).toHaveValue('500');
  await perMonth.fill('750');
  // Who leaves the page has written what they meant.
  await button(page, 'Back').click();

  const other = await browser.newPage({ baseURL });
  await signIn(other);
  await other.goto('/settings/approvals');
  await expect(chosen(other, 'Ask every time')).toBeVisible();
  await expect(other.getByRole('textbox', { name: /^Per purchase/ })).toHaveValue('12.5');
  await expect(other.getByRole('textbox', { name: 'Per month' })).toHaveValue('750');

  await page.goto('/settings/approvals');
  await expect(chosen(page, 'Ask every time')).toBeVisible();
  const isTold = async () => {
    const dialog = page.getByRole('dialog', { name: "Couldn't save" });
    await dialog.getByRole('button', { name: 'OK' }).click();
  };
  await context.setOffline(true);
  await page.getByRole('radio', { name: 'Auto' }).click();
  await isTold();
  await expect(chosen(page, 'Ask every time')).toBeVisible();
  await perMonth.fill('77');
  await perMonth.press('Enter');
  await isTold();
  await expect(perMonth).toHaveValue('750');
  await page.getByRole('textbox', { name: /^Per purchase/ }).fill('5');
  await button(page, 'Back').click();
  await isTold();

  const asked: string[] = [];
  page.on('request', (request) => asked.push(`${request.method()} ${new URL(request.url()).pathname}`));
  await context.setOffline(false);
  await expect.poll(() => asked).toContain('GET /healthz');
  expect(asked).not.toContain('PATCH /v1/settings');
  await other.reload();
  await expect(chosen(other, 'Ask every time')).toBeVisible();
  await expect(other.getByRole('textbox', { name: /^Per purchase/ })).toHaveValue('12.5');
  await other.close();
});

test('whatever an account can choose holds on its other devices', async ({
  page,
  browser,
  baseURL,
  control,
}) => {
  const connected = { claude_code: true, codex: true };
  const body = { engine: 'claude_code', connected };
  await control.fault({ on: 'GET /v1/coding/engine', kind: 'answer', status: 200, body, times: 1000 });
  const other = await browser.newPage({ baseURL });
  for (const device of [page, other]) await signIn(device);
  const field = (device: Page, name: string) =>
    device.getByRole('switch', { name }).or(device.getByRole('radio', { name }));
  for (const [section, ...names] of [
    ['notifications', 'Quiet hours', 'Hide message text on the lock screen'],
    ['devices', 'Keep awake', 'Best of two', 'Codex'],
  ] as const) {
    for (const device of [page, other]) await device.goto(`/settings/${section}`);
    const before = new Map<string, boolean>();
    for (const name of names) {
      await expect(field(other, name)).toBeEnabled();
      before.set(name, await field(other, name).isChecked());
      const saved = page.waitForResponse((answer) => answer.request().method() === 'PATCH' && answer.ok());
      await field(page, name).click();
      await saved;
    }
    await other.reload();
    for (const [name, was] of before) await expect(field(other, name), name).toBeChecked({ checked: !was });
  }

  for (const device of [page, other]) await device.goto('/settings/account');
  const isFirst = (device: Page, way: string) =>
    expect(device.getByRole('button', { name: `Move ${way} up` })).toBeDisabled();
  await isFirst(other, 'Ruvo saved card');
  await button(page, 'Move Merchant API balance up').click();
  await isFirst(page, 'Merchant API balance');
  await expect
    .poll(async () => {
      await other.reload();
      return other.getByRole('button', { name: 'Move Merchant API balance up' }).isDisabled();
    })
    .toBe(true);
  await other.close();
});

test('Ruvo is kept awake by its own clock, however wrong this one is', async ({ page }) => {
  const hour = 3_600_000;
  await page.clock.install({ time: Date.now() - 10 * hour });
  await signIn(page);
  await page.goto('/settings/devices');
  const isAwake = page.getByRole('switch', { name: 'Keep awake' });
  const saved = page.waitForRequest((request) => request.method() === 'PATCH');
  await isAwake.click();
  const { keepAwakeUntil } = (await saved).postDataJSON();
  expect(Math.round((Date.parse(keepAwakeUntil) - Date.now()) / hour)).toBe(8);
  await expect(isAwake).toBeChecked();
});

test('a limit is saved, though it looks as if it was already: another device may have changed it', async ({
  page,
}) => {
  await signIn(page);
  await page.goto('/settings/approvals');
  const perMonth = page.getByRole('textbox', { name: 'Per month' });
  await perMonth.fill('');
  await perMonth.fill('500');
  const sent = page.waitForRequest((request) => request.method() === 'PATCH');
  await perMonth.press('Enter');
  expect((await sent).postDataJSON()).toEqual({ spendCapMonthly: 500 });
});

test('a limit that can’t be read says so, though its page is left at once', async ({ page }) => {
  await signIn(page);
  await page.goto('/settings');
  await button(page, /^Approvals/).click();
  const perMonth = page.getByRole('textbox', { name: 'Per month' });
  await perMonth.fill('1,500');
  await button(page, 'Back').click();
  const told = page.getByRole('dialog', { name: 'Spending limits' });
  await told.getByRole('button', { name: 'OK' }).click();
  await button(page, /^Approvals/).click();
  await expect(perMonth).toHaveValue('500');
});

test('quiet hours that couldn’t be saved stay on, and are saved with the next visit', async ({
  page,
  context,
}) => {
  await signIn(page);
  await page.goto('/settings/notifications');
  const quiet = page.getByRole('switch', { name: 'Quiet hours' });
  const isSaved = () =>
    page.waitForResponse((answer) => answer.request().method() === 'PATCH' && answer.ok());
  for (const on of [true, false]) {
    const saved = isSaved();
    await quiet.click();
    await saved;
    await expect(quiet).toBeChecked({ checked: on });
  }
  await context.setOffline(true);
  await quiet.click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await context.setOffline(false);
  const saved = isSaved();
  await page.reload();
  expect((await saved).request().postDataJSON()).toMatchObject({ quiet: { on: true } });
  await expect(quiet).toBeChecked();
});

test('quiet hours that couldn’t be saved give way to those that another device has chosen since', async ({
  page,
  context,
  browser,
  baseURL,
}) => {
  const other = await browser.newPage({ baseURL });
  await Promise.all([signIn(page), signIn(other)]);
  await Promise.all([page.goto('/settings/notifications'), other.goto('/settings/notifications')]);
  const quiet = (on: Page) => on.getByRole('switch', { name: 'Quiet hours' });
  await expect(page.getByRole('switch', { name: /^Hide message text/ })).toBeEnabled();
  await context.setOffline(true);
  await quiet(page).click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await button(page, 'Later Quiet hours start').click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await quiet(other).click();
  const saved = other.waitForResponse((answer) => answer.request().postData()?.includes('06:30') === true);
  await button(other, 'Earlier Quiet hours end').click();
  await saved;
  await other.close();
  await context.setOffline(false);
  await page.reload();
  await expect(page.getByText('This was changed elsewhere. Look at it again.')).toBeVisible();
  await expect(page.getByText('6:30 AM')).toBeVisible();
  await expect(page.getByText('10:00 PM')).toBeVisible();
});

test('quiet hours whose answers got lost aren’t taken for another device’s', async ({ page, context }) => {
  await signIn(page);
  await page.goto('/settings/notifications');
  await expect(page.getByRole('switch', { name: /^Hide message text/ })).toBeEnabled();
  let isSent = false;
  await page.route('**/v1/settings/notify', async (route) => {
    if (route.request().method() === 'PATCH') {
      await route.fetch();
      isSent = true;
    }
    return isSent ? route.abort() : route.continue();
  });
  await page.getByRole('switch', { name: 'Quiet hours' }).click();
  await says(page, 'This may have gone through.');
  await context.setOffline(true);
  await button(page, 'Later Quiet hours start').click();
  // What is written is kept as soon as its writer pauses.
  await page.waitForTimeout(700);
  await page.unrouteAll();
  await context.setOffline(false);
  const saved = page.waitForResponse((answer) => answer.request().method() === 'PATCH' && answer.ok());
  // Nor after another start.
  await page.reload();
  expect((await saved).request().postDataJSON()).toMatchObject({ quiet: { on: true, start: '22:30' } });
  await expect(page.getByText('10:30 PM')).toBeVisible();
});

test('a page that can’t be drawn says so, and leads back', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/settings');
  const body = [{ id: 'odd', name: 'Odd', platform: 'browser', os: 5 }];
  await control.fault({ on: 'GET /v1/devices', kind: 'answer', status: 200, body, times: 100 });
  await button(page, /^Devices/).click();
  await says(page, "This page didn't load");
  await says(page, 'Go back and open it again.');
  await button(page, 'Back').click();
  await expect(page).toHaveURL('/settings');
});

test('a newcomer finds in two presses how to be asked less, and who reads their mail', async ({ page }) => {
  await signIn(page);
  await page.goto('/settings');
  await button(page, /^Approvals/).click();
  await page.getByRole('radio', { name: 'Auto' }).click();
  await says(page, 'Never asks. Paying still needs your approval.');

  await page.goto('/connections');
  const google = page.waitForEvent('popup');
  await button(page, 'Connect. Google').click();
  await (await google).getByRole('button', { name: 'Allow', exact: true }).click();
  await expect(button(page, 'Permissions. Google')).toBeVisible();
  await page.goto('/settings');
  await button(page, /^Connections/).click();
  await button(page, 'Permissions. Google').click();
  await expect(button(page, 'Disconnect. Google')).toBeVisible();
});

test('what was done is not called failed because its answer got lost', async ({ page }) => {
  await signIn(page);
  const say = (name: string) => page.getByRole('dialog').getByRole('button', { name }).click();

  await page.goto('/settings/account?password=1');
  await loseAnswers(page, '**/v1/me/password');
  await page.getByLabel('Current password').fill('ruvo-at-home');
  await page.getByLabel('New password').fill('a better one');
  await say('Save password');
  await says(page, /^Can’t reach the server/);
  await page.unroute('**/v1/me/password');
  await say('Save password');
  await says(page, 'Password changed');
  await say('OK');
  await loseAnswers(page, '**/v1/orgs/current/leave');
  // It lies where "OK" was.
  await pressCalmly(button(page, 'Leave organization'));
  await say('Leave');
  await says(page, /^Join /);
  await expect(page.getByText("Couldn't leave")).toHaveCount(0);

  await page.goto('/settings/credentials');
  await loseAnswers(page, '**/v1/vault/*');
  await button(page, /^Delete/).click();
  await say('Delete');
  await says(page, 'Nothing saved yet');

  await page.goto('/settings/devices');
  await loseAnswers(page, '**/v1/devices/*');
  await button(page, /^Revoke. Robin/).click();
  await say('Revoke');
  await expect(page.getByText(/Robin’s laptop/)).toHaveCount(0);

  await page.goto('/activity');
  await loseAnswers(page, '**/v1/connections/*');
  await button(page, /^Disconnect. Shopify/).click();
  await say('Disconnect');
  await says(page, 'No apps connected.');
});

test('a forgotten password is replaced by way of a code', async ({ page }) => {
  await signIn(page);
  await page.goto('/settings/account?password=1');
  const sheet = page.getByRole('dialog', { name: 'Change password' });
  await sheet.getByLabel('Current password').fill('no idea');
  await sheet.getByLabel('New password').fill('a better one');
  await sheet.getByRole('button', { name: 'Save password' }).click();
  await expect(sheet.getByText('Wrong password.')).toBeVisible();
  await expect(sheet.getByLabel('Current password')).toHaveAttribute('aria-invalid', 'true');
  await expect(sheet.getByLabel('New password')).toHaveAttribute('aria-invalid', 'false');
  await sheet.getByRole('button', { name: 'Use an email code instead' }).click();
  const code = sheet.getByLabel(/^Code sent to/);
  await code.fill((await mailedCode(sheet)).replace(/./g, (digit) => String(9 - Number(digit))));
  await sheet.getByRole('button', { name: 'Save password' }).click();
  await expect(code).toHaveAttribute('aria-invalid', 'true');
  await sheet.getByRole('button', { name: 'Send a new code' }).click();
  await expect(code).toHaveValue('');
  await code.fill(await mailedCode(sheet));
  await sheet.getByRole('button', { name: 'Save password' }).click();
  await expect(sheet).toHaveCount(0);
  await says(page, 'Password changed');
  await page.reload();
  await expect(sheet).toHaveCount(0);
});

test('a new account confirms its address', async ({ page, control }) => {
  const device = { name: 'Web', platform: 'web', publicKey: randomBytes(32).toString('base64url') };
  const ada = { email: 'ada@example.org', password: 'ada’s own one', name: 'Ada', device };
  await expect(await page.request.post('/v1/auth/signup', { data: ada })).toBeOK();
  await page.goto('/');
  await page.getByRole('textbox', { name: 'Email' }).fill(ada.email);
  await page.getByLabel('Password', { exact: true }).fill(ada.password);
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await page.waitForURL((url) => !url.pathname.includes('sign-in'));
  await page.goto('/settings/account');
  await button(page, /^Confirm your email/).click();
  const sheet = page.getByRole('dialog', { name: 'Confirm your email' });
  await sheet.getByLabel('Code', { exact: true }).fill(await mailedCode(sheet));
  await control.fault({ on: 'POST /v1/auth/email/verify ', kind: 'answer', status: 504, isDone: true });
  await page.keyboard.press('Enter');
  await says(page, 'Email confirmed');
  await expect(button(page, /^Confirm your email/)).toHaveCount(0);
});

test('an old phone is signed out, and all of the data taken along', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/settings');
  await button(page, /^Devices/).click();
  await button(page, /^Revoke. Robin/).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Revoke' }).click();
  await expect(page.getByText('Robin’s laptop')).toHaveCount(0);

  await control.speed(100);
  await page.goto('/settings/approvals');
  await button(page, /^Download your data/).click();
  await says(page, /^Preparing/);
  await page.reload();
  await says(page, /^Ready to download \(1 KB\)/);
  await control.fault({ on: '/download ', kind: 'silence' });
  await button(page, /^Download your data/).click();
  await button(page, 'Stop. Download your data').click();
  await control.expireTokens();
  const download = page.waitForEvent('download');
  await button(page, /^Download your data/).click();
  expect((await download).suggestedFilename()).toMatch(/^ruvo-ai-data-[\d-]{10}\.zip$/);
  await control.fault({ on: '/download ', kind: 'answer', status: 404 });
  await button(page, /^Download your data/).click();
  await says(page, /^This download has expired/);
});

test('a deleted account is gone, and nothing of it is left', async ({ page }) => {
  await signIn(page);
  await page.goto('/settings/approvals');
  await button(page, /^Download your data/).click();
  await says(page, /^Preparing/);
  await page.goto('/settings/appearance');
  await page.getByRole('switch', { name: 'Haptics' }).click();
  await page.goto('/settings/danger');
  await button(page, 'Delete account').click();
  const sheet = page.getByRole('dialog', { name: 'Delete account' });
  await expect(sheet.getByText('Your data download will be deleted, too. Save it first.')).toBeVisible();
  const remove = sheet.getByRole('button', { name: 'Delete my account' });
  await sheet.getByLabel(/^Type robin@example.com/).fill(' Robin@Example.com ');
  await expect(remove).toBeDisabled();
  await sheet.getByLabel(/^Password, or/).fill('wrong');
  await remove.click();
  await expect(sheet.getByText('Wrong password.')).toBeVisible();
  await sheet.getByLabel(/^Password, or/).fill('ruvo-at-home');
  await remove.click();
  await expect(page).toHaveURL(/\/sign-in/);
  // What belongs to the device stays.
  expect(await page.evaluate(() => ({ ...localStorage }))).toEqual({
    'ostrel.haptics.enabled': '0',
    'ostrel.onboarding.v1': '{"seen":true}',
  });
  const secrets = () => {
    const opening = indexedDB.open('ruvo');
    return new Promise((resolve) => {
      opening.onsuccess = () => {
        const reading = opening.result.transaction('secrets').objectStore('secrets').getAllKeys();
        reading.onsuccess = () => resolve(reading.result);
      };
    });
  };
  expect(await page.evaluate(secrets)).toEqual(['ostrel.deviceKey']);

  await fillIn(page);
  await says(page, 'Email or password is wrong.');
});
