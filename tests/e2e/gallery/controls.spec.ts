/*
 * Presses, drags and types on the gallery's controls and checks what a user would get from them:
 * quick answers, reachable targets, keyboard use, descriptions, and states that can be told apart.
 * Most checks read boxes, heights or computed colours in the browser and poll where a control may
 * still be moving. Two helpers do the measuring inside the page: one counts frames after a press,
 * the other finds the colour that is really seen behind a part.
 */
import { createRequire } from 'node:module';
import type { Locator } from '@playwright/test';
import { expect, test } from './gallery';

type Colours = typeof import('../../../apps/phone/src/design/color');
/**
 * What require returns has no type of its own, so the type is taken from the module by a type-only
 * import.
 */
const { contrast }: Colours = createRequire(import.meta.url)('../../../apps/phone/src/design/color.ts');

/** Counts the frames from a finger's touch until the content of the target has begun to give way. */
const watchNextPress = (target: Locator) =>
  target.evaluate((element) => {
    const content = element.lastElementChild ?? element;
    const width = () => content.getBoundingClientRect().width;
    // Taken before the press, as the measure for "has begun to give way". A bounding box includes
    // transforms, so content that is merely scaled down counts as narrower too.
    const full = width();
    const frames = new Promise<number>((resolve) => {
      // The first frame after the touch is number 1. Content that never shrinks resolves with 31,
      // so the test fails with a number instead of waiting for ever.
      const look = (frame: number) =>
        requestAnimationFrame(() => (width() < full || frame > 30 ? resolve(frame) : look(frame + 1)));
      element.addEventListener('mousedown', () => look(1), { once: true });
    });
    // The promise is left on the window and not returned: evaluate would wait for it, and the
    // press that settles it comes only afterwards.
    Object.assign(window, { framesUntilAnswered: frames });
  });

test('a press is answered at once and counts once', async ({ page, gallery }) => {
  await gallery.open('buttons');
  const target = page.getByTestId('press');
  await target.hover();
  await watchNextPress(target);
  await page.mouse.down();
  // This waits until the promise in the page is settled, so the mouse has to be down by now and
  // must not be let go before.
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
  // Lands 5 pixels below the visible box. A chip at y 100 with a height of 32 is clicked at 137,
  // which only a touch area larger than the box can catch.
  await page.mouse.click(box.x + box.width / 2, box.y + box.height + 5);
  await expect(chip).toHaveAttribute('aria-pressed', 'true');
});

test('choices work by keyboard alone', async ({ page, gallery }) => {
  await gallery.open('choices');
  const notifications = page.getByRole('switch', { name: 'Notifications' });
  await notifications.focus();
  await page.keyboard.press('Space');
  await expect(notifications).not.toBeChecked();
  // The switch starts out on. Space has turned it off and Enter must turn it on again, so each key
  // is seen to work.
  await page.keyboard.press('Enter');
  await expect(notifications).toBeChecked();

  await page.getByRole('button', { name: 'Later Wake up' }).focus();
  await page.keyboard.press('Enter');
  await expect(page.getByText('9:00')).toBeVisible();
});

test('both sides of a stepper stay in sight, however long its value is', async ({ page, gallery }) => {
  await page.setViewportSize({ width: 300, height: 640 });
  await gallery.open('calendar', { text: 1.4 });
  for (const name of ['Earlier day', 'Later day']) {
    // A button without a box gets zeros, which the next line turns into a failure.
    const { x = 0, width = 0 } = (await page.getByRole('button', { name }).boundingBox()) ?? {};
    // All three are compared at once, so a failure shows which side is out of sight. A button at
    // 240 with a width of 44 ends at 284 and passes.
    expect([x > 0, width > 0, x + width < 300]).toEqual([true, true, true]);
  }
});

test('a stepper goes on while a side is held down, and stops with the finger', async ({ page, gallery }) => {
  await gallery.open('choices');
  const later = page.getByRole('button', { name: 'Later Wake up' });
  // Parsing stops at the colon, so "7:00" gives 7. A missing text gives NaN, which no comparison
  // below accepts.
  const hour = async () => Number.parseInt((await page.getByText(/^\d+:00$/).textContent()) ?? '', 10);
  const before = await hour();
  await later.hover();
  await page.mouse.down();
  // One press must bring more than 12 steps: from 7 the hour has to reach at least 20.
  await expect.poll(hour).toBeGreaterThan(before + 12);
  await page.mouse.up();
  const reached = await hour();
  await later.click();
  // After the release a single click adds one hour to where the stepper stood, no more.
  await expect.poll(hour).toBe(reached + 1);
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
        // The defaults differ on purpose: if both boxes are missing the distance is 999 and not 0,
        // so absence can't pass for a match.
        return Math.abs((under?.x ?? 0) - (over?.x ?? 999));
      })
      .toBeLessThan(1);
  });
}

