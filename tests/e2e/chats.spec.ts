/*
 * Drives the chat list, the search and the workspaces in a real browser and checks what the user
 * sees. Each test starts from openChats, which signs in and goes to the list; chats that have to
 * exist at the first load are seeded before it. Through `control` the tests make the server fail,
 * answer late or change things by itself, and through the browser context they cut the connection.
 * A fault or a request listener is set just before the step it is meant for, so that earlier
 * traffic doesn't touch it. The helpers take the page as an argument, since some tests open a
 * second one to play another device.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, goToChats, isKept, send, signIn, test } from './app';
import { lookAt, pressCalmly, pressTooLate } from './look-at';
import { swipe } from './swipe';

/**
 * A string has to match the start of the link's name only, so a row is found whatever follows its
 * title. It goes into the pattern unescaped: a name with brackets or dots needs a RegExp of its
 * own, as /\(75\)/ below. Several rows may match, and the topmost is taken.
 */
const row = (page: Page, name: string | RegExp) =>
  page.getByRole('link', { name: typeof name === 'string' ? new RegExp(`^${name}`) : name }).first();
/** On the screen in front: others lie below it. */
const text = (page: Page, words: string | RegExp) =>
  page.getByText(words, { exact: true }).and(page.locator(':not([aria-hidden=true] *)')).first();
const search = (page: Page) => page.getByRole('textbox', { name: 'Search chats' });
const dialog = (page: Page) => page.getByRole('dialog');

async function openChats(page: Page) {
  await signIn(page);
  await goToChats(page);
}

/** The names of the rows, from the top. */
const names = (page: Page) =>
  page
    .getByRole('button', { name: /^More options for/ })
    .evaluateAll((buttons) => buttons.map(({ ariaLabel }) => ariaLabel?.replace('More options for ', '')));

test('a word from an old message is found while somebody types fast on a slow network', async ({
  page,
  control,
}) => {
  await control.manyChats(80);
  await openChats(page);
  // Each search is answered a second and a half late, which leaves time to read what the phone
  // finds by itself before the server's part arrives.
  await control.fault({ on: 'GET /u/api/sessions/search', kind: 'delay', ms: 1500, times: 9 });
  const asked: string[] = [];
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url());
    if (pathname.endsWith('/search')) asked.push(searchParams.get('q') ?? '');
  });

  // Eight characters at 40 ms each take about a third of a second. One request for each would make
  // eight, so the limit of fewer than four below holds only if the typing is gathered up.
  await search(page).pressSequentially('number 2', { delay: 40 });
  await expect(text(page, 'Searching…')).toBeVisible();
  // This reads the rows at once, without waiting. It counts as the phone's own finds only because
  // "Searching…" has just been seen.
  const onPhone = await names(page);
  expect(onPhone.length).toBeGreaterThan(0);
  await expect(text(page, 'Searching…')).toHaveCount(0);
  const all = await names(page);
  expect(all.length).toBeGreaterThan(onPhone.length);
  // The server's finds go below those of the phone. The first rows must stay the same and in the
  // same order, so that nothing moves while somebody reaches for it.
  expect(all.slice(0, onPhone.length)).toEqual(onPhone);
  // Not for each letter.
  expect(asked.length).toBeLessThan(4);

  // An answer to what is no longer asked changes nothing.
  await search(page).fill('number 47');
  // Long enough for the question to leave, and far shorter than the delay of its answer, so
  // "number 47" is still under way when "tram" replaces it.
  await page.waitForTimeout(400);
  await search(page).fill('tram');
  await expect(row(page, 'A weekend in Lisbon')).toContainText('then tram 28 back to your bags');
  // By now the late answer to "number 47" has had its time to come in. Without this wait, the list
  // could be read before the answer had a chance to spoil it.
  await page.waitForTimeout(1500);
  expect(await names(page)).toEqual(['A weekend in Lisbon']);
  await row(page, 'A weekend in Lisbon').click();
  await expect(page.getByRole('heading', { name: 'A weekend in Lisbon' })).toBeVisible();

  // Forward keeps what Back keeps.
  await page.goBack();
  await page.goForward();
  await expect(page.getByRole('heading', { name: 'A weekend in Lisbon' })).toBeVisible();
  await page.goBack();
  await expect(search(page)).toHaveValue('tram');

  // After a reload, too, a page starts once.
  await page.goForward();
  // The wait is set up together with the reload, as the response could otherwise pass before
  // anybody listens. It also keeps the request of this start out of the count that begins below.
  await Promise.all([page.waitForResponse(/\/v1\/me$/), page.reload()]);
  await expect(page.getByRole('heading', { name: 'A weekend in Lisbon' })).toBeVisible();
  // Must stay empty to the end: another request for /v1/me would mean that going back had started
  // the app anew.
  const starts: string[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/v1/me')) starts.push(request.url());
  });
  await page.goBack();
  await expect(search(page)).toBeVisible();

  // Only the server knows one as old as this.
  await search(page).fill('number 75');
  await row(page, /\(75\)/).click();
  await expect(page.getByRole('heading', { name: /\(75\)/ })).toBeVisible();
  expect(starts).toEqual([]);
});

