/*
 * Drives the app's pages for memory and skills and checks that what somebody writes, moves or
 * deletes is neither lost nor done twice. Every test signs in first and then relies on the data
 * the account starts with, such as the twelve facts or the three about Dana, so a change there
 * breaks counts here. `control` plants faults in the service before the press that is to meet
 * them, while routes change or block what reaches the page. A second page plays somebody at work
 * elsewhere. Results are mostly read from the screen or the address, often after a reload or in
 * the other page, so that they show what was stored.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { expect, isKept, signIn, test } from './app';
import { lookAt } from './look-at';

/**
 * Finds every open dialog at once. A count of 0 therefore means that all are closed, and where one
 * lies over another `.last()` picks the upper one.
 */
const dialog = (page: Page) => page.getByRole('dialog');
/**
 * A string matches any part of a name, whatever its case. That is why `/^Delete$/` is written out
 * for a topic: plain "Delete" would also find "Delete fact. …", and a click on several matches
 * fails.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

/** Answers the app's question, or closes its notice. */
const choose = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true }).click();

// Follows one fact through its whole life, so each step needs the one before: the search for
// "oslo" opens the topic, the correction changes what that search can find, and the move decides
// where the fact is deleted.
test('a fact is found, corrected, moved and deleted', async ({ page }) => {
  await signIn(page);
  await page.goto('/knows');
  const search = page.getByPlaceholder('Search what Ruvo remembers');
  await search.fill('oslo');
  await button(page, /^Your sister Dana lives in Oslo/).click();

  await button(page, /^Edit fact. Your sister/).click();
  const field = dialog(page).getByLabel('Edit fact');
  await expect(field).toHaveValue('Your sister Dana lives in Oslo.');
  await field.fill('Your sister Dana lives in Bergen.');
  await choose(page, 'Save');
  await expect(dialog(page)).toHaveCount(0);
  await expect(page.getByText('Your sister Dana lives in Bergen.')).toBeVisible();

  await button(page, /^Move to….+Your sister/).click();
  // The path is typed as people write it. The button then offers it in lower case and without the
  // spaces around the slash, which is also how it stands in the address further down.
  await dialog(page).getByLabel('Pick a place or type a new path').fill('Family / Bergen');
  await button(page, 'Move to family/bergen').click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(page.getByText('Your sister Dana lives in Bergen.')).toHaveCount(0);
  await button(page, 'Back').last().click();
  // Going back leads to the search for "oslo" again. The fact speaks of Bergen now, so an old
  // result still listed here would fail.
  await expect(page.getByText('Nothing found')).toBeVisible();

  await page.goto('/knows/memory/family/bergen');
  // Whoever wrote "your sister" meant their own.
  await expect(page.getByText('Your sister Dana lives in Bergen.')).toBeVisible();
  await button(page, /^Delete fact. Your sister/).click();
  await choose(page, 'Delete');
  await expect(page.getByText('No facts here')).toBeVisible();
});

test('a fact that couldn’t be saved stays as it was written', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/knows');
  await button(page, 'Add a fact').click();
  await dialog(page).getByLabel('About (a person, place or topic)').fill('Hobbies / Board Games');
  const fact = dialog(page).getByLabel('What should Ruvo remember?');
  await fact.fill('I always lose at chess.');
  // Must be set before the press. The second "Add fact" below succeeds although nobody lifts the
  // fault, so the test counts on it meeting only one request.
  await control.fault({ on: 'POST /u/ostrel-cloud/memory/fact', kind: 'answer', status: 500 });
  await button(page, 'Add fact').click();
  await expect(page.getByText("Couldn't do that")).toBeVisible();
  await button(page, 'OK').click();
  // The notice lies over the form, and closing it must leave the form open with its text, or the
  // locator finds no field here.
  await expect(fact).toHaveValue('I always lose at chess.');

  // A phone may end the app.
  await page.reload();
  await button(page, 'Add a fact').click();
  await dialog(page).getByLabel('About (a person, place or topic)').fill('Hobbies / Board Games');
  // Only the topic was filled in again after the reload. The fact itself has to come from what the
  // page kept, and the same locator finds the new field because it searches afresh each time.
  await expect(fact).toHaveValue('I always lose at chess.');
  await button(page, 'Add fact').click();
  await expect(page).toHaveURL('/knows/memory/hobbies/board-games');
  await expect(page.getByText('You always lose at chess.')).toBeVisible();
});

