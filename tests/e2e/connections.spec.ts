/*
 * Tests how outside services are connected, limited, renewed and cut off, both on the connections
 * page and from within a chat. `WAYS` holds one procedure for each kind of service, and a loop
 * runs every one of them through both places. The procedures get the opening press as a function,
 * so that they can start listening before it happens. The later tests cover what goes wrong:
 * closed pages, refusals, expired codes, lost answers, blocked windows and needless redrawing.
 * Each test begins signed in, with answers sped up.
 */
import type { Page, Route } from '@playwright/test';
import { CLOUD_PASSWORD } from '@ruvo/local-service/connections/account-links';
import { TOKENS } from '@ruvo/local-service/connections/starts';
import { REFUSED_SECRET } from '@ruvo/local-service/connections/vault';
import { expect, send, signIn, test } from './app';
import { lookAt } from './look-at';
import { noteRedraws, takeRedraws } from './redrawn-turns';

/**
 * A press that has not happened yet. Handing it over as a function lets the receiver set up its
 * listeners first.
 */
type Press = () => Promise<unknown>;

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * Takes the first match, since the same words may stand in more than one place.
 */
const says = (page: Page, text: string) =>
  expect(page.getByText(text, { exact: true }).first()).toBeVisible();

async function allow(page: Page, access: string) {
  await lookAt(button(page, `Allow. ${access}`));
  await button(page, `Allow. ${access}`).click();
}

/** A press opens a page of the outside service, which is answered there or closed. */
async function answerOutside(page: Page, press: Press, choice?: string, code?: string) {
  // Listens on the whole context, since the service opens in a page of its own, and does so before
  // the press. Without a choice that page is closed, as by somebody who thinks better of it.
  const opened = page.context().waitForEvent('page');
  await press();
  const outside = await opened;
  if (code) await outside.getByLabel('Code').fill(code);
  if (choice) await button(outside, choice).click();
  else await outside.close();
}

async function fillForm(page: Page, values: Record<string, string>) {
  // Labels match by a part of their text, so "Token from" is enough to find a longer label.
  for (const [label, value] of Object.entries(values)) await page.getByLabel(label).fill(value);
}

/** Plays the phone that scans the code. */
async function scan(page: Page, press: Press, choice: string) {
  // More than one answer can come from this path. Only one that carries `qr` holds the address
  // that the phone would open.
  const shown = page.waitForResponse(
    async (answer) => /\/link$/.test(answer.url()) && 'qr' in (await answer.json()),
  );
  await press();
  const { qr } = await (await shown).json();
  await expect(page.getByRole('img', { name: /link QR code$/ })).toBeVisible();
  // Sends the choice straight to the scanned address, without a second page.
  await page.request.post(qr, { form: { choice } });
}

/** How each kind of service is connected, from the press on "Connect" to its end. */
const WAYS: Record<string, (page: Page, press: Press) => Promise<unknown>> = {
  Slack: (page, press) => answerOutside(page, press, 'Allow'),
  async Telegram(page, press) {
    await answerOutside(page, press, 'Create');
    await expect(page.getByText('Ruvo said hello in Telegram.')).toBeVisible();
    await button(page, 'Done').click();
  },
  async Codex(page, press) {
    await press();
    // The code is eight hexadecimal digits. It is read off the page and typed at the service, as a
    // person would do it.
    const code = await page.getByText(/^[\dA-F]{8}$/).innerText();
    await answerOutside(page, () => button(page, 'Copy & Open').click(), 'Allow', code);
  },
  async 'Claude Code'(page, press) {
    await press();
    await fillForm(page, { 'Token from': TOKENS.coding });
    // A chat that asks for the service has a "Connect" button of its own, so the form's button is
    // the last one.
    await button(page, 'Connect').last().click();
  },
  async Trello(page, press) {
    await press();
    await fillForm(page, { 'Trello API key': 'a key', 'Trello token': 'a token' });
    await button(page, 'Save and connect').click();
  },
  async WhatsApp(page, press) {
    await scan(page, press, 'Link');
    await page.getByText('Talk to Ruvo in your own').waitFor();
    await button(page, 'Done').click();
  },
  async 'Telegram account'(page, press) {
    await scan(page, press, 'Link');
    const password = page.getByLabel('Telegram password (hint: a city)');
    // A wrong password comes first: it must be reported and the field emptied, and the right one
    // must still work without a new scan.
    await password.fill('porto');
    await button(page, 'Continue').click();
    await says(page, 'That password is wrong.');
    await expect(password).toHaveValue('');
    await password.fill(CLOUD_PASSWORD);
    await button(page, 'Continue').click();
    await page.getByText('Ask Ruvo about your Telegram chats').waitFor();
    await button(page, 'Done').click();
  },
};

