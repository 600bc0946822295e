import { expect, send, signIn, test } from './app';

test('the steps of an answer lie under one line, and stay as somebody left them', async ({ page }) => {
  await signIn(page);
  await page.getByText('Summer opening hours').click();
  const steps = page.getByRole('button', { name: '13 steps, 1 failed' });
  const failed = page.getByRole('button', { name: 'Ran a command, failed' });
  await expect(steps).toHaveAttribute('aria-expanded', 'false');
  await expect(failed).toHaveCount(0);

  await steps.click();
  await failed.click();
  const reason = page.getByText('Cannot find module ‘markdown’');
  await expect(reason).toBeVisible();

  await page.goBack();
  await page.getByText('Summer opening hours').click();
  await expect(reason).toBeVisible();
  await failed.click();
  await expect(reason).toHaveCount(0);
  await steps.click();
  await expect(failed).toHaveCount(0);
});

test('while the assistant works only its newest step is in sight, and a stop marks it', async ({
  page,
  control,
}) => {
  await signIn(page);
  await page.goto('/session/new');
  await page.getByRole('textbox', { name: 'Message' }).fill('Please do a long task');
  await page.getByRole('button', { name: 'Send', exact: true }).click();

  await expect(page.getByText('0 of 4 done')).toBeVisible();
  const earlier = page.getByRole('button', { name: /^Show \d+ earlier steps$/ });
  await expect(earlier).toBeVisible();
  await control.speed(0.01);
  const first = page.getByRole('button', { name: 'Checked memory, done' });
  await expect(first).toHaveCount(0);
  await earlier.click();
  await expect(first).toBeVisible();
  await page.getByRole('button', { name: 'Show less' }).click();
  await expect(first).toHaveCount(0);

  await page.getByRole('button', { name: 'Stop' }).click();
  await expect(page.getByRole('button', { name: /^\d+ steps, stopped$/ })).toBeVisible();
});

test('results that the history cuts are whole for whoever looks at them', async ({
  page,
  browser,
  baseURL,
  control,
}) => {
  await control.speed(20);
  await signIn(page);
  await page.goto('/session/new');
  await send(page, 'Show me long results');
  await expect(page.getByText('One check fails')).toBeVisible();
  // This one has seen what happened.
  await page.reload();
  await expect(page.getByRole('button', { name: '3 steps, 1 failed' })).toBeVisible();

  const other = await browser.newPage({ baseURL });
  await signIn(other);
  await other.goto(page.url());
  await expect(other.getByRole('heading', { name: '1 h 05 min · 08:15–09:20' })).toBeVisible();
  await other.getByRole('button', { name: '3 steps', exact: true }).click();
  await control.fault({ on: '/tool-output', kind: 'answer', status: 500 });
  await other.getByRole('button', { name: 'Ran a command', exact: true }).click();
  await expect(other.getByText("Couldn't load the whole result.")).toBeVisible();
  await other.getByRole('button', { name: 'Try again' }).click();
  await expect(other.getByText('exit 1')).toBeVisible();
  await expect(other.getByRole('button', { name: 'Ran a command, failed' })).toBeVisible();
  // Who closes it before that has come finds it there the next time.
  await control.fault({ on: '/tool-output', kind: 'delay', ms: 1000 });
  const search = other.getByRole('button', { name: /^Searched the web/ });
  const found = other.waitForResponse(/tool-output/);
  await search.click();
  await search.click();
  await (await found).finished();
  await search.click();
  await expect(other.getByText('It waits for the train.')).toBeVisible();
  await other.close();
});

for (const before of ['in a new chat', 'after a long answer']) {
  test(`${before}, what somebody reads stays open and in its place as the answer goes on`, async ({
    page,
    control,
  }) => {
    await signIn(page);
    await page.goto('/session/new');
    if (before !== 'in a new chat') {
      await control.speed(50);
      await send(page, 'Write a long answer');
      await expect(page.getByRole('button', { name: 'Copy answer' })).toBeVisible();
    }
    // On a busy machine it would be over before anybody has opened anything.
    await control.speed(0.3);
    await send(page, 'Show me long results');
    await page.getByRole('button', { name: 'Show 1 earlier steps' }).click();
    const command = page.getByRole('button', { name: 'Ran a command, failed' });
    await command.click();
    await expect(page.getByText('exit 1')).toBeVisible();
    const top = async () => Math.round((await command.boundingBox())?.y ?? 0);
    const place = await top();
    await expect(page.getByRole('button', { name: 'Hide thinking' })).toBeVisible();
    if (before !== 'in a new chat') expect(await top()).toBe(place);
    await control.speed(1);
    await expect(page.getByText('One check fails')).toBeAttached();
    await expect(page.getByText('exit 1')).toBeVisible();
    if (before !== 'in a new chat') expect(await top()).toBe(place);
  });
}

test('hundreds of steps open at once, and come into sight without a jump', async ({ page, control }) => {
  await signIn(page);
  const { sessionId } = await control.longChat(2, 700);
  await page.goto(`/session/${sessionId}`);
  await page.getByRole('button', { name: '700 steps' }).click();
  await expect(page.getByRole('button', { name: 'Read 1.md, done' })).toBeInViewport();
  const rows = page.getByRole('button', { name: /^Read \d+/ });
  expect(await rows.count()).toBeLessThan(100);

  await page.mouse.move(200, 300);
  for (const by of [300, 300, 300, 300, -300, -300]) {
    const mark = await rows.filter({ visible: true }).nth(12).elementHandle();
    const before = (await mark?.boundingBox())?.y ?? 0;
    await page.mouse.wheel(0, by);
    await expect.poll(async () => Math.round(before - ((await mark?.boundingBox())?.y ?? 0))).toBe(by);
  }
  await page.mouse.wheel(0, 4000);
  await expect(page.getByRole('button', { name: 'Read 120.md, done' })).toBeInViewport();
});