test('a topic keeps its address whatever is in its name, and a long fact its question', async ({ page }) => {
  await signIn(page);
  await page.goto('/knows');
  await button(page, 'Add a fact').click();
  await dialog(page).getByLabel('About (a person, place or topic)').fill('Work/50%50 C#?');
  // Makes 14 × 500 = 7000 characters, far more than a question can show on one screen.
  await dialog(page).getByLabel('What should Ruvo remember?').fill('A long story. '.repeat(500));
  await button(page, 'Add fact').click();
  // "Work/50%50 C#?" becomes "work/50%50-c#?", in lower case and with a hyphen for the space. In
  // the address "%" is then written as %25, "#" as %23 and "?" as %3F. Left as they are, "#" and
  // "?" would end the path early.
  const address = '/knows/memory/work/50%2550-c%23%3F';
  await expect(page).toHaveURL(address);
  const forget = button(page, /^Delete fact. A long story/);
  // Two reloads, since an address that is encoded or decoded once too often may survive the first
  // and change with the second.
  for (const _ of ['once', 'twice']) {
    await page.reload();
    await expect(forget).toBeVisible();
    await expect(page).toHaveURL(address);
  }
  await forget.click();
  // A ratio of 1 asks for the whole element. The 7000 characters in between must push neither the
  // heading nor the button off the screen.
  await expect(dialog(page).getByRole('heading', { name: 'Delete fact?' })).toBeInViewport({ ratio: 1 });
  await expect(dialog(page).getByRole('button', { name: 'Delete' })).toBeInViewport({ ratio: 1 });
  await choose(page, 'Delete');
  await expect(page.getByText('No facts here')).toBeVisible();
});

test('what is deleted slowly is deleted once, and nobody is taken along', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/knows/memory/people');
  await button(page, /^Dana/).click();
  // The delay keeps the deletion under way long enough to see that its button is disabled and
  // can't be pressed a second time.
  await control.fault({ on: 'DELETE /u/ostrel-cloud/memory/fact', kind: 'delay', ms: 1500 });
  for (const fact of [/^Delete fact. Your sister/, /^Delete fact. dana is/]) {
    await button(page, fact).click();
    await choose(page, 'Delete');
    await expect(button(page, fact)).toBeDisabled();
  }
  // Dana has three facts and two were deleted, so one is left. The check waits until the slow
  // answers have taken the others away.
  await expect(button(page, /^Delete fact/)).toHaveCount(1);

  // Listens before the press, so that the answer can't slip by unseen. It is awaited only after
  // the page has been left.
  const deleted = page.waitForResponse((answer) => answer.request().method() === 'DELETE');
  await control.fault({ on: 'DELETE /u/ostrel-cloud/memory/node', kind: 'delay', ms: 1500 });
  await button(page, /^Delete$/).click();
  await choose(page, 'Delete');
  // Leaves while the deletion of the topic is still held up. Its late answer must not move
  // somebody who has gone elsewhere.
  await button(page, 'Back').last().click();
  await expect(page).toHaveURL('/knows/memory/people');
  await deleted;
  // An unwanted change of page would come shortly after the answer. Without this pause the last
  // check would pass before it could happen.
  await page.waitForTimeout(500);
  await expect(page).toHaveURL('/knows/memory/people');
});

test('a folder goes with the last topic in it', async ({ page }) => {
  await signIn(page);
  await page.goto('/knows/memory/work');
  // The second round looks for its topic in the folder, so deleting the first one has to lead back
  // there. Only after the last one is the folder gone too, and the page ends up at /knows.
  for (const topic of [/^Projects/, /^Café/]) {
    await button(page, topic).click();
    await button(page, /^Delete$/).click();
    await choose(page, 'Delete');
  }
  await expect(page).toHaveURL('/knows');
  await expect(page.getByText('There is no such topic.')).toHaveCount(0);
});