test.beforeEach(async ({ page, control }) => {
  await control.speed(20);
  await signIn(page);
});

async function openTab(page: Page) {
  await button(page, 'Menu').click();
  await page.getByRole('link', { name: 'Connections' }).click();
  await expect(page.getByRole('textbox', { name: 'Search apps and services' })).toBeVisible();
}

const search = (page: Page, text: string) =>
  page.getByRole('textbox', { name: 'Search apps and services' }).fill(text);

// Makes two tests for each of the seven services: one from the connections page, one from a chat.
for (const [name, connect] of Object.entries(WAYS)) {
  test(`${name} is connected on its page and cut off there`, async ({ page }) => {
    await openTab(page);
    await search(page, name);
    await connect(page, () => button(page, `Connect. ${name}`).click());
    const more = button(page, `Permissions. ${name}`);
    const cut = button(page, `Disconnect. ${name}`);
    // Some services offer their permissions first and keep "Disconnect" behind them, others show
    // it at once. Waiting for either keeps the question in the next line from being asked too
    // early.
    await expect(more.or(cut).first()).toBeVisible();
    if (await more.isVisible()) await more.click();
    await cut.click();
    // Looks inside the dialog only, so that the confirming button is pressed and not one on the
    // page behind it.
    await page.getByRole('dialog').getByRole('button', { name: 'Disconnect' }).click();
    await expect(button(page, `Connect. ${name}`)).toBeVisible();
  });

  test(`${name} is connected where a chat asks for it, which then goes on`, async ({ page, control }) => {
    await page.goto('/session/new');
    await send(page, `Please use my ${name}`);
    // The button of the chat itself. The form that may follow has one of the same name.
    await connect(page, () => button(page, 'Connect').first().click());
    await expect(page.getByText(`Thank you, ${name} works.`)).toBeVisible();
    await says(page, `${name} connected`);
    await says(page, `Connected ${name}`);
    // The request was the first message. The second shows that the chat went on without anybody
    // typing.
    expect(await control.messages()).toHaveLength(2);
  });
}

/**
 * An attempt that was broken off may leave the button reading "Continue", so both words are
 * accepted. The name goes into the pattern as it is, so one with special signs would have to be
 * escaped.
 */
const connectAgain = (page: Page, name: string) =>
  button(page, new RegExp(`^(Connect|Continue)\\. ${name}$`));

test('a closed page, a no and a refused token change nothing', async ({ page }) => {
  await openTab(page);
  await search(page, 'slack');
  await answerOutside(page, () => connectAgain(page, 'Slack').click());
  await expect(connectAgain(page, 'Slack')).toBeEnabled();
  await answerOutside(page, () => connectAgain(page, 'Slack').click(), 'Don’t allow');
  // After a clear no the button offers a fresh start, not a continuation.
  await expect(connectAgain(page, 'Slack')).toHaveText('Connect');

  await search(page, 'telegram');
  await answerOutside(page, () => connectAgain(page, 'Telegram').click(), 'Bring a bot of your own');
  await page.getByText('That link expired. No changes were made.').waitFor();
  await button(page, 'Try again').click();
  await page.getByLabel('Bot token').fill('not a token');
  await button(page, 'Continue').click();
  await says(page, 'Telegram doesn’t know this token.');
  // Spaces easily come along when a token is copied, and must not make it invalid.
  await page.getByLabel('Bot token').fill(` ${TOKENS.bot} `);
  await answerOutside(page, () => button(page, 'Continue').click(), 'Start');
  await page.getByText('Connected · @robins_own_bot').waitFor();
  await button(page, 'Done').click();
});

test('a code that ran out and a phone that says no change nothing', async ({ page, control }) => {
  await openTab(page);
  await search(page, 'codex');
  // Valid for one second, so it runs out while the test looks on. "LATE" can't be mistaken for a
  // real code, as L and T are no hexadecimal digits.
  const code = { kind: 'device_code', flowId: 'x', userCode: 'LATE', verificationUri: '', expiresIn: 1 };
  await control.fault({ kind: 'answer', on: 'codex/start', status: 200, body: code });
  await connectAgain(page, 'Codex').click();
  await page.getByText('Code expired. Start again.').waitFor();
  await button(page, 'Try again').click();
  // The planted answer is used up, so a new code of the usual form appears.
  const shown = await page.getByText(/^[\dA-F]{8}$/).innerText();
  await answerOutside(page, () => button(page, 'Copy & Open').click(), 'Don’t allow', shown);
  await button(page, 'Try again').waitFor();
  await button(page, 'Cancel').click();

  await search(page, 'whatsapp');
  await scan(page, () => connectAgain(page, 'WhatsApp').click(), 'Don’t link');
  await page.getByText('The phone refused the link.').waitFor();
  await button(page, 'Cancel').click();
  // No card offers to disconnect, so neither failed attempt has left a connection behind.
  await expect(button(page, /^Disconnect/)).toHaveCount(0);
});

