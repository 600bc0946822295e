/*
 * Covers the company's pages: joining by a link, approvals, questions with sources, and teammates
 * with their tasks. Much of it is about two things happening at once, so requests are held back by
 * routes or lose their answers through `control`, while a colleague or a second tab changes the
 * same thing. `button` and `says` look at visible elements alone and take the first, while checks
 * that need a number of matches use plain locators.
 */
import type { Page } from '@playwright/test';
import { INVITE_TOKEN } from '@ruvo/local-service/company/company';
import { buildBeside, expect, signIn, test } from './app';
import { lookAt } from './look-at';
import { act } from './on-screen';

// In this build the page's own question stands in for the fingerprint.
test.use({ web: buildBeside('e2e') });

/**
 * Pages that were left may still be in the document, so hidden matches are dropped. Taking the
 * first also means that several matches raise no error: a name has to be exact enough to hit the
 * right one.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).locator('visible=true').first();
/**
 * Hands back the pending expectation. A call that isn't awaited checks nothing.
 */
const says = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).locator('visible=true').first()).toBeVisible();

test('a link leads into the company, once the address is confirmed', async ({ page, control }) => {
  await page.goto('/');
  await button(page, 'Create account').click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Ada Berg');
  await page.getByRole('textbox', { name: 'Email' }).fill('ada@example.org');
  await page.getByLabel('Password', { exact: true }).fill('a long one');
  await button(page, 'Create account').click();
  await says(page, 'Setting up Ruvo…');
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).first().click();

  await page.goto(`/app/work/join?token=${INVITE_TOKEN}`);
  await button(page, 'Join organization').click();
  await says(page, "Invites only open for a confirmed address. We'll email a code to ada@example.org.");
  await button(page, 'Email me a code').click();
  // Takes the six digits out of the sentence on the page. If there are none the code is empty, and
  // the test fails at a later step.
  const code = /\d{6}/.exec((await page.getByText(/^Staging code/).textContent()) ?? '')?.[0] ?? '';
  await page.getByRole('textbox', { name: 'Code' }).fill(code);
  // The answer to the join, which follows by itself, gets lost.
  await control.fault({ on: '/accept', kind: 'cut', after: 0, how: 'torn' });
  await button(page, 'Confirm').click();
  // The service has taken in the new member although its answer was torn off. The page has to find
  // that out and go on, not report a failure.
  await expect(page).toHaveURL('/work');
  await says(page, 'Harbour House');
  await says(page, 'Member');
});

test('an invoice is approved by its owner, and a decided one can’t be decided again', async ({
  page,
  control,
}) => {
  await signIn(page);
  await page.goto('/work');
  // The dollar sign and the dot are escaped, because in a pattern they would mean the end of the
  // text and any character.
  const hold = button(page, /^Hold to approve US\$480\.50/);
  await expect(hold).toBeEnabled();
  await lookAt(hold);
  // Has to be waiting before the button is pressed: Playwright dismisses a dialog that nobody
  // listens for, and the payment would count as not confirmed.
  const asked = page.waitForEvent('dialog');
  await hold.hover();
  // Pressed and kept down, because a click would let go at once. The mouse is released after the
  // question has been answered.
  await page.mouse.down();
  const question = await asked;
  expect(question.message()).toContain('Confirm payment of US$480.50');
  await question.accept();
  await page.mouse.up();
  await says(page, 'Approved. Ledger will pay US$480.50 to Costa Paper Supplies.');

  // It arrives as a banner, and a colleague is quicker.
  const { id } = await control.raiseApproval({
    tool: 'send_email',
    requesterKind: 'agent',
    requesterName: 'Relay',
    argsPreview: { to: 'ana\u202Eexample.com' },
  });
  await button(page, /^Needs your approval. Send email/).click();
  await expect(page).toHaveURL(new RegExp(`/work/approvals/${id}`));
  // U+202E turns the direction of the text after it, which would make the address read differently
  // from what it is. The page has to write the character out by its number.
  await says(page, 'ana[U+202E]example.com');
  // The decision is stopped on its way until the colleague's has been made. This fixes the order:
  // the page's "Deny" reaches the service second.
  await page.route('**/decide', async (route) => {
    await control.decideApproval(id, true);
    await route.continue();
  });
  await act(page, ['Deny*']);
  await says(page, 'This was decided already.');
  // Besides hearing that they were too late, the user sees what was decided, which is the opposite
  // of what they pressed.
  await says(page, /^Approved\. Relay will/);
  await page.unroute('**/decide');
  await page.goBack();
  await says(page, 'Waiting for you · 1');
});

test('what was approved is told, though the answer got lost', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/work/approvals');
  // The decision arrives, its answer doesn't. The page must still end up telling what became of
  // the request.
  await control.fault({ on: '/decide', kind: 'cut', after: 0, how: 'torn' });
  await act(page, ['Approve. Send email']);
  await says(page, 'Approved. Relay will send it to marta@example.com.');
});