test('a reset whose answer got lost has worked, and can be undone', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/knows');
  await page.getByLabel('Type RESET to confirm').fill('RESET');
  await control.fault({ on: 'POST /u/ostrel-cloud/memory/reset', kind: 'cut', after: 0, how: 'torn' });
  await button(page, 'Reset').click();
  // The notice has to come although the answer to the request is lost: the page must not report a
  // failure for a reset that took place.
  await page.getByText('Memory reset').waitFor();
  await button(page, 'OK').click();
  // `lookAt` needs the button unmoved for seven more looks of 100 ms after the first. These 700 ms
  // are longer than the half second a button must stand before it allows something; a click
  // straight away could go unheeded.
  await lookAt(button(page, /^Undo reset/));
  await button(page, /^Undo reset/).click();
  await page.getByText('Memory is back').waitFor();
  await button(page, 'OK').click();
  await expect(page.getByText('12 facts')).toBeVisible();
});

test('a review tidies up, and what it removes can come back', async ({ page, control }) => {
  await control.speed(10);
  await signIn(page);
  await page.goto('/knows');
  await button(page, 'Review memory').first().click();
  // Combining facts is ticked from the start, while removing one is left for the owner to tick.
  const merge = page.getByRole('checkbox', { name: /^Combine/ });
  await expect(merge).toBeChecked();
  const old = page.getByRole('checkbox', { name: /^Remove/ });
  await expect(old).not.toBeChecked();
  await page.getByRole('checkbox', { name: /^Keep newer. .+ The newer one is kept/ }).waitFor();
  // Turns the suggestion round. Its name changes from "Keep newer" to "Keep older", so it has to
  // be looked up by the new name from here on.
  await button(page, 'Keep the other one instead').click();
  await page.getByRole('checkbox', { name: /^Keep older. .+ The older one is kept/ }).waitFor();
  await old.click();
  // The two are the merge, which was ticked already, and the removal ticked just now. Turning a
  // suggestion round doesn't tick it. The number is part of the name, so a wrong count finds no
  // button.
  await lookAt(button(page, 'Apply (2)'));
  await button(page, 'Apply (2)').click();
  await expect(dialog(page)).toHaveCount(0);

  await button(page, /^Archive/).click();
  // What the review removed lies in the archive. Restoring takes it off that list, and it must
  // then stand in its old topic again.
  await button(page, 'Restore. Your knee needs rest.').click();
  await expect(dialog(page).getByText('Your knee needs rest.')).toHaveCount(0);
  await page.goto('/knows/memory/health');
  await expect(page.getByText('Your knee needs rest.')).toBeVisible();
});

test('a topic comes to stand in another one, and is never merged unasked', async ({
  page,
  browser,
  baseURL,
}) => {
  // `browser.newPage` opens a context of its own that shares no cookies or storage with `page`. It
  // therefore signs in separately and behaves like another device.
  const other = await browser.newPage({ baseURL });
  await Promise.all([signIn(page), signIn(other)]);
  await page.goto('/knows/memory/people/dana');
  await button(page, 'Rename or move').click();
  const field = dialog(page).getByLabel('Pick a place or type a new path');
  await expect(button(page, 'work/projects/dana')).toBeVisible();
  await field.fill('Home');
  // "Home" is a topic already, so the offer is to put Dana into it, as home/dana, and not to make
  // one topic of the two.
  await expect(button(page, 'Move to home/dana')).toBeVisible();

  await other.goto('/knows/memory/home');
  await button(other, 'Rename or move').click();
  await dialog(other).getByLabel('Pick a place or type a new path').fill('people/home');
  await button(other, 'Move to people/home').click();
  await expect(other).toHaveURL('/knows/memory/people/home');
  // The other page has just moved "home" to this path, and this page doesn't know yet. It offers
  // the path as if it were free, so the refusal has to come from the service.
  await field.fill('people/home');
  await button(page, 'Move to people/home').click();
  await expect(dialog(page).last()).toContainText('There is already a topic there. Use Merge into…');
  await choose(page, 'OK');
  // After the refusal the page knows of the topic there. The same text in the field now leads to
  // people/home/dana.
  await expect(button(page, 'Move to people/home/dana')).toBeVisible();
  await other.goto('/knows/memory/people/dana');
  // Read in the other page: Dana still stands in her old place with her three facts, so the
  // refused move changed nothing.
  await expect(button(other, /^Delete fact/)).toHaveCount(3);
  await other.close();
});