test('offline, the phone’s own chats are searched, and no word is lost about the others', async ({
  page,
  context,
}) => {
  await openChats(page);
  await context.setOffline(true);
  await search(page).fill('boat');
  await expect(row(page, 'A name for the boat')).toBeVisible();
  // This word stands in a message and not in the title, so the phone can't find the chat alone. It
  // has to say how far it searched.
  await search(page).fill('tram');
  await expect(text(page, 'Only the chats on this phone were searched.')).toBeVisible();
  // The search field isn't touched again. The return of the connection alone must get the question
  // to the server.
  await context.setOffline(false);
  await expect(row(page, 'A weekend in Lisbon')).toBeVisible();
});

test('a row is drawn aside to rename its chat, and held down for all that can be done', async ({ page }) => {
  await openChats(page);
  const boat = row(page, 'A name for the boat');
  await swipe(page, boat, { x: -150 });
  const rename = page.getByRole('button', { name: 'Rename A name for the boat' });
  await expect(rename).toBeVisible();
  // Drawing a second row aside closes the first, so one Rename button at most is open to the
  // finger.
  await swipe(page, row(page, 'Summer opening hours'), { x: -150 });
  await expect(rename).toHaveCount(0);
  await page.getByRole('button', { name: 'Rename Summer opening hours' }).click();

  const field = dialog(page).getByPlaceholder('Chat name');
  await expect(field).toBeFocused();
  // Spaces at the ends and double ones within don't make a new name: this counts as "A name for
  // the boat", which is taken. The dialog stays open after the refusal, and the same field takes
  // the next try.
  await field.fill('  A name   for the boat ');
  await page.keyboard.press('Enter');
  await expect(
    dialog(page).getByText('Another chat already has that name. Pick a different one.'),
  ).toBeVisible();
  await field.fill('Hours in summer');
  await dialog(page).getByRole('button', { name: 'Save' }).click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(row(page, 'Hours in summer')).toBeVisible();

  const box = await boat.boundingBox();
  await page.mouse.move((box?.x ?? 0) + 60, (box?.y ?? 0) + 20);
  await page.mouse.down();
  // The mouse is held still for 700 ms to make this a long press. A short one would be a click on
  // the link and open the chat.
  await page.waitForTimeout(700);
  await page.mouse.up();
  await dialog(page).getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('Delete this chat?')).toBeVisible();
  // The menu below may still hold a Delete button of its own. The confirmation comes later in the
  // page, so the last match is the one that deletes.
  await page.getByRole('button', { name: 'Delete', exact: true }).last().click();
  await expect(boat).toHaveCount(0);
  // Letting go after the long press mustn't count as a click on the row. The list's own path,
  // /sessions, doesn't contain "session/", so only an opened chat fails here.
  expect(new URL(page.url()).pathname).not.toContain('session/');
});

