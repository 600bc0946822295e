import { expect, test } from './gallery';

test('a question that has just moved under a finger takes no press', async ({ page, gallery }) => {
  await gallery.open('approvals');
  const allow = page.getByRole('button', { name: 'Allow once' }).first();
  await expect(allow).toBeEnabled();
  await allow.evaluate(async (button: HTMLElement) => {
    const scroller = button.closest('[tabindex="0"]:not([role])');
    scroller?.scrollBy(0, 40);
    await new Promise(requestAnimationFrame);
    button.click();
  });
  await page.waitForTimeout(100);
  await expect(page.getByText('Ask again')).toHaveCount(0);
  await expect(allow).toBeEnabled();
  await allow.click();
  await expect(page.getByText('Ask again')).toBeVisible();
});

test('a key that stays down answers one question, and nothing that comes after it', async ({
  page,
  gallery,
}) => {
  await gallery.open('approvals');
  const allow = page.getByRole('button', { name: 'Allow once' }).first();
  await expect(allow).toBeEnabled();
  await allow.focus();
  for (let repeat = 0; repeat < 20; repeat++) {
    await page.keyboard.down('Enter');
    await page.waitForTimeout(30);
  }
  await page.keyboard.up('Enter');
  // What has become of it takes the focus, or the next control, whichever is there first.
  const focused = () => page.evaluate(() => document.activeElement?.ariaLabel);
  await expect.poll(focused).toMatch(/Allowed once$|^Ask again$/);
  await expect(page.getByText('Ask again')).toHaveCount(1);
});

test('a long command shows how it begins, and the rest when asked', async ({ page, gallery }) => {
  await gallery.open('approvals');
  const command = page.getByText(/^cat > notes.md/);
  const shown = () => command.evaluate((text) => text.parentElement?.clientHeight ?? 0);
  const before = await shown();
  await page.getByRole('button', { name: 'Show more' }).last().click();
  expect(await shown()).toBeGreaterThan(4 * before);
  await page.getByRole('button', { name: 'Show less' }).click();
  expect(await shown()).toBe(before);
});

for (const [name, text] of [
  ['account-settings', 'Ask every time'],
  ['company', '$12,480.50'],
  ['approvals', 'Allowed automatically after 20 s'],
] as const) {
  test(`the smallest phone shows all of “${text}” in large text`, async ({ page, gallery }) => {
    await page.setViewportSize({ width: 320, height: 800 });
    await gallery.open(name, { text: 2 });
    const isWhole = () =>
      page
        .getByText(text, { exact: true })
        .first()
        .evaluate((shown) => {
          const isCut =
            shown.scrollHeight > shown.clientHeight + 1 || shown.scrollWidth > shown.clientWidth + 1;
          return !isCut && shown.getBoundingClientRect().right <= innerWidth - 16;
        });
    await expect.poll(isWhole).toBe(true);
  });
}