test('a review applies nothing that another device has turned round', async ({
  page,
  control,
  browser,
  baseURL,
}) => {
  await control.speed(10);
  const other = await browser.newPage({ baseURL });
  await Promise.all([signIn(page), signIn(other)]);
  await page.goto('/knows');
  await button(page, 'Review memory').first().click();
  const newer = page.getByRole('checkbox', { name: /^Keep newer/ });
  // Ticks the suggestion while it says "Keep newer". With the merge that makes the two to apply.
  await newer.click();
  await other.goto('/knows');
  await button(other, 'Open').click();
  await button(other, 'Keep the other one instead').click();
  // The turned name has to show before the page is closed, as closing it sooner might cut off the
  // request.
  await other.getByRole('checkbox', { name: /^Keep older/ }).waitFor();
  await other.close();

  await lookAt(button(page, 'Apply (2)'));
  await button(page, 'Apply (2)').click();
  // This page still shows "Keep newer" when it applies. What was agreed to is no longer what would
  // happen, so nothing is applied.
  await expect(dialog(page).last()).toContainText('This suggestion has changed. Check it again.');
  await choose(page, 'OK');
  const older = page.getByRole('checkbox', { name: /^Keep older/ });
  // The tick was given to the opposite choice, so it must not carry over to a suggestion that
  // somebody else turned round.
  await expect(older).not.toBeChecked();
  await older.click();
  // What somebody turns round themselves stays chosen.
  await button(page, 'Keep the other one instead').click();
  await expect(newer).toBeChecked();
  await lookAt(button(page, 'Apply (2)'));
  await button(page, 'Apply (2)').click();
  await expect(dialog(page)).toHaveCount(0);
});

test('an edited skill that another device locks keeps its text, and can be saved', async ({
  page,
  context,
}) => {
  await signIn(page);
  const skill = '/knows/skills/money/monthly-report';
  await page.goto(skill);
  const text = page.getByRole('textbox', { name: 'Instructions' });
  await text.fill('Sum up by month.');

  // A page of the same context shares its sign-in, which is why there is no `signIn` for it.
  const other = await context.newPage();
  await other.goto('/knows?tab=skills');
  await other.getByRole('button', { name: /^money/ }).click();
  await other.getByRole('button', { name: /^monthly-report/ }).click();
  await other.getByRole('button', { name: /^Lock/ }).click();
  await expect(other.getByRole('button', { name: /^Unlock/ })).toBeVisible();

  await page.bringToFront();
  // The text is there after a visit elsewhere, too.
  await page.goto('/knows');
  await page.goto(skill);
  await expect(page.getByText(/^Locked: Ruvo follows this skill/)).toBeVisible();
  // The lock came after the text was written and before it was saved. The page has to show the
  // lock and the unsaved text together.
  await expect(text).toHaveValue('Sum up by month.');
  await button(page, 'Save').click();
  // A disabled button means that nothing is left to save. Only then may the other page reload, or
  // it could read the old text.
  await expect(button(page, 'Save')).toBeDisabled();
  await other.reload();
  await expect(other.getByRole('textbox', { name: 'Instructions' })).toHaveValue('Sum up by month.');
});