test('what is typed in secret goes to the vault and nowhere else', async ({ page, control }) => {
  await openTab(page);
  await search(page, 'trello');
  const form = page.getByRole('dialog', { name: 'Connect Trello' });
  const open = () => connectAgain(page, 'Trello').click();

  await open();
  await fillForm(page, { 'Trello API key': REFUSED_SECRET, 'Trello token': 'a token' });
  await button(page, 'Save and connect').click();
  await says(page, 'The service doesn’t accept this. Check it and try again.');
  // A refused secret stays in the form, so that a typing error can be corrected.
  await expect(page.getByLabel('Trello API key')).toHaveValue(REFUSED_SECRET);

  // Whoever closes the form has to be sure, and finds it empty again.
  const declined = page.waitForRequest(/\/decline$/);
  await page.keyboard.press('Escape');
  await button(page, 'Discard').click();
  await declined;
  await expect(form).toHaveCount(0);
  await open();
  await expect(page.getByLabel('Trello API key')).toHaveValue('');

  // While the vault takes it in, the form stays.
  await control.fault({ kind: 'delay', on: '/fulfil', ms: 800 });
  await fillForm(page, { 'Trello API key': 'tell-nobody', 'Trello token': 'a token' });
  await button(page, 'Save and connect').click();
  await page.keyboard.press('Escape');
  await expect(form).toBeVisible();
  await expect(button(page, 'Disconnect. Trello')).toBeVisible();
  // Spreading copies every entry of both stores into plain objects, so the search covers all keys
  // and values at once.
  const kept = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]));
  expect(kept).not.toContain('tell-nobody');
});

test('what was done counts, also when its answer got lost', async ({ page }) => {
  // Lets the request reach the server and take effect, then breaks the connection, so the page
  // sees only a failure. Each route does this once, and anything later gets through.
  const lose = async (sent: Route) => {
    await sent.fetch();
    await sent.abort();
  };
  await page.route(/\/fulfil$/, lose, { times: 1 });
  await page.route(/\/connections\/trello$/, lose, { times: 1 });
  await openTab(page);
  await search(page, 'trello');
  await button(page, 'Connect. Trello').click();
  await fillForm(page, { 'Trello API key': 'a key', 'Trello token': 'a token' });
  await button(page, 'Save and connect').click();
  await button(page, 'Disconnect. Trello').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Disconnect' }).click();
  await expect(button(page, 'Connect. Trello')).toBeEnabled();
  // The service is in fact disconnected, so the lost answer must not be reported as a failure.
  await expect(page.getByText("Couldn't disconnect")).toHaveCount(0);
});

test('a service comes back limited, is widened, and renewed once it wants that', async ({
  page,
  control,
}) => {
  await openTab(page);
  await search(page, 'gmail');
  // Gmail is found by its own name but connected as part of Google, so the buttons carry that
  // name.
  await answerOutside(page, () => button(page, 'Connect. Google').click(), 'Allow less');
  await page.getByText('robin@example.com · some access off').waitFor();

  await button(page, 'Permissions. Google').click();
  // Each permission is widened on its own, with a visit to Google's page every time.
  await answerOutside(page, () => allow(page, 'Read your email'), 'Allow');
  await page.getByText('Connected as robin@example.com').waitFor();
  await answerOutside(page, () => allow(page, 'Write and send email'), 'Don’t allow');
  // A no leaves the permission on offer, and the access granted before is kept.
  await expect(button(page, 'Allow. Write and send email')).toBeEnabled();
  await answerOutside(page, () => allow(page, 'Write and send email'), 'Allow');
  await expect(button(page, 'Allow. Write and send email')).toHaveCount(0);

  await control.signOutService('google');
  await answerOutside(page, () => button(page, 'Reconnect. Google').click(), 'Allow');
  await page.getByText('Connected as robin@example.com').waitFor();
});

