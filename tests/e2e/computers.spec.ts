/*
 * Tests how computers are paired, renamed, stopped and removed, how a task is sent to one, and how
 * the owner approves what an assistant wants to do there. Pairing runs from a typed, filmed or
 * linked code over "Connect" to a browser dialog that stands for the owner's consent. The approval
 * tests share a press that is held down until that dialog appears. `control` plays the computers:
 * it takes them on and off line, lets them ask, and answers in their place.
 */
import type { Page } from '@playwright/test';
import { PAIR_CODES } from '@ruvo/local-service/pairing';
import { buildBeside, expect, signIn, test } from './app';
import { lookAt } from './look-at';
import { act } from './on-screen';
import { filmCode } from './played-camera';

// In this build the page's own question stands in for the fingerprint.
test.use({ web: buildBeside('e2e') });

/**
 * `exact` counts for names given as text only. A regular expression sets its own bounds.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

/**
 * Opens the pairing page afresh each time, so nothing is left over from an earlier code.
 */
async function typeCode(page: Page, code: string) {
  await page.goto('/computers/pair');
  await button(page, 'Type the code instead').click();
  await page.getByPlaceholder('ABCD-2345').fill(code);
  await button(page, 'Check code').click();
}

async function connect(page: Page) {
  await lookAt(button(page, 'Connect'));
  await button(page, 'Connect').click();
}

test('a computer joins by the code that is typed, gets a name, is stopped and goes', async ({ page }) => {
  await signIn(page);
  await page.goto('/computers');
  await button(page, "Scan the computer's code").click();
  // Typed as people type: a code of the form ABCD-2345 goes in as "abcd 2345" and must still be
  // recognised.
  await typeCode(page, PAIR_CODES.good.toLowerCase().replace('-', ' '));
  await expect(heading(page, 'Attic')).toBeVisible();
  // The handler has to be there before the press, since the dialog holds up the page until it is
  // answered. `once` leaves room for the other answer on the second try.
  page.once('dialog', (question) => question.dismiss());
  await connect(page);
  // Saying no leaves the found computer on the page, so "Connect" can be pressed again without a
  // new code.
  await expect(page.getByText('Cancelled.')).toBeVisible();
  page.once('dialog', (question) => question.accept());
  await connect(page);
  await expect(heading(page, 'Attic is connected')).toBeVisible();
  await button(page, 'Done').click();

  await button(page, 'Rename Attic').click();
  await page.getByLabel('Name', { exact: true }).fill('Under the roof');
  await button(page, 'Save').click();
  await expect(heading(page, 'Under the roof')).toBeVisible();

  await button(page, 'Emergency stop. Studio').click();
  await button(page, 'Stop now').click();
  await expect(page.getByText("Stopped. Ruvo can't use this Mac until")).toBeVisible();
  await expect(button(page, 'Emergency stop. Studio')).toBeDisabled();

  // The buttons carry the new name, so the renaming has reached them as well.
  await button(page, 'Remove Under the roof').click();
  await button(page, 'Remove').click();
  await expect(heading(page, 'Under the roof')).toHaveCount(0);
});

test('a computer that comes back can soon be stopped', async ({ page, control }) => {
  // The assistant knows only those that are there. The account knows the others by their names alone.
  await page.route('**/u/ostrel-cloud/nodes', async (route) => {
    const { nodes } = await (await route.fetch()).json();
    await route.fulfill({ json: { nodes: nodes.filter(({ online }: { online: boolean }) => online) } });
  });
  await signIn(page);
  await control.computer('Studio', { online: false });
  // The phone's own clock is wrong.
  await page.clock.install({ time: Date.now() + 7_200_000 });
  await page.goto('/computers');
  await expect(page.getByText('Offline · last seen just now')).toBeVisible();
  await control.computer('Studio', { online: true });
  // The page is not reloaded: it has to notice the return by itself.
  await expect(button(page, 'Emergency stop. Studio')).toBeEnabled();
});

test('a code that was used or never was lets nobody in', async ({ page }) => {
  await signIn(page);
  await typeCode(page, 'ZZZZ-2222');
  await expect(page.getByText("That code didn't work. Check it and try again.")).toBeVisible();
  // Unlike the unknown code, a used one passes the first check and is turned down only after the
  // owner has agreed.
  await typeCode(page, PAIR_CODES.used);
  page.once('dialog', (question) => question.accept());
  await connect(page);
  await expect(heading(page, 'This code was already used')).toBeVisible();
  // A code from the address skips the typing, so its failure gets a page with a way to scan
  // instead of a note at the field.
  await page.goto('/computers/pair?code=ZZZZ-2222');
  await expect(heading(page, 'This code expired')).toBeVisible();
  await button(page, 'Scan again').click();
  await expect(heading(page, 'Scan the code on your computer')).toBeVisible();
});

