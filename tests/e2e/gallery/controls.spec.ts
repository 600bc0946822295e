import type { Locator } from '@playwright/test';
import { expect, test } from './gallery';

/** Counts the frames from a finger's touch until the content of the target has begun to give way. */
const watchNextPress = (target: Locator) =>
  target.evaluate((element) => {
    const content = element.lastElementChild ?? element;
    const width = () => content.getBoundingClientRect().width;
    const full = width();
    const frames = new Promise<number>((resolve) => {
      const look = (frame: number) =>
        requestAnimationFrame(() => (width() < full || frame > 30 ? resolve(frame) : look(frame + 1)));
      element.addEventListener('mousedown', () => look(1), { once: true });
    });
    Object.assign(window, { framesUntilAnswered: frames });
  });

test('a press is answered at once and counts once', async ({ page, gallery }) => {
  await gallery.open('buttons');
  const target = page.getByTestId('press');
  await target.hover();
  await watchNextPress(target);
  await page.mouse.down();
  const frames = await page.evaluate(() => Reflect.get(window, 'framesUntilAnswered'));
  expect(frames).toBeLessThanOrEqual(3);
  await page.mouse.up();
  await expect(page.getByTestId('presses')).toHaveText('Pressed 1 times');
});

test('a thumb that lands beside a small control still hits it', async ({ page, gallery }) => {
  await gallery.open('buttons');
  const chip = page.getByRole('button', { name: 'Files' });
  await chip.scrollIntoViewIfNeeded();
  const box = await chip.boundingBox();
  if (!box) throw new Error('The chip is not to be seen.');
  await page.mouse.click(box.x + box.width / 2, box.y + box.height + 5);
  await expect(chip).toHaveAttribute('aria-pressed', 'true');
});

test('choices work by keyboard alone', async ({ page, gallery }) => {
  await gallery.open('choices');
  await page.getByRole('radio', { name: 'Week' }).first().focus();
  await page.keyboard.press('Space');
  await expect(page.getByRole('radio', { name: 'Week' }).first()).toBeChecked();

  const notifications = page.getByRole('switch', { name: 'Notifications' });
  await notifications.focus();
  await page.keyboard.press('Space');
  await expect(notifications).not.toBeChecked();
  await page.keyboard.press('Enter');
  await expect(notifications).toBeChecked();

  await page.getByRole('button', { name: 'Later Wake up' }).focus();
  await page.keyboard.press('Enter');
  await expect(page.getByText('9:00')).toBeVisible();
});

for (const rtl of [undefined, 1] as const) {
  test(`the chosen segment carries the thumb ${rtl ? 'from right to left' : 'from left to right'}`, async ({
    page,
    gallery,
  }) => {
    await gallery.open('choices', { rtl });
    const track = page.getByTestId('view');
    const month = track.getByRole('radio', { name: 'Month' });
    await month.click();
    const thumb = track.locator('> div').first();
    await expect
      .poll(async () => {
        const [under, over] = [await month.boundingBox(), await thumb.boundingBox()];
        return Math.abs((under?.x ?? 0) - (over?.x ?? 999));
      })
      .toBeLessThan(1);
  });
}

test('a field for several lines grows up to five, and shrinks again', async ({ page, gallery }) => {
  await gallery.open('fields');
  const notes = page.getByRole('textbox', { name: 'Notes' });
  const hidden = () => notes.evaluate((area) => area.scrollHeight - area.clientHeight);
  const height = async () => (await notes.boundingBox())?.height ?? 0;
  const empty = await height();
  const words = 'and the one who wrote it sees all of it ';
  await notes.fill(words.repeat(4));
  expect(await hidden()).toBe(0);
  await notes.fill(words.repeat(40));
  expect(await hidden()).toBeGreaterThan(100);
  expect(await height()).toBeGreaterThan(empty);
  await notes.fill('');
  expect(await height()).toBe(empty);
});

test('a select shows what was chosen in its menu', async ({ page, gallery }) => {
  await gallery.open('fields');
  await page.getByRole('button', { name: 'City. Choose' }).click();
  await page.getByRole('button', { name: 'Kyoto. Two places left' }).click();
  await expect(page.getByRole('button', { name: 'City. Kyoto' })).toBeVisible();
});

test('dialogs answer what was pressed, and "no" when turned away from', async ({ page, gallery }) => {
  await gallery.open('dialogs');
  const answer = page.getByTestId('answer');
  const ask = () => page.getByRole('button', { name: 'A question' }).click();
  await ask();
  await page.getByRole('button', { name: 'Delete' }).click();
  await expect(answer).toHaveText('Answer: delete');
  await ask();
  await page.keyboard.press('Escape');
  await expect(answer).toHaveText('Answer: keep');
  await page.getByRole('button', { name: 'Three choices' }).click();
  await page.getByRole('button', { name: 'Do tomorrow' }).click();
  await expect(answer).toHaveText('Answer: tomorrow');
});

test('a list is refreshed where pulling does nothing', async ({ page, gallery }) => {
  await gallery.open('refreshing');
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(page.getByText('News 1')).toBeVisible();

  await gallery.open('top-level');
  const title = await page.getByRole('heading', { name: 'Today' }).boundingBox();
  const button = await page.getByRole('button', { name: 'Refresh' }).boundingBox();
  expect(button?.y).toBeGreaterThanOrEqual(title?.y ?? Number.POSITIVE_INFINITY);
});