test('a request that is open says what a colleague has made of it', async ({ page, control }) => {
  await signIn(page);
  const { id } = await control.raiseApproval({ tool: 'files.delete' });
  await page.goto(`/work/approvals/${id}`);
  // The request has to be on the page and open before the colleague decides. Otherwise the page
  // might simply load it as decided, and nothing would be shown about an update.
  await expect(button(page, 'Approve')).toBeEnabled();
  await control.decideApproval(id, true);
  await says(page, 'Approved. Ruvo will go ahead.');
});

test('an answer leads to its source', async ({ page, context }) => {
  await signIn(page);
  await page.goto('/work/ask?q=What%20is%20our%20travel%20policy%3F');
  const field = page.getByRole('textbox', { name: 'Question' });
  await expect(field).toHaveValue('What is our travel policy?');
  // A link asks nothing by itself.
  await says(page, 'Try');
  await button(page, 'Ask').click();
  await says(page, /^Travel by train/);
  // Set on the context, since the source opens in a page of its own, which a route on `page`
  // wouldn't cover. It also keeps the test off the network.
  await context.route('https://docs.example.com/**', (route) => route.fulfill({ body: 'The policy' }));
  // Waiting starts before the click, or the new window could open unnoticed.
  const source = page.waitForEvent('popup');
  await button(page, /^Source 1: Travel policy/).click();
  expect((await source).url()).toContain('docs.example.com');

  await field.fill('When are salaries reviewed?');
  await button(page, 'Ask').click();
  await says(page, 'A relevant document owned by Ana Reis');
  await button(page, 'Request access').click();
  await button(page, 'Send request').click();
  await says(page, 'Request sent to Ana Reis');

  const title = page.getByRole('heading', { name: 'Ask the company' });
  const look = () => title.evaluate((element) => getComputedStyle(element).color);
  const light = await look();
  await page.emulateMedia({ colorScheme: 'dark' });
  await expect.poll(look).not.toBe(light);
  // The switch of colours must not throw away the answer or the request that was sent.
  await says(page, 'Request sent to Ana Reis');
});

test('a teammate gets its spaces, a pause and its way back', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/work/teammates');
  await button(page, /^Relay. Shadow/).click();
  await page.getByRole('switch', { name: 'Front desk' }).click();
  await button(page, 'Save Spaces').click();
  // With the choice saved there is nothing left to save, so the disabled button tells that the
  // change has arrived.
  await expect(button(page, 'Save Spaces')).toBeDisabled();
  await expect(page.getByRole('switch', { name: 'Front desk' })).not.toBeChecked();
  // What isn't saved ends with the page.
  await page.getByRole('switch', { name: 'Front desk' }).click();
  await button(page, 'Back').click();
  await act(page, ['calmly Relay. Shadow*']);
  await expect(page.getByRole('switch', { name: 'Front desk' })).not.toBeChecked();

  // The first attempt fails. The text has to stay in the field, and even outlive a reload, so that
  // nobody writes it twice.
  await control.fault({ on: '/tasks', kind: 'answer', status: 500 });
  const task = page.getByRole('textbox', { name: 'Task for Relay' });
  await task.fill('Answer the three oldest messages');
  await button(page, 'Send').click();
  await expect(task).toHaveValue('Answer the three oldest messages');
  await page.reload();
  await expect(task).toHaveValue('Answer the three oldest messages');
  await button(page, 'Send').click();
  await says(page, 'Added. Relay will suggest what it would do, and you decide.');
  await says(page, 'Proposals · 2');
  // Done, though its answer gets lost.
  await control.fault({ on: '/accept', kind: 'cut', after: 0, how: 'torn' });
  await act(page, ['Accept']);
  // Two proposals less the accepted one. The count has to go down even though the answer was lost.
  await says(page, 'Proposals · 1');
  await says(page, 'Accepted');

  await button(page, 'Pause').click();
  // The button in the dialog has the same name as the one that opened it, so it is looked for
  // inside.
  await page.getByRole('dialog').getByRole('button', { name: 'Pause' }).click();
  await says(page, 'Resume Relay to give it tasks.');
  await act(page, ['Resume in shadow mode']);
  await says(page, /^Proposes what it would do/);
});

test('nobody hears that no proposal waits while one may stand behind a hundred tasks', async ({ page }) => {
  // Read anew whenever the route below answers. Changing it to 99 later therefore takes effect
  // with the reload.
  let count = 100;
  const task = {
    agentId: 'relay',
    title: 'Sort the post',
    status: 'done',
    createdAt: '2026-01-01T08:00:00Z',
  };
  await page.route(/\/v1\/agents\/[^/]+\/tasks/, (route) =>
    route.fulfill({ json: { tasks: Array.from({ length: count }, (_, id) => ({ ...task, id: `${id}` })) } }),
  );
  await signIn(page);
  await page.goto('/work/teammates');
  await act(page, ['Relay. Shadow']);
  // Shows that the page has drawn its tasks. Without this wait, the check for a missing sentence
  // would pass before anything had loaded.
  await says(page, 'Nothing yet today.');
  await expect(page.getByText(/^No proposals waiting/)).toHaveCount(0);
  // A full hundred may be just the beginning of a longer list, so the page can't say that nothing
  // waits. With 99 the end of the list is in sight, and the sentence may appear.
  count = 99;
  await page.reload();
  await says(page, /^No proposals waiting/);
});