test('a link leads to its service, and a list that can’t be loaded says so', async ({ page, control }) => {
  // Fails 20 times, so that repeated attempts by the app don't get past the fault before the
  // checks are done.
  await control.fault({ kind: 'answer', on: 'GET /v1/connections', status: 500, times: 20 });
  // Nor does the app remember one.
  await page.addInitScript(() => localStorage.removeItem('ostrel.cache.v2'));
  await page.goto('/connections?connect=Zillow');
  await expect(page.getByText('Zillow', { exact: true })).toBeInViewport();
  // Without a list the app can't know the state of a service, so it must claim neither that one is
  // still to come nor that it can be connected.
  await expect(page.getByText('Coming soon')).toHaveCount(0);
  await expect(button(page, /^(Connect|Request)/)).toHaveCount(0);
  await control.clearFaults();
  await button(page, 'Try again').click();
  await expect(button(page, 'Connect. Zillow')).toBeVisible();
  // As the app's links name its page.
  await page.goto('/app/connections?connect=Zillow');
  await expect(button(page, 'Connect. Zillow')).toBeInViewport();
});

test('scrolling and searching redraw no card that stays as it is', async ({ page, context }) => {
  await noteRedraws(context, 'service');
  await page.goto('/connections');
  await button(page, 'Connect. Google').waitFor();
  await page.waitForTimeout(1000);
  // Each report may hold several ids. Flattened into a set, they are all the cards drawn so far.
  const shown = new Set((await takeRedraws(page)).flat());
  // Makes sure that there is something to compare. With hardly any cards noted, the checks below
  // would pass without proving much.
  expect(shown.size).toBeGreaterThan(8);

  await page.getByText('Google', { exact: true }).hover();
  await page.mouse.wheel(0, 600);
  await page.waitForTimeout(500);
  const scrolled = (await takeRedraws(page)).flat();
  // Cards that scroll into view may be drawn for the first time, but those already drawn must stay
  // untouched. The new ones then join the set for the search below.
  expect(scrolled.filter((id) => shown.has(id))).toEqual([]);
  for (const id of scrolled) shown.add(id);

  await page.getByRole('textbox', { name: 'Search apps and services' }).pressSequentially('oo');
  // "Slack" has no "oo" in it, so its card disappears once the search has taken effect. Only then
  // are the redraws read.
  await expect(button(page, 'Connect. Slack')).toHaveCount(0);
  const searched = (await takeRedraws(page)).flat();
  expect(searched.filter((id) => shown.has(id))).toEqual([]);
});

test('a suggestion that needs a service connects it first', async ({ page, control }) => {
  await page.goto('/session/new');
  const suggestion = button(page, /^Catch up on email\. Connect Google, then: /);
  await answerOutside(page, () => suggestion.click());
  await expect(suggestion).toBeEnabled();
  // Closing the page of the service must not send the suggestion. It goes out only after the
  // connection is made.
  expect(await control.messages()).toEqual([]);
  await answerOutside(page, () => suggestion.click(), 'Allow');
  await expect.poll(() => control.messages()).toMatchObject([{ text: expect.stringContaining('inbox') }]);
});

test('a window that the browser stops opens with one more press', async ({ page }) => {
  await page.addInitScript(() => {
    const { open } = window;
    // Acts like a popup blocker: the first call gets null instead of a window, and puts the real
    // function back for the next press.
    window.open = () => {
      window.open = open;
      return null;
    };
  });
  await page.goto('/connections');
  await button(page, 'Connect. Slack').click();
  await answerOutside(page, () => button(page, 'Open').click(), 'Allow');
  await says(page, 'Connected as robin@example.com');
});

test('a switch to dark waits for a code that is to be entered, and takes nobody from their place', async ({
  page,
}) => {
  await page.goto('/connections');
  await button(page, 'Connect. Codex').click();
  const code = page.getByText(/^[\dA-F]{8}$/);
  await code.waitFor();
  const card = page.getByText('Codex', { exact: true });
  // The computed colour of the service's name tells whether the page is drawn light or dark.
  const look = () => card.evaluate((element) => getComputedStyle(element).color);
  const light = await look();
  await page.emulateMedia({ colorScheme: 'dark' });
  await page.waitForTimeout(1000);
  // A second after the switch the code is still there and the colour unchanged, so the page has
  // put the switch off.
  expect([await code.count(), await look()]).toEqual([1, light]);
  await button(page, 'Cancel').click();
  // Once the code is gone the colours change, and the card has to be in view still.
  await expect.poll(look).not.toBe(light);
  await expect(card).toBeInViewport();
});