test('the keyboard reaches what a row can do, and a refusal brings the chat back', async ({
  page,
  control,
}) => {
  await openChats(page);
  await row(page, 'Lecture videos').focus();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'More options for Lecture videos' })).toBeFocused();
  await page.keyboard.press('Enter');
  // Set before the confirmation, as that is what sends the request. The pointer isn't used in this
  // test: each step is a key press on what has the focus or is given it.
  await control.fault({ on: 'DELETE /u/api/sessions/', kind: 'answer', status: 400 });
  await dialog(page).getByRole('button', { name: 'Delete' }).press('Enter');
  await expect(page.getByText('Delete this chat?')).toBeVisible();
  await page.getByRole('button', { name: 'Delete', exact: true }).last().press('Enter');
  await expect(page.getByText("Couldn't delete", { exact: true })).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).press('Enter');
  await expect(row(page, 'Lecture videos')).toBeVisible();
});

test('a chat that isn’t sent yet stands above the others, and says so', async ({ page, context }) => {
  await openChats(page);
  await page.getByRole('button', { name: 'New chat' }).first().click();
  // Awaited before the connection goes, so that opening the page for the new chat doesn't depend
  // on the network.
  await expect(page.getByRole('textbox', { name: 'Message' })).toBeVisible();
  await context.setOffline(true);
  await send(page, 'Remind me of the ferry');
  await goToChats(page);
  await expect(text(page, "1 message will send when you're back online")).toBeVisible();
  await expect(row(page, 'Remind me of the ferry')).toContainText('Not sent yet');
  await context.setOffline(false);
  // Nothing is pressed after the connection is back. The waiting chat has to become a row with its
  // own options by itself.
  await expect(page.getByRole('button', { name: 'More options for Remind me of the ferry' })).toBeVisible();
});