test('two proposals accepted on a slow line stay accepted', async ({ page, control }) => {
  await signIn(page);
  await page.setViewportSize({ width: 400, height: 2000 });
  await page.goto('/work/teammates');
  await act(page, ['Relay. Shadow', { 'Task for Relay': 'Answer Marta' }, 'Send']);
  await says(page, 'Proposals · 2');
  let arrive = () => {};
  // The promise runs its function at once, so `arrive` is the real resolver before a request can
  // come. Both requests wait for this one promise, and a single call lets them go together.
  const line = new Promise<void>((resolve) => void (arrive = resolve));
  let sent = 0;
  await page.route('**/accept', async (route) => {
    // Counted before the wait, so the test can tell that both requests are held up at the same
    // time.
    sent += 1;
    await line;
    await route.continue();
  });
  await act(page, ['Accept']);
  // The first proposal's request is still waiting here. The button that is left belongs to the
  // other one.
  await page.getByRole('button', { name: 'Accept' }).first().click();
  await expect.poll(() => sent).toBe(2);
  // Only the two answers tell.
  await control.fault({ on: 'GET /v1/agents', kind: 'silence', times: 99 });
  arrive();
  // Neither answer may undo what the other has brought: both proposals have to read as accepted in
  // the end.
  await expect(page.getByText('Accepted', { exact: true })).toHaveCount(2);
});

test('who leaves a teammate at once gives no task twice, and hears that it didn’t stop', async ({ page }) => {
  let answer = () => {};
  // Each call makes a new promise and puts its resolver into `answer`, over the previous one. So
  // just one request may be held at a time; a second would leave the first waiting for good.
  const isTold = () => new Promise<void>((resolve) => void (answer = resolve));
  await page.route('**/v1/agents/*/tasks', async (route) => {
    // Reading the tasks goes through, so that the teammate's page can load while the new task is
    // held.
    if (route.request().method() === 'POST') await isTold();
    await route.continue();
  });
  // This request never gets to the service. The refusal is made here, and is given only after
  // `answer` has been called.
  await page.route('**/v1/agents/*/stage', async (route) => {
    await isTold();
    await route.fulfill({ status: 403, json: { error: { code: 'forbidden', message: 'Ask its owner.' } } });
  });
  // Waits for the request to leave, not for its answer. By then it hangs in a route above, and the
  // user can go away while it is under way.
  const sent = (path: string) =>
    page.waitForRequest((request) => request.method() === 'POST' && request.url().endsWith(path));
  await signIn(page);
  await page.goto('/work/teammates');
  await button(page, /^Relay. Shadow/).click();
  const task = page.getByRole('textbox', { name: 'Task for Relay' });
  await task.fill('Answer the three oldest messages');
  const given = sent('/tasks');
  await task.press('Enter');
  await given;
  await button(page, 'Back').click();
  await act(page, ['calmly Relay. Shadow*']);
  await expect(task).toHaveValue('Answer the three oldest messages');
  // Back on the page, the text is still there but locked, as the task is on its way. Sending it
  // again would give it twice.
  await expect(task).not.toBeEditable();
  answer();
  // The field is emptied by the answer to a request that was made before the page was left.
  await expect(task).toHaveValue('');

  await button(page, 'Pause').click();
  const stopped = sent('/stage');
  await page.getByRole('dialog').getByRole('button', { name: 'Pause' }).click();
  await stopped;
  await button(page, 'Back').click();
  // Makes sure that the teammate's page is gone before the refusal comes, so the dialog has to
  // show up somewhere else.
  await expect(task).toHaveCount(0);
  answer();
  await expect(page.getByRole('dialog', { name: "Couldn't do that" })).toContainText('Ask its owner.');
});

test('who is no member any more is led out of whatever was open there', async ({ page, control }) => {
  await signIn(page);
  await page.goto('/work/teammates');
  await button(page, /^Relay. Shadow/).click();
  await expect(page.getByRole('textbox', { name: 'Task for Relay' })).toBeVisible();
  // The next two questions for invites fail, so the way out of the company can't depend on their
  // answer.
  await control.fault({ on: '/v1/invites/mine', kind: 'answer', status: 500, times: 2 });
  // A page of the same context shares its cookies, so this second tab is signed in already.
  const other = await page.context().newPage();
  await other.goto('/settings/account');
  await other.getByText('Leave organization').click();
  await other.getByRole('dialog').getByRole('button', { name: 'Leave' }).click();
  await says(other, 'Join with an invite link');

  await page.bringToFront();
  // Nothing was pressed in this tab. It has to notice by itself that the membership ended in the
  // other one.
  await expect(page).toHaveURL('/work');
  // Also while nobody knows of other invites.
  await expect(button(page, 'I have an invite link')).toBeVisible();
  // An address deeper inside must not let them back in either: it leads to the same start page.
  await page.goto('/work/approvals');
  await expect(page).toHaveURL('/work');
  await says(page, "You're not in an organization");
});