test.describe('with a camera', () => {
  test.use({ permissions: ['camera'] });

  test('a computer joins by the picture of its code', { tag: '@whole-browser' }, async ({ page }) => {
    // The camera has its picture before the page opens and starts to look for a code.
    filmCode(`https://ruvo.ai/app/devices?pair=${PAIR_CODES.good}`);
    await signIn(page);
    await page.goto('/computers/pair');
    await expect(heading(page, 'Attic')).toBeVisible();
    // Pairing is left without connecting, and the way out leads to the list of computers.
    await act(page, ['Not now']);
    await expect(heading(page, 'Computers')).toBeVisible();
  });
});

test('a task goes to a new chat, and stays in its field', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/computers');
  // The space at the end is deliberate: the message goes out without it, but the field keeps the
  // text just as it was typed.
  await page.getByLabel('Run on this Mac').fill('Tidy up the desktop ');
  await button(page, 'Send task').click();
  const text = 'On my Mac "Studio" (use its computer tools): Tidy up the desktop';
  await expect.poll(() => control.messages()).toMatchObject([{ text }]);
  await page.goBack();
  await expect(page.getByLabel('Run on this Mac')).toHaveValue('Tidy up the desktop ');
});

test.describe('an action of a computer', () => {
  const sheet = (page: Page) => page.getByRole('dialog', { name: 'Ruvo wants to use Studio' });
  const approve = (page: Page) => sheet(page).getByRole('button', { name: 'Hold + confirm to approve' });
  const notes = { computer: 'Studio', summary: 'Open Notes' };

  // Leaves the mouse button down. Whoever calls this has to let it go.
  async function press(page: Page) {
    await lookAt(approve(page));
    await approve(page).hover();
    await page.mouse.down();
  }

  /** Holds until the owner is asked for, and answers in their place. */
  async function hold(page: Page): Promise<string> {
    // Listens before the press, as the dialog comes while the button is still held. It is let go
    // only after the answer, and the text of the question is returned for checking.
    const asked = page.waitForEvent('dialog');
    await press(page);
    const question = await asked;
    await question.accept();
    await page.mouse.up();
    return question.message();
  }

  test.beforeEach(async ({ page }) => signIn(page));

  test('waits for its turn, is put off, found again and allowed', async ({ page, control }) => {
    // 100 seconds, so that this request outlives all the waiting and the reload below.
    await control.computerAsks({ ...notes, forMs: 100_000 });
    await expect(sheet(page)).toContainText('Open Notes');
    await control.computer('Desk', { os: 'windows' });
    await control.computerAsks({ computer: 'Desk', summary: 'Delete a folder' });
    const other = page.getByRole('dialog', { name: 'Ruvo wants to use Desk' });
    await expect(other).toContainText('Delete a folder');
    // Whoever closes one hasn't read the next one yet.
    await page.waitForTimeout(600);
    // Closes the newer request, and the older one comes forward again.
    await page.keyboard.press('Escape');
    await expect(sheet(page)).toBeVisible();
    // Comes too soon after the sheet changed and must do nothing. The same key works once 600 ms
    // have passed.
    await page.keyboard.press('Escape');
    await page.waitForTimeout(600);
    await expect(sheet(page)).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);

    await page.goto('/computers');
    // A restart of the app asks anew.
    await expect(other).toBeVisible();
    // Two requests are open, so both have to be put off.
    await act(page, ['Later', 'Later']);
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await act(page, ['Review. Open Notes']);
    expect(await hold(page)).toContain('Allow: Open Notes');
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await button(page, 'Refresh').click();
    await expect(page.getByText('Working · Mac')).toBeVisible();
  });

  test('is not allowed by a hold that began before it changed, nor when somebody was quicker', async ({
    page,
    control,
  }) => {
    const { id } = await control.computerAsks(notes);
    // The hold begins on "Open Notes", and the request changes under the pressed button. Even 1.5
    // seconds later the hold must not count for the new wording.
    await press(page);
    await control.computerRewords(id, 'Empty the trash');
    await expect(sheet(page)).toContainText('Empty the trash');
    await page.waitForTimeout(1500);
    await page.mouse.up();
    await expect(approve(page)).toContainText('Hold + confirm to approve');

    // The owner's yes travels for 800 ms, time enough for a no at the computer to get there first.
    await control.fault({ kind: 'delay', on: `POST /u/ostrel-cloud/node-approvals/${id}`, ms: 800 });
    expect(await hold(page)).toContain('Allow: Empty the trash');
    // While the answer is under way, the other choice is locked.
    await expect(sheet(page).getByRole('button', { name: 'Decline' })).toBeDisabled();
    await control.answerAtComputer(id, false);
    await expect(page.getByText('Already answered on your Mac.').first()).toBeVisible();
    await expect(page.getByText('Approved')).toHaveCount(0);

    // Nobody answers the next one, and the time for it runs out on the way.
    await control.computerAsks({ ...notes, forMs: 5000 });
    await control.fault({ kind: 'delay', on: 'POST /u/ostrel-cloud/node-approvals/', ms: 4500 });
    await hold(page);
    // The delay alone takes 4.5 seconds, so this check needs more patience than the others.
    await expect(page.getByText('Your answer came too late.').first()).toBeVisible({ timeout: 8000 });
  });
});