test('a field for several lines grows up to five, and shrinks again', async ({ page, gallery }) => {
  await gallery.open('fields');
  const notes = page.getByRole('textbox', { name: 'Notes' });
  // The height of the text that doesn't fit. It is 0 as long as the field has grown enough to show
  // everything.
  const hidden = () => notes.evaluate((area) => area.scrollHeight - area.clientHeight);
  const height = async () => (await notes.boundingBox())?.height ?? 0;
  const empty = await height();
  // These are 40 characters with the last space, so the field gets 160 of them first, which must
  // fit, and then 1600, which must not.
  const words = 'and the one who wrote it sees all of it ';
  await notes.fill(words.repeat(4));
  await expect.poll(hidden).toBe(0);
  await notes.fill(words.repeat(40));
  await expect.poll(hidden).toBeGreaterThan(100);
  await expect.poll(height).toBeGreaterThan(empty);
  await notes.fill('');
  // Exactly the height from before any text was filled in: nothing of the growth may remain.
  await expect.poll(height).toBe(empty);
});

test('a field has its help and its error with it', async ({ page, gallery }) => {
  await gallery.open('fields');
  const field = (name: string) => page.getByRole('textbox', { name });
  await expect(field('Name')).toHaveAccessibleDescription('Only you see this.');
  await expect(field('Name')).toHaveAttribute('aria-invalid', 'false');
  await expect(field('Email')).toHaveAccessibleDescription('This address is not complete.');
  await expect(field('Email')).toHaveAttribute('aria-invalid', 'true');
});

/** A colour of a part, or of the first thing under it that can't be seen through. */
const colourOf = (part: Locator, property: 'border-top-color' | 'background-color') =>
  part.evaluate((element, name) => {
    let owner: Element | null = element;
    // Only a start value that lets the loop run once. Computed colours begin with "rgba" when they
    // are translucent and with "rgb(" when they are opaque, so the loop climbs from parent to
    // parent until it meets an opaque one. Translucent layers on the way are skipped, not mixed
    // in.
    let colour = 'rgba';
    while (owner && colour.startsWith('rgba')) {
      colour = getComputedStyle(owner).getPropertyValue(name);
      owner = owner.parentElement;
    }
    // The first three numbers become pairs of hex digits: "rgb(0, 122, 255)" gives #007aff. The
    // padding keeps a small number such as 0 from shortening the result.
    const [red, green, blue] = (colour.match(/\d+/g) ?? []).map((n) =>
      Number(n).toString(16).padStart(2, '0'),
    );
    return `#${red}${green}${blue}`;
  }, property);

for (const media of [
  { colorScheme: 'light' },
  { colorScheme: 'dark' },
  { colorScheme: 'light', forcedColors: 'active' },
  { colorScheme: 'dark', forcedColors: 'active' },
] as const) {
  test(`every eye can tell what is chosen and what is off: ${Object.values(media).join(', ')}`, async ({
    page,
    gallery,
  }) => {
    await page.emulateMedia(media);
    await gallery.open('choices');
    const thumb = page.getByTestId('view').locator('> div').first();
    const edge = await colourOf(thumb, 'border-top-color');
    expect(contrast(edge, await colourOf(thumb, 'background-color'))).toBeGreaterThan(3);

    const off = page.getByRole('switch', { name: 'Off' });
    const track = off.locator('> div').nth(1);
    // The switch's own background stands for the ground: where it is see-through, colourOf goes on
    // to what lies behind it. The track must stand out from that ground as well as from the knob
    // on it.
    const [ground, body, knob] = await Promise.all(
      [off, track, track.locator('div')].map((part) => colourOf(part, 'background-color')),
    );
    expect(contrast(body ?? '', ground ?? '')).toBeGreaterThan(3);
    expect(contrast(body ?? '', knob ?? '')).toBeGreaterThan(3);
  });
}

test('a browser that shows no fills still tells which answer is chosen', async ({ page, gallery }) => {
  await page.emulateMedia({ forcedColors: 'active' });
  await gallery.open('quizzes');
  // The outline is what is compared, because forced colours may take the fills away. "3px" is read
  // as 3.
  const edge = (checked: boolean) =>
    page
      .getByRole('radio', { checked })
      .first()
      .locator('> div')
      .first()
      .evaluate((answer) => Number.parseFloat(getComputedStyle(answer).outlineWidth));
  expect(await edge(true)).toBeGreaterThan(await edge(false));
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
  const yes = page.getByRole('button', { name: 'Delete' });
  const ask = async () => {
    // The dialog before must be gone first, or its button would satisfy the wait below while it is
    // still leaving.
    await expect(yes).toHaveCount(0);
    await page.getByRole('button', { name: 'A question' }).click();
    await yes.waitFor();
  };
  await ask();
  await yes.click();
  await expect(answer).toHaveText('Answer: delete');
  await ask();
  await page.keyboard.press('Escape');
  // The answer read "delete" until now, so this text can only come from turning away.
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
  // A missing title counts as infinitely low, so that no button can pass without one.
  expect(button?.y).toBeGreaterThanOrEqual(title?.y ?? Number.POSITIVE_INFINITY);
});