test('of a skill as long as a book only what is seen is drawn', async ({ page }) => {
  await signIn(page);
  const steps = Array.from(
    { length: 3000 },
    (_, at) => `## Step ${at}\n\n${'Look at **this** closely. '.repeat(3)}`,
  );
  // Takes the real answer and replaces only the body, so the rest still fits the skill. The route
  // has to stand before the page is opened.
  await page.route('**/skills/leaf?**', async (route) => {
    const answer = await (await route.fetch()).json();
    answer.leaf.body = steps.join('\n\n');
    await route.fulfill({ json: answer });
  });
  await page.goto('/knows/skills/travel/find-flights');
  await expect(page.getByText('Step 0', { exact: true })).toBeVisible();
  // This count is taken once, without waiting. "Step 0" has to be visible first, since a page that
  // has drawn nothing yet would pass with 0.
  expect(await page.getByRole('heading', { name: /^Step/ }).count()).toBeLessThan(150);
  await expect(button(page, /^Revert to original/)).toBeAttached();
});

test('instructions that aren’t saved yet move with their skill, or are thrown away', async ({ page }) => {
  await signIn(page);
  await page.goto('/knows/skills/money/monthly-report');
  const text = page.getByRole('textbox', { name: 'Instructions' });
  await text.fill('Sum up by month.');
  await button(page, 'Rename or move').click();
  await dialog(page).getByRole('button', { name: 'travel/monthly-report' }).click();
  await expect(page).toHaveURL('/knows/skills/travel/monthly-report');
  // The text was never saved, so it can't have come along with the move in the service: the page
  // has to carry it to the new address.
  await expect(text).toHaveValue('Sum up by month.');
  await button(page, 'Discard').click();
  await choose(page, 'Discard');
  // The skill's own text names the category. "Sum up by month." doesn't match this, so an unsaved
  // text that came back would fail.
  await expect(text).toHaveValue(/^Sum up by \*\*category/);
});

test('what another device has moved isn’t called deleted, and is followed with all that was written', async ({
  page,
  context,
  browser,
  baseURL,
}) => {
  const other = await browser.newPage({ baseURL });
  await Promise.all([signIn(page), signIn(other)]);
  // Moves a topic or skill in the other page. `from` is a whole address, `to` only the path within
  // memory or skills. The dialog is gone when it returns, so `page` is out of date from then on.
  async function move(from: string, to: string) {
    await other.goto(from);
    await button(other, 'Rename or move').click();
    await dialog(other).getByLabel('Pick a place or type a new path').fill(to);
    await button(other, `Move to ${to}`).click();
    await expect(dialog(other)).toHaveCount(0);
  }

  await page.goto('/knows/memory/people/dana');
  await button(page, /^Delete$/).waitFor();
  // There and back again: the first round tries to delete the topic and the second a fact in it,
  // and Dana ends up at people/dana, where the next part starts.
  const moves = [
    ['people/dana', 'family/dana', /^Delete$/],
    ['family/dana', 'people/dana', /^Delete fact. Your sister/],
  ] as const;
  for (const [from, to, deletion] of moves) {
    await move(`/knows/memory/${from}`, to);
    await button(page, deletion).click();
    await choose(page, 'Delete');
    await expect(dialog(page)).toContainText('This was changed elsewhere. Look at it again.');
    await choose(page, 'OK');
    await expect(page).toHaveURL(`/knows/memory/${to}`);
    // All three facts are still there, so the deletion that was confirmed on the outdated page has
    // not been carried out.
    await expect(button(page, /^Delete fact/)).toHaveCount(3);
  }

  await button(page, 'Add').click();
  await dialog(page).getByLabel('What should Ruvo remember?').fill('Dana sings.');
  await move('/knows/memory/people/dana', 'family/dana');
  // The page hears of it, and waits for who writes there.
  const heard = page.waitForResponse((answer) => answer.status() === 404);
  // Losing and regaining the connection makes the page ask again. The topic has left this address,
  // so the answer is a 404.
  await context.setOffline(true);
  await context.setOffline(false);
  await heard;
  await page.waitForTimeout(500);
  // The focus shows that the page neither left nor closed the dialog under somebody who is
  // writing.
  await expect(dialog(page).getByLabel('What should Ruvo remember?')).toBeFocused();
  await button(page, 'Add fact').click();
  await choose(page, 'OK');
  await expect(page).toHaveURL('/knows/memory/family/dana');
  await button(page, 'Add').click();
  await expect(dialog(page).getByLabel('What should Ruvo remember?')).toHaveValue('Dana sings.');
  await button(page, 'Add fact').click();
  // Dana's three facts and the new one. The text followed to the new address and was added once.
  await expect(button(page, /^Delete fact/)).toHaveCount(4);

  const text = page.getByRole('textbox', { name: 'Instructions' });
  await page.goto('/knows/skills/money/monthly-report');
  await text.waitFor();
  await context.setOffline(true);
  await text.fill('Sum up by month.');
  // The page is offline and about to be left, so the text must have been kept on this side before
  // the move and the `goto`.
  await isKept(page, 'Sum up by month.');
  await move('/knows/skills/money/monthly-report', 'travel/monthly-report');
  await other.close();
  await context.setOffline(false);
  await page.goto('/knows/skills/travel/monthly-report');
  await expect(text).toHaveValue('Sum up by month.');
});

