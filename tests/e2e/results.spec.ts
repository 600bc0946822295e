import type { Page } from '@playwright/test';
import { expect, send, signIn, test } from './app';

const HERE = { latitude: 38.71234, longitude: -9.13956 };

test.beforeEach(({ control }) => control.speed(20));

async function ask(page: Page, text: string) {
  await signIn(page);
  await page.goto('/session/new');
  await send(page, text);
}

test.describe('where somebody is', () => {
  test('is told once, roughly, and the card remembers', async ({ page, context, control }) => {
    await context.grantPermissions(['geolocation']);
    await context.setGeolocation(HERE);
    await ask(page, 'Will it rain?');
    const share = page.getByRole('button', { name: 'Use my location' });
    await expect(share).toBeEnabled();
    // Hours later, they may be somewhere else.
    await context.setOffline(true);
    await share.click();
    await expect(page.getByText("You're offline. Reconnect and try again.")).toBeVisible();
    await context.setOffline(false);
    await expect(page.getByText("You're offline. Reconnect and try again.")).toHaveCount(0);
    const refusal = { error: { code: 'invalid', message: 'Not today.' } };
    await control.fault({ kind: 'answer', on: '/chat/stream', status: 400, body: refusal });
    await share.dblclick();
    await expect(page.getByText('Location shared')).toBeVisible();
    // The card has told it: what the server refuses waits as any other message does.
    await page.getByRole('button', { name: 'Retry' }).click();
    const told = 'My location for the weather: 38.712, -9.140 (shared from this device)';
    await expect(page.getByText(told)).toBeVisible();
    await expect(page.getByRole('heading', { name: 'Lisbon, Portugal' })).toBeVisible();
    await expect(page.getByText('Sunday · Clear · H 29° · L 18°')).toBeVisible();

    await page.reload();
    await expect(page.getByRole('heading', { name: 'Lisbon, Portugal' })).toBeVisible();
    await expect(page.getByText('Location shared')).toBeVisible();
    await expect(share).toHaveCount(0);
    expect((await control.messages()).filter(({ text }) => text.includes('shared from'))).toHaveLength(1);
  });

  test('stays with who doesn’t tell it', async ({ page, context, control }) => {
    // All others are refused by that.
    await context.grantPermissions(['notifications']);
    await ask(page, 'How do I get to the castle?');
    await expect(page.getByText('To start the route from where you are.')).toBeVisible();
    await page.getByRole('button', { name: 'Use my location' }).click();
    await expect(page.getByText('Location is off for Ruvo. Type your city instead.')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Use my location' })).toBeEnabled();
    expect(await control.messages()).toHaveLength(1);
  });
});

test('a way, places and listings show what was found, and lead there', async ({ page, context }) => {
  await context.route('https://*.example.com/**', (route) => route.fulfill({ body: 'A page' }));
  await ask(page, 'When is the train to Sintra?');
  await expect(page.getByRole('heading', { name: '1 h 05 min · 08:15–09:20' })).toBeVisible();
  await expect(page.getByRole('img', { name: /^Map: 1 h 05 min/ })).toBeVisible();

  await send(page, 'Are there places for dinner?');
  const opened = context.waitForEvent('page');
  await page.getByRole('link', { name: /Taberna da Esquina/ }).click();
  expect((await opened).url()).toBe('https://maps.example.com/1');

  await send(page, 'And a second-hand bicycle?');
  await expect(page.getByRole('heading', { name: '3 listings · median CA$1,150' })).toBeVisible();
  const bicycle = page.getByRole('link', { name: /CA\$1,049\.50.*\+CA\$85 shipping/ });
  await expect(bicycle).toBeVisible();
  await page.reload();
  const again = context.waitForEvent('page');
  await bicycle.click();
  expect((await again).url()).toContain('example.com');
});

test('a card may be the whole answer, and however long it is, it can be answered elsewhere', async ({
  page,
  browser,
  baseURL,
}) => {
  await ask(page, 'Answer without a word');
  const other = await browser.newPage({ baseURL });
  for (const device of [page, other]) {
    if (device === other) {
      await signIn(other);
      await other.goto(page.url());
    }
    await expect(device.getByRole('heading', { name: 'A table at the Lantern' })).toBeVisible();
    await expect(device.getByText(/^Done/)).toBeVisible();
    await expect(device.getByRole('button', { name: 'Retry' })).toHaveCount(0);
  }
  await other.getByRole('button', { name: 'Not now' }).click();
  await expect(page.getByText('All right, no table.')).toBeAttached();
  await other.close();
});

test.describe('changes in files', () => {
  const changed = (page: Page) => page.getByRole('button', { name: /^4 files changed/ });

  test('are read, undone and done again, also after a reload', async ({ page }) => {
    await ask(page, 'Please tidy up my notes');
    await changed(page).click();
    await page.getByRole('button', { name: 'Modified: notes/trip/packing.md' }).click();
    await expect(page.getByText('+- Sun hat')).toBeVisible();
    await page.getByRole('button', { name: 'Added: notes/trip/map.png' }).click();
    await expect(page.getByText('Binary file: no preview.')).toBeVisible();

    // An edit takes the answer away, and "Undo" with it.
    const message = page.getByRole('button', { name: 'Please tidy up my notes', exact: true });
    const note = page.getByText(/^Later messages in this chat will be replaced/);
    await message.press('Enter');
    await expect(note).toHaveText(/ Changed files stay: undo them first\.$/);
    await page.keyboard.press('Escape');
    await expect(note).toHaveCount(0);
    await page.getByRole('button', { name: 'Undo' }).dblclick();
    const redo = page.getByRole('button', { name: 'Redo' });
    await expect(redo).toBeVisible();
    await message.press('Enter');
    await expect(note).toHaveText(/replaced\.$/);
    await page.keyboard.press('Escape');
    await page.reload();
    await expect(page.getByText('Undone')).toBeVisible();
    await redo.click();
    await expect(page.getByRole('button', { name: 'Undo' })).toBeVisible();
    await expect(page.getByText('Undone')).toHaveCount(0);
  });

  test('go with later ones, once somebody is sure', async ({ page }) => {
    await ask(page, 'Please tidy up my notes');
    await expect(changed(page)).toHaveCount(1);
    await send(page, 'Tidy up again');
    await expect(changed(page)).toHaveCount(2);
    // The server lets go of the run a moment after its last word.
    await page.waitForTimeout(3000);
    const undo = page.getByRole('button', { name: 'Undo', exact: true });
    await undo.first().click();
    await expect(page.getByText('Undo this and 1 later change?')).toBeVisible();
    await page.getByRole('button', { name: 'Cancel' }).click();
    await expect(undo).toHaveCount(2);
    await undo.first().click();
    await page.getByRole('button', { name: 'Undo all' }).click();
    await expect(page.getByRole('button', { name: 'Redo' })).toHaveCount(2);
  });

  test('that were edited since, or whose answer is lost, end where they are', async ({ page, control }) => {
    await ask(page, 'Please tidy up my notes');
    const undo = page.getByRole('button', { name: 'Undo', exact: true });
    await expect(undo).toBeVisible();
    await page.waitForTimeout(3000);
    const body = { error: { code: 'changed_since', message: 'Changed', files: [] } };
    await control.fault({ on: '/undo', kind: 'answer', status: 409, body });
    await undo.click();
    const sent = page.waitForRequest(/\/undo$/);
    await control.fault({ on: '/undo', kind: 'answer', status: 500 });
    await page.getByRole('button', { name: 'Undo anyway' }).click();
    expect((await sent).postDataJSON()).toEqual({ cascade: false, force: true });
    const failed = page.getByText("Couldn't do that. Try again.");
    await expect(failed).toBeVisible();

    await control.fault({ on: '/undo', kind: 'cut', after: 0, how: 'torn' });
    await undo.click();
    const redo = page.getByRole('button', { name: 'Redo' });
    await expect(redo).toBeVisible();
    await expect(failed).toHaveCount(0);

    // What the server has said holds, though it can't be asked again.
    await control.fault({ on: 'GET /u/ostrel-cloud/sessions', kind: 'answer', status: 503, times: 99 });
    await redo.click();
    await expect(undo).toBeVisible();
  });
});
