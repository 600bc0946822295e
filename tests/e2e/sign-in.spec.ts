import { randomBytes } from 'node:crypto';
import type { Page } from '@playwright/test';
import { SEEDED } from '@ruvo/local-service/seed';
import { startLocalService } from '@ruvo/local-service/start';
import { expect, fillIn, signIn, signInFrom, test } from './app';
import { lookAt } from './look-at';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });
const says = (page: Page, text: string) => expect(page.getByText(text)).toBeVisible();
const home = (page: Page) => page.getByRole('heading', { name: /^Good (night|morning|afternoon|evening)/ });
const isHome = (page: Page) => expect(home(page)).toBeVisible();

/** The local service sends no mail. It shows the code on the page instead. */
async function mailedCode(page: Page): Promise<string> {
  const line = await page.getByText('Staging code: ').innerText();
  return line.replace(/\D/g, '');
}

test.describe('first start', () => {
  test.beforeEach(async ({ page }) => {
    await page.goto('/');
  });

  test('by password, after a wrong one', async ({ page }) => {
    await field(page, 'Email').fill(' Robin@Example.com ');
    await field(page, 'Email').press('Enter');
    await expect(field(page, 'Password')).toBeFocused();
    await page.keyboard.type('not this one');
    await page.keyboard.press('Enter');
    await says(page, 'Email or password is wrong.');
    await expect(field(page, 'Password')).toHaveValue('not this one');

    await field(page, 'Password').fill(SEEDED.password);
    await page.keyboard.press('Enter');
    await isHome(page);
  });

  test('as somebody new, who waits for their instance', async ({ page, control }) => {
    await button(page, 'Create account').click();
    await field(page, 'Name').fill('Ada Berg');
    await field(page, 'Email').fill(SEEDED.email);
    await field(page, 'Password').fill('a long one');
    await button(page, 'Create account').click();
    await says(page, 'That email already has an account. Sign in instead.');

    await field(page, 'Email').fill('ada@example.org');
    await button(page, 'Create account').click();
    await says(page, 'Setting up Ruvo…');

    await control.instance('waking', { position: 3, etaSec: 200 });
    await says(page, '2 ahead of you');
    await says(page, 'About 4 minutes');
    await control.instance('error');
    await says(page, 'Something went wrong starting Ruvo.');
    await lookAt(button(page, 'Try again'));
    await button(page, 'Try again').click();
    await says(page, 'Ruvo is ready, Ada');
    await isHome(page);
  });

  test('by an e-mailed code', async ({ page }) => {
    await button(page, 'Email me a code instead').click();
    await field(page, 'Email').fill('somebody@else.example');
    await button(page, 'Email me a code').click();
    await says(page, 'We sent a 6-digit code to somebody@else.example.');
    await button(page, 'Use a different email').click();
    await field(page, 'Email').fill(SEEDED.email);
    await page.keyboard.press('Enter');

    await expect(field(page, 'Code from your email')).toBeFocused();
    const first = await mailedCode(page);
    // A phone may close the page while its owner looks for the e-mail. The form is kept.
    await page.reload();
    await says(page, `We sent a 6-digit code to ${SEEDED.email}.`);
    await button(page, 'Send a new code').click();
    await says(page, `We sent a new code to ${SEEDED.email}. Earlier codes no longer work.`);
    await field(page, 'Code from your email').fill(first);
    await page.keyboard.press('Enter');
    await says(page, 'That code isn’t right. Check the latest email from Ruvo AI.');
    await field(page, 'Code from your email').fill(await mailedCode(page));
    await page.keyboard.press('Enter');
    await isHome(page);
  });

  test('by a code, where somebody else had set a password', async ({ page }) => {
    const device = { name: 'Another', platform: 'web', publicKey: randomBytes(32).toString('base64url') };
    const stranger = { email: 'ada@example.org', password: 'a stranger’s', name: 'Not Ada', device };
    await expect(await page.request.post('/v1/auth/signup', { data: stranger })).toBeOK();

    await button(page, 'Email me a code instead').click();
    await field(page, 'Email').fill(stranger.email);
    await page.keyboard.press('Enter');
    await field(page, 'Code from your email').fill(await mailedCode(page));
    await page.keyboard.press('Enter');
    await expect(page.getByRole('dialog', { name: 'Set a password' })).toBeVisible();
    await expect(button(page, 'Save password')).toBeDisabled();
    const asked = page.waitForResponse(/\/v1\/me\/password$/);
    await field(page, 'New password').fill('Ada’s own one');
    await page.keyboard.press('Enter');
    expect(await (await asked).json()).toMatchObject({ user: { hasPassword: true } });
    await expect(page).not.toHaveURL(/sign-in/);
  });

  test('with a forgotten password', async ({ page, control }) => {
    await page.setViewportSize({ width: 320, height: 400 });
    await field(page, 'Email').fill(SEEDED.email);
    await field(page, 'Password').fill('was it this?');
    await control.fault({ kind: 'delay', on: 'POST /v1/auth/login', ms: 300 });
    await page.keyboard.press('Enter');
    await button(page, 'Forgot password?').click();
    await expect(button(page, 'Email me a code')).toBeEnabled();
    await expect(page.getByText('Email or password is wrong.')).toBeHidden();

    await button(page, 'Email me a code').click();
    const code = await mailedCode(page);
    await field(page, 'Code from your email').fill('no one');
    await page.keyboard.press('Enter');
    await field(page, 'New password').fill('a new one');
    await page.keyboard.press('Enter');
    const lack = page.getByText('Enter the 6-digit code from the email.').filter({ visible: true });
    await expect(lack).toBeInViewport();
    await field(page, 'Code from your email').fill(code);
    await page.keyboard.press('Enter');
    await page.keyboard.press('Enter');
    await isHome(page);
  });

  /** Opens Google's page, and keeps it from signing in by itself this once. */
  async function openGoogle(page: Page): Promise<Page> {
    await page.context().route('**/oauth/google/page*', (route) => route.fulfill({ body: 'Google' }), {
      times: 1,
    });
    const opened = page.waitForEvent('popup');
    await button(page, 'Continue with Google').click();
    const google = await opened;
    await expect(google.getByText('Google')).toBeVisible();
    // It could lead the app's own window elsewhere.
    expect(await google.evaluate(() => window.opener)).toBeNull();
    return google;
  }

  test('through Google, at the second try', async ({ page }) => {
    await (await openGoogle(page)).close();
    await expect(button(page, 'Continue with Google')).toBeEnabled();
    await button(page, 'Continue with Google').click();
    await expect(home(page)).toBeVisible();
  });

  test('through Google, though the app has ended meanwhile, and on to where a link led', async ({ page }) => {
    await page.goto('/learn/join');
    const google = await openGoogle(page);
    await page.close();
    await google.reload();
    await expect(google.getByRole('heading', { name: 'Join a class' })).toBeVisible();
  });

  test('through a company, found by the address', async ({ page, control }) => {
    await button(page, 'Continue with SSO').click();
    await says(page, 'Enter your work email first.');
    await field(page, 'Email').fill('kim@example.org');
    const error = { code: 'sso_required', message: 'Your company is asked in vain.' };
    const on = 'GET /v1/sso/discover';
    await control.fault({ kind: 'answer', on, status: 403, body: { error }, times: 2 });
    await button(page, 'Continue with SSO').click();
    await says(page, error.message);
    await button(page, 'Continue with SSO').click();
    await says(page, "Your company doesn't use single sign-on with Ruvo AI.");

    await field(page, 'Email').fill('kim@company.example');
    await field(page, 'Password').fill('has none');
    await button(page, 'Sign in').click();
    await expect(page.getByText('Setting up Ruvo…')).toBeVisible();
  });

  test('on a server of one’s own', async ({ page }) => {
    const own = await startLocalService({ port: 0 });
    const { host, port } = new URL(own.url);
    // This server names another address for its parts than the one that is typed.
    await page.route(`${own.url}/.well-known/ruvo.json`, async (route) => {
      const response = await route.fetch();
      const elsewhere = { apiUrl: `http://localhost:${port}`, edgeUrl: `http://localhost:${port}` };
      await route.fulfill({ response, json: { ...(await response.json()), ...elsewhere } });
    });

    await button(page, 'Server: Ruvo Cloud').click();
    await page.getByRole('button', { name: 'Self-hosted server' }).click();
    const address = field(page, 'Server address');
    for (const [typed, problem] of [
      ['', 'Enter a server address.'],
      ['my server', 'That isn’t a server address. Enter something like ruvo.example.com.'],
      ['ruvo.ai', 'That address belongs to Ruvo Cloud. Choose Ruvo Cloud instead.'],
      ['127.0.0.1:1', 'Can’t reach that server. Check the address and that the server is running.'],
    ] as const) {
      await address.fill(typed);
      await page.keyboard.press('Enter');
      await says(page, problem);
    }
    await address.fill(host);
    await page.keyboard.press('Enter');
    await says(page, 'Trust this server?');
    await expect(button(page, 'Connect')).toBeDisabled();
    await page.getByRole('switch', { name: 'I trust these addresses too' }).click();
    await button(page, 'Connect').click();

    await expect(button(page, `Server: ${host}`)).toBeVisible();
    const asked = page.waitForRequest(`http://localhost:${port}/v1/auth/login`);
    await field(page, 'Email').fill(SEEDED.email);
    await field(page, 'Password').fill(SEEDED.password);
    await page.keyboard.press('Enter');
    await asked;
    await isHome(page);
    await own.close();
  });
});