test('a topic whose deletion got lost, and that another device moves then, isn’t called deleted', async ({
  page,
  browser,
  baseURL,
}) => {
  const other = await browser.newPage({ baseURL });
  await Promise.all([signIn(page), signIn(other)]);
  await Promise.all([page, other].map((each) => each.goto('/knows/memory/people/dana')));
  await button(page, /^Delete$/).waitFor();
  // Blocks the memory requests of this page only. The deletion never arrives, and the other page
  // can still move the topic.
  await page.route('**/memory/**', (route) => route.abort());
  await button(page, /^Delete$/).click();
  await choose(page, 'Delete');
  await button(other, 'Rename or move').click();
  await dialog(other).getByLabel('Pick a place or type a new path').fill('family/dana');
  await button(other, 'Move to family/dana').click();
  await expect(other).toHaveURL('/knows/memory/family/dana');
  await other.close();
  // Nothing is pressed between lifting the block and the notice, so the page has to get in touch
  // again by itself.
  await page.unrouteAll();
  await expect(dialog(page)).toContainText('This was changed elsewhere. Look at it again.');
  await choose(page, 'OK');
  await expect(page).toHaveURL('/knows/memory/family/dana');
  await expect(button(page, /^Delete fact/)).toHaveCount(3);
});

test('memory leaves as a file, and comes back after a reset', async ({ page }) => {
  await signIn(page);
  await page.goto('/knows');
  async function save() {
    await lookAt(button(page, 'Export as JSON'));
    // Waits for the download from before the click, as it could otherwise begin unnoticed. The
    // file lasts until the browser context closes, so its path can be used for the import at the
    // end.
    const saved = page.waitForEvent('download');
    await button(page, 'Export as JSON').click();
    const file = await saved;
    expect(file.suggestedFilename()).toBe('memory.json');
    return file.path();
  }
  const path = await save();
  const before = await readFile(path, 'utf8');
  // Shows that the file holds real facts. Two empty exports would also be equal in the comparison
  // below.
  expect(before).toContain('magnesium');

  async function reset() {
    await page.getByLabel('Type RESET to confirm').fill('RESET');
    await button(page, 'Reset').click();
    await page.getByText('Memory reset').waitFor();
    await button(page, 'OK').click();
    await expect(page.getByText('Nothing remembered yet')).toBeVisible();
  }

  await reset();
  await lookAt(button(page, /^Undo reset/));
  await button(page, /^Undo reset/).click();
  await page.getByText('Memory is back').waitFor();
  await button(page, 'OK').click();
  await expect(page.getByText('12 facts')).toBeVisible();
  // The second export has to equal the first character for character, so undoing a reset must
  // bring back the order of things as well.
  expect(await readFile(await save(), 'utf8')).toBe(before);

  await reset();
  const choosing = page.waitForEvent('filechooser');
  await button(page, 'Import from a file').click();
  await (await choosing).setFiles(path);
  await expect(page.getByText('Added 12 facts and 0 skills.')).toBeVisible();
  await button(page, 'OK').click();
  await expect(page.getByText('12 facts')).toBeVisible();
});
