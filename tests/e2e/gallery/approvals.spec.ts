/*
 * Answers the questions on the approvals page by finger, mouse and key, and counts the "Ask again"
 * that appear, one for each answer that took effect. The later tests fold a long command out and
 * in again, and look for texts that are cut off on a narrow screen. Each test opens its own page
 * through the gallery fixture, so no answer carries over.
 */
import { lookAt, pressBlindly } from '../look-at';
import { expect, test } from './gallery';

test('what has just moved under a finger allows nothing yet, and a no always counts', async ({
  page,
  gallery,
}) => {
  await gallery.open('approvals');
  const first = (name: string) => page.getByRole('button', { name }).first();
  const allow = first('Allow once');
  await lookAt(allow);
  await pressBlindly(allow);
  await expect(page.getByTestId('toast')).toContainText('Just moved. Press again.');
  // The toast alone would not prove a refusal. Only a count of 0 shows that no answer was taken.
  await expect(page.getByText('Ask again')).toHaveCount(0);
  // Who moves by keyboard or listens has it wherever it is.
  await allow.evaluate((button: HTMLElement) => button.click());
  await expect(page.getByText('Ask again')).toHaveCount(1);

  // The same kind of press that was refused for an allow counts at once for a no, and takes the
  // count from 1 to 2.
  await pressBlindly(first('Deny'));
  await expect(page.getByText('Ask again')).toHaveCount(2);
});

test('a mouse that was pulled away too soon keeps no key from answering', async ({ page, gallery }) => {
  await gallery.open('approvals');
  const allow = page.getByRole('button', { name: 'Allow once' }).first();
  await allow.scrollIntoViewIfNeeded();
  await allow.hover();
  // The wheel moves the page under a resting mouse, and the button is let go in the corner.
  // Nothing of that broken-off press may stand in the way of Enter.
  await page.mouse.wheel(0, 40);
  await page.mouse.down();
  await page.mouse.move(0, 0);
  await page.mouse.up();
  await lookAt(allow);
  await allow.press('Enter');
  await expect(page.getByText('Ask again')).toHaveCount(1);
});

test('a key that stays down answers one question, and nothing that comes after it', async ({
  page,
  gallery,
}) => {
  await gallery.open('approvals');
  const allow = page.getByRole('button', { name: 'Allow once' }).first();
  await lookAt(allow);
  await allow.focus();
  for (let repeat = 0; repeat < 20; repeat++) {
    // A further down without an up is sent as a repeat, so this is one press with 19 repeats,
    // about 600 ms long.
    await page.keyboard.down('Enter');
    await page.waitForTimeout(30);
  }
  await page.keyboard.up('Enter');
  // The focus has moved on to the answered question, so the later repeats arrive there and must
  // not reach another one.
  await expect(page.locator(':focus')).toContainText('Allowed once');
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
  ['company', 'US$12,480.50'],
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
          // On a screen 320 wide the text must end at 304 or before.
          return !isCut && shown.getBoundingClientRect().right <= innerWidth - 16;
        });
    await expect.poll(isWhole).toBe(true);
  });
}