test('a link with a code that nobody here asked for signs nobody in', async ({ page, control }) => {
  await page.goto('/auth/callback?exchange=someone-elses');
  await says(page, 'Sign-in link expired.');
  const sent = (await control.messages()).map((message) => JSON.stringify(message)).join();
  expect(sent).not.toContain('someone-elses');
  await button(page, 'Back to sign in').click();
  await expect(button(page, 'Sign in')).toBeVisible();

  await page.goto('/auth/callback?error=Call+this+number');
  await says(page, 'Sign-in link expired.');
});

test('a tab that waits at the form joins the account to which another one signs in', async ({
  page,
  context,
}) => {
  await page.goto('/');
  await field(page, 'Email').fill('somebody@else.example');
  await signInFrom(await context.newPage(), '/');
  await isHome(page);
});

test.describe('a link that was opened signed out', () => {
  test('leads to its place after the sign-in, once, and a later one replaces it', async ({ page }) => {
    await page.goto('/inbox');
    await expect(page).toHaveURL('/sign-in');
    await signInFrom(page, '/learn/join?from=teacher');
    await expect(page).toHaveURL('/learn/join?from=teacher');
    await button(page, 'Back').click();
    await expect(page).not.toHaveURL(/join|sign-in/);
    await page.goto('/sign-in');
    await isHome(page);
  });

  test('waits for a new account', async ({ page, control }) => {
    await page.goto('/chat?q=What+now%3F');
    await button(page, 'Create account').click();
    await field(page, 'Email').fill('ada@example.org');
    await field(page, 'Password').fill('a long one');
    // A phone may close the page meanwhile.
    await page.reload();
    await field(page, 'Password').fill('a long one');
    await button(page, 'Create account').click();
    await says(page, 'Setting up Ruvo…');
    await control.instance('running');
    await expect(field(page, 'Message')).toHaveValue('What now?');
  });
});

test('who was signed out from elsewhere is told so, and goes on where they were', async ({
  page,
  control,
}) => {
  await signIn(page);
  await page.goto('/learn/join');
  await control.fault({ kind: 'answer', on: 'POST /v1/auth/refresh', status: 401 });
  await control.expireTokens();
  await control.closeSockets(1001);
  await says(page, 'You were signed out on this device. Sign in again to continue.');
  await fillIn(page);
  await expect(page).toHaveURL('/learn/join');
});