test.describe('workspaces', () => {
  // Expects the page to be at the list, where the Workspaces switch is. It waits for the heading,
  // so callers can use the workspace page straight away.
  const open = async (page: Page, name: string) => {
    await page.getByRole('radio', { name: 'Workspaces' }).click();
    await row(page, name).click();
    await expect(page.getByRole('heading', { name, level: 1 }).first()).toBeVisible();
  };

  test('one is made, gets a goal, a next step and a chat, and goes', async ({ page, control }) => {
    await openChats(page);
    await page.getByRole('radio', { name: 'Workspaces' }).click();
    await page.getByRole('button', { name: 'New workspace' }).click();
    await dialog(page)
      .getByPlaceholder(/^e.g. Job hunt/)
      .fill('Garden');
    await dialog(page).getByRole('radio').nth(13).click();
    // The answer gets lost, but the workspace is there: it isn't made twice.
    await control.fault({ on: 'POST /v1/workspaces', kind: 'cut', after: 0, how: 'torn' });
    await dialog(page).getByRole('button', { name: 'Create' }).click();
    await expect(page).toHaveURL(/\/w\//);

    await page.getByPlaceholder(/^e.g. Land a product/).fill('Tomatoes by August');
    await page.getByRole('button', { name: 'Save goal' }).click();
    await expect(page.getByText('Tomatoes by August').first()).toBeVisible();

    const step = page.getByPlaceholder('Add a next step');
    // The refused words must come back into the field, so that a second Enter sends them without
    // typing. The fault names no number of times, and the test counts on it being used up by the
    // first request.
    await control.fault({ on: 'POST /v1/todos', kind: 'answer', status: 403 });
    await step.fill('Buy seeds');
    await step.press('Enter');
    await page.getByRole('button', { name: 'OK' }).click();
    await expect(step).toHaveValue('Buy seeds');
    await step.press('Enter');
    const seeds = page.getByRole('checkbox', { name: 'Buy seeds' });
    await pressCalmly(seeds);
    await expect(seeds).toBeChecked();
    await page.getByRole('button', { name: '1 done' }).click();
    await expect(seeds).toBeChecked();

    await page.getByRole('button', { name: 'Continue' }).click();
    await expect(page).toHaveURL(/\/session\//);
    await expect(page.getByRole('button', { name: 'Workspace: Garden' })).toBeVisible();
    await page.goBack();
    await expect(page.getByRole('heading', { name: '1 chat' })).toBeVisible();

    await page.getByRole('button', { name: 'Workspace options' }).click();
    await dialog(page).getByRole('button', { name: 'Delete' }).click();
    await expect(page.getByText('Delete this workspace?')).toBeVisible();
    await page.getByRole('button', { name: 'Delete', exact: true }).last().click();
    await expect(page).not.toHaveURL(/\/w\//);
    // Had the lost answer led to a second Garden, that one would still be in the list after the
    // first was deleted.
    await expect(row(page, 'Garden')).toHaveCount(0);
    await expect(row(page, 'The shop')).toBeVisible();
  });

  test('a brief that the assistant changes meanwhile stands beside what is being written', async ({
    page,
    control,
  }) => {
    await openChats(page);
    await open(page, 'The shop');
    await page.getByRole('button', { name: 'Edit brief' }).click();
    const summary = dialog(page).getByLabel('Summary');
    await summary.fill('Closed until August');
    // The reload has to wait until the draft is stored, or it could come first and lose the words.
    await isKept(page, 'Closed until August');
    await page.reload();
    await page.getByRole('button', { name: 'Edit brief' }).click();
    await expect(summary).toHaveValue('Closed until August');
    await control.rewriteBrief('The shop', 'Maria has the key');
    // The dialog was opened on the brief as it was before the assistant's change, so this first
    // Save doesn't overwrite it. It shows the new text beside the user's words, which stay in the
    // field; the second Save, made with both in view, goes through.
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(dialog(page).getByText('Ruvo just updated this brief')).toBeVisible();
    await expect(dialog(page).getByText('Maria has the key')).toBeVisible();
    await expect(summary).toHaveValue('Closed until August');
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(dialog(page)).toHaveCount(0);
    await expect(page.getByText('Closed until August')).toBeVisible();
  });

  test('what is written without a connection is there after a restart, each thing once', async ({
    page,
    context,
  }) => {
    await openChats(page);
    await open(page, 'The shop');
    const step = page.getByPlaceholder('Add a next step');
    // The old step has to be loaded before the connection goes: the count of two below is this one
    // and the new one of the same name.
    await expect(page.getByRole('checkbox', { name: 'Order new till rolls' })).toBeVisible();
    await context.setOffline(true);
    // One is named as an old one is.
    for (const name of ['Order new till rolls', 'Paint the door']) {
      await step.fill(name);
      await step.press('Enter');
      // The field empties without any answer from the server, and the next name is typed only
      // then.
      await expect(step).toHaveValue('');
    }
    await page.getByRole('button', { name: 'Edit brief' }).click();
    await dialog(page).getByLabel('Summary').fill('Closed until August');
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(dialog(page)).toHaveCount(0);
    await context.setOffline(false);
    // The first reload comes right after the connection is back, when things may still be on their
    // way; the second comes later. A step drawn both from the phone's store and from the server's
    // answer would give two and three boxes in place of one and two.
    for (const _ of ['what was kept', 'what was sent']) {
      await page.reload();
      await expect(page.getByText('Closed until August')).toBeVisible();
      await expect(page.getByRole('checkbox', { name: 'Paint the door' })).toHaveCount(1);
      await expect(page.getByRole('checkbox', { name: 'Order new till rolls' })).toHaveCount(2);
    }
  });

  test('a chat moves from its row, and every device follows', async ({ page, context }) => {
    await openChats(page);
    // The second device is another page in the same browser context, so it shares the sign-in and
    // needs none of its own.
    const other = await context.newPage();
    await other.goto('/sessions');
    await page.bringToFront();
    await page.getByRole('button', { name: 'More options for A name for the boat' }).click();
    // Another device has just changed which of them comes first.
    let tell = () => {};
    const told = new Promise<void>((resolve) => {
      tell = resolve;
    });
    // The real answer is fetched, its pins are turned round, and it is held back until tell is
    // called. The dialog therefore opens before the new order arrives. Only one request is caught;
    // later ones reach the server unchanged.
    await page.route(
      (url) => url.pathname === '/v1/workspaces',
      async (route) => {
        const response = await route.fetch();
        const { workspaces } = await response.json();
        for (const workspace of workspaces) workspace.pinned = !workspace.pinned;
        await told;
        await route.fulfill({ response, json: { workspaces } });
      },
      { times: 1 },
    );
    await dialog(page).getByRole('button', { name: 'Move to workspace' }).click();
    const trip = dialog(page).getByRole('button', { name: /^Summer trip/ });
    await lookAt(trip);
    // Not awaited, so the held answer comes in half a second later, while the next steps are
    // already running. The list can then change its order between the look at the button and a
    // press on it.
    setTimeout(tell, 500);
    await pressTooLate(trip);
    await pressCalmly(trip);
    await expect(text(page, 'Moved to Summer trip')).toBeVisible();
    for (const device of [page, other]) {
      await expect(row(device, /^A name for the boat.*Summer trip/)).toBeVisible();
    }
    await open(other, 'Summer trip');
    // Behind another page, it would be drawn once in a second.
    await page.bringToFront();
    await page.getByRole('radio', { name: 'Workspaces' }).click();
    await row(page, 'Summer trip').click();
    await page.getByRole('button', { name: 'Workspace options' }).click();
    await dialog(page).getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('button', { name: 'Delete', exact: true }).last().click();
    // The other device was left standing on the page of the deleted workspace and has to leave it
    // without being touched. The chat itself survives and only loses its label.
    await expect(other).not.toHaveURL(/\/w\//);
    await expect(row(other, /^A name for the boat/)).not.toContainText('Summer trip');
  });

  test('who reads a chat stays there when another device deletes what lies below', async ({
    page,
    context,
  }) => {
    await openChats(page);
    await open(page, 'The shop');
    // The way here is list, workspace, chat. Both calls of goBack below depend on that order.
    await row(page, 'Invoice totals off by a cent').click();
    await expect(page).toHaveURL(/\/session\//);

    const other = await context.newPage();
    await other.goto('/sessions');
    // Needs the options of a chat or a workspace to be open on the other device already. Both have
    // the same Delete button and the same kind of confirmation, so it serves for either.
    const remove = async () => {
      await dialog(other).getByRole('button', { name: 'Delete' }).click();
      await other.getByRole('button', { name: 'Delete', exact: true }).last().click();
    };
    await other.getByRole('button', { name: 'More options for Summer opening hours' }).click();
    await remove();
    await page.bringToFront();
    await page.goBack();
    await expect(page.getByRole('heading', { name: '1 chat' })).toBeVisible();
    await expect(row(page, 'Summer opening hours')).toHaveCount(0);

    await row(page, 'Invoice totals off by a cent').click();
    await expect(page).toHaveURL(/\/session\//);
    await other.bringToFront();
    await open(other, 'The shop');
    await other.getByRole('button', { name: 'Workspace options' }).click();
    await remove();
    await expect(page.getByRole('button', { name: 'Workspace: The shop' })).toHaveCount(0);
    await expect(page).toHaveURL(/\/session\//);
    // The workspace that lay between the list and this chat is gone. One step back must therefore
    // skip it and end at the list, not at a page for something deleted.
    await page.goBack();
    await expect(page).toHaveURL(/\/sessions$/);
  });

  test('what the service files by itself can be undone, and what it proposes accepted', async ({
    page,
    control,
  }) => {
    await openChats(page);
    await row(page, 'A name for the boat').click();
    await expect(page).toHaveURL(/\/session\//);
    // The id of a chat is the last part of its address, and `control` needs it to act on this very
    // chat.
    const sessionId = new URL(page.url()).pathname.split('/').at(-1) ?? '';
    await control.fileChat(sessionId, 'Summer trip');
    await expect(page.getByText(/^Added to .*Summer trip$/)).toBeVisible();
    // Undo takes the chat out of the workspace again, which shows in the offer to add it to one.
    await page.getByRole('button', { name: 'Undo' }).click();
    await expect(page.getByRole('button', { name: 'Add to workspace' })).toBeVisible();

    await control.suggestWorkspace({ sessionId, name: 'The boat', emoji: '⛵' });
    await expect(page.getByText('Make a workspace for ⛵ The boat?')).toBeVisible();
    await page.getByRole('button', { name: 'Create' }).click();
    await expect(page.getByRole('button', { name: 'Workspace: The boat' })).toBeVisible();
    await expect(page.getByText('Make a workspace for')).toHaveCount(0);
  });
});

test('who comes to the end of the list gets older chats, until there are no more', async ({
  page,
  control,
}) => {
  await control.manyChats(160);
  // Most of what the servers list, nobody sees.
  await control.hiddenChats(400);
  await openChats(page);
  // Scrolls again and again, as older chats load only when the end comes near and then push the
  // end further down. The short timeout matters: with a long one, each round would stand waiting
  // for a row that only more scrolling can bring.
  const scrollTo = (place: Locator) =>
    expect(async () => {
      await page.mouse.wheel(0, 5000);
      await expect(place).toBeInViewport({ timeout: 200 });
    }).toPass();
  // The wheel works on whatever lies under the mouse, so it is put over the list first.
  await page.mouse.move(200, 600);
  let asked = 0;
  page.on('request', (request) => {
    if (request.url().includes('/sessions?')) asked += 1;
  });
  // Both sources of the list fail, and often enough that no quiet retry gets through before the
  // faults are cleared.
  for (const on of ['GET /v1/sessions', 'GET /u/api/sessions']) {
    await control.fault({ on, kind: 'answer', status: 503, times: 99 });
  }
  await scrollTo(text(page, "Your chats couldn't be loaded"));
  await page.waitForTimeout(1000);
  // The end of the list is still in view during this second. Reaching it must not ask over and
  // over while the servers fail: fewer than four requests, both sources together.
  expect(asked).toBeLessThan(4);
  await control.clearFaults();
  await page.getByRole('button', { name: 'Try again' }).click();
  await scrollTo(row(page, /\(160\)/));
});

test('a run that failed says so after a reload, too, when the server can’t tell of its runs', async ({
  page,
  control,
}) => {
  await openChats(page);
  await page.getByRole('button', { name: 'New chat' }).first().click();
  await send(page, 'A failing run, please');
  const retry = page.getByRole('button', { name: 'Retry' });
  await expect(retry).toBeVisible();
  // Set after the failure has been seen, so the run itself is real and only the questions about it
  // go unanswered.
  await control.fault({ on: 'GET /u/ostrel-cloud/sessions', kind: 'answer', status: 503, times: 99 });
  const asked = () => page.waitForResponse((response) => response.url().endsWith('/runs'));
  const [failed] = await Promise.all([asked(), page.reload()]);
  expect(failed.status()).toBe(503);
  // Gives the page time to act on the 503. Checked at once, the button could still be there from
  // before the bad answer was taken in.
  await page.waitForTimeout(500);
  await expect(retry).toBeVisible();
  // It is asked for again, and tells then.
  await control.clearFaults();
  // Nobody reloads or presses anything here: the wait ends only when the page asks for the runs
  // again by itself.
  expect((await asked()).ok()).toBe(true);
  await expect(retry).toBeVisible();
});

test('what a long press opens isn’t pressed by the finger that leaves', async ({ page }) => {
  await openChats(page);
  const title = (await names(page)).at(-1) ?? '';
  // An empty movement and a hold of 700 ms: the finger stays where it is and then leaves.
  await swipe(page, row(page, title), {}, undefined, 700);
  await expect(dialog(page).getByRole('heading', { name: title })).toBeVisible();
  // A press caused by the leaving finger would show up within this time, by closing the dialog or
  // setting off one of its buttons. One dialog must remain, with Rename still there to be tapped.
  await page.waitForTimeout(500);
  await expect(dialog(page)).toHaveCount(1);
  await dialog(page).getByRole('button', { name: 'Rename' }).tap();
  await expect(dialog(page).getByRole('textbox')).toHaveValue(title);
});
