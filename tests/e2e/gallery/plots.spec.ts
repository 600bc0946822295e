/*
 * Tests graphs and charts by what they draw and where they stand. `curveOf` reads the path data of
 * a curve, which changes when the view or a slider moves it, and `topOf` reads the position on
 * screen, which changes when the page scrolls. Comparing both before and after a gesture tells
 * whether the gesture reached the plot or the page. All tests start from the freshly opened page
 * of plots.
 */
import { readFile } from 'node:fs/promises';
import type { Locator, Page } from '@playwright/test';
import { swipe } from '../swipe';
import { expect, test } from './gallery';

test.beforeEach(({ gallery }) => gallery.open('plots'));

const graph = (page: Page) => page.getByRole('img', { name: 'Graph: A wave' });
const chart = (page: Page) => page.getByRole('img', { name: 'Sales and costs: bar chart with 12 values' });
const resetButton = (page: Page) => page.getByRole('button', { name: 'Reset view' });

/** What a graph shows: the path of its first curve. */
const curveOf = (plot: Locator) => plot.locator('path[stroke-width="2.5"]').first().getAttribute('d');

/**
 * Throws when there is no box, so a missing plot fails here and not later as a comparison with
 * nothing.
 */
async function topOf(place: Locator) {
  const box = await place.boundingBox();
  if (!box) throw new Error('It is not on the page.');
  return box.y;
}

test('a sideways finger moves the graph, an upright one the page', async ({ page }) => {
  const plot = graph(page);
  const [top, curve] = [await topOf(plot), await curveOf(plot)];
  await swipe(page, plot, { x: 90, y: 6 });
  await expect(resetButton(page)).toBeVisible();
  expect(await curveOf(plot)).not.toBe(curve);
  // The 6 pixels down that came with the sideways movement must not have scrolled the page.
  expect(await topOf(plot)).toBe(top);

  await resetButton(page).click();
  await expect(resetButton(page)).toHaveCount(0);
  expect(await curveOf(plot)).toBe(curve);

  // Mostly upwards, so this one belongs to the page: the plot rises by more than 60 pixels, while
  // its curve stays as it was and no reset is offered.
  await swipe(page, plot, { x: 6, y: -120 });
  await expect.poll(() => topOf(plot)).toBeLessThan(top - 60);
  expect(await curveOf(plot)).toBe(curve);
  await expect(resetButton(page)).toHaveCount(0);
});

test('the wheel always scrolls the page', async ({ page }) => {
  for (const plot of [graph(page), chart(page)]) {
    await plot.scrollIntoViewIfNeeded();
    await plot.hover();
    // Measured after scrolling into view and hovering, as both can move the page themselves.
    const top = await topOf(plot);
    await page.mouse.wheel(0, 150);
    await expect.poll(() => topOf(plot)).toBeLessThan(top - 100);
  }
});

test('a tap tells the coordinates, of the curve if one is near', async ({ page }) => {
  const plot = graph(page);
  const box = await plot.boundingBox();
  // The window runs from -6 to 6 and from -3 to 3, and the curve through its middle.
  await page.touchscreen.tap(box!.x + box!.width / 2, box!.y + box!.height / 2);
  // Zero may come with a minus sign or decimals, because the tap lands near the middle and not
  // exactly on it.
  await expect(page.getByText(/^\(−?0(\.0\d*)?, −?0(\.0\d*)?\)$/)).toBeVisible();
  // A quarter of the width is −6 + 12 / 4 = −3, and eleven twelfths of the height is 3 − 6 × 11 /
  // 12 = −2.5. No curve is near, so the tapped point itself is told.
  await page.touchscreen.tap(box!.x + box!.width / 4, box!.y + (box!.height * 11) / 12);
  await expect(page.getByText(/^\(−(3|2\.9\d*|3\.0\d*), −2\.\d+\)$/)).toBeVisible();
});

test('a slider moves by keys and by finger, and the curve with it', async ({ page }) => {
  const slider = page.getByRole('slider', { name: 'Slider a' });
  const curve = await curveOf(graph(page));
  await slider.focus();
  await page.keyboard.press('ArrowRight');
  await expect(slider).toHaveAttribute('aria-valuetext', '2.5');
  await page.keyboard.press('Home');
  await expect(slider).toHaveAttribute('aria-valuetext', '−3.0');
  expect(await curveOf(graph(page))).not.toBe(curve);
  await swipe(page, slider, { x: 60 }, { x: 0.25, y: 0.5 });
  const { width } = (await slider.boundingBox())!;
  // The slider runs from −3 to 3, and the finger starts at a quarter of its width. On a width of
  // 300, 60 pixels add 0.2, which gives −3 + 6 × 0.45 = −0.3; rounding to the nearest half makes
  // it −0.5.
  const reached = -3 + 6 * (0.25 + 60 / width);
  await expect(slider).toHaveAttribute('aria-valuenow', String(Math.round(reached * 2) / 2));
});

test('a finger on a chart reads its values, and a screen reader hears them', async ({ page }) => {
  const plot = chart(page);
  await swipe(page, plot, { x: 180 }, { x: 0.25, y: 0.5 });
  const heard = page.locator('[aria-live=polite]', { hasText: 'May, Sales: $2,100, Costs: $1,700' });
  // The values have to be in a polite live region as well, since a screen reader doesn't notice
  // text that merely appears elsewhere.
  await expect(heard).toHaveCount(1);
  await expect(page.getByText('$2,100', { exact: true })).toBeVisible();
});

test('the whole screen takes over what was set, and gives it back', async ({ page }) => {
  await swipe(page, page.getByRole('slider', { name: 'Slider b' }), { x: 40 });
  const value = await page.getByRole('slider', { name: 'Slider b' }).getAttribute('aria-valuenow');
  await page.getByRole('button', { name: 'Full screen' }).first().click();
  const whole = page.getByRole('dialog', { name: 'A wave' });
  await expect(whole.getByRole('slider', { name: 'Slider b' })).toHaveAttribute('aria-valuenow', value!);
  // Here a finger moves the graph whichever way it goes.
  await swipe(page, whole.getByRole('img', { name: 'Graph: A wave' }), { y: 80 });
  await expect(whole.getByRole('button', { name: 'Reset view' })).toBeVisible();
  await whole.getByRole('button', { name: 'Close graph' }).click();
  await expect(whole).toHaveCount(0);
  // The graph was moved in the dialog, not here. That the page now offers a reset shows that the
  // view came back with it.
  await expect(resetButton(page)).toBeVisible();
});

test('a table opens with a name and all values', async ({ page }) => {
  const button = page.getByRole('button', { name: 'Show data' }).first();
  await expect(button).toHaveAttribute('aria-expanded', 'false');
  await button.click();
  const table = page.getByRole('table', { name: 'Chart data' });
  await expect(table.getByRole('row', { name: 'Jan, $1,200, $900' })).toBeVisible();
  // Twelve values in two series make six rows, and the header is the seventh.
  await expect(table.getByRole('row')).toHaveCount(7);
});

test('a chart’s numbers are saved as a table that Excel can read', async ({ page }) => {
  // Listens before the click, so that a quick download isn't missed.
  const saving = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Share data' }).first().click();
  const table = await readFile(await (await saving).path(), 'utf8');
  // Exactly one byte order mark at the start: Excel takes it as the sign of UTF-8, and a second
  // one would end up in the first cell.
  expect(table).toMatch(/^\uFEFF[^\uFEFF]/);
});

test('a moving graph is drawn at most once for each picture on screen', async ({ page }) => {
  const { pictures, drawn } = await graph(page).evaluate(async (plot) => {
    let pictures = 0;
    const count = () => {
      pictures += 1;
      requestAnimationFrame(count);
    };
    requestAnimationFrame(count);
    const { x, y, width, height } = plot.getBoundingClientRect();
    // Follows the rules for pointer events: a move reports button −1 because no button changed,
    // and a release has no buttons left down.
    const point = (type: string, by: number) =>
      plot.dispatchEvent(
        new PointerEvent(type, {
          pointerId: 1,
          pointerType: 'mouse',
          isPrimary: true,
          bubbles: true,
          buttons: type === 'pointerup' ? 0 : 1,
          button: type === 'pointermove' ? -1 : 0,
          clientX: x + width / 2 + by,
          clientY: y + height / 2,
        }),
      );
    let drawn = 0;
    // Called once each time that the page has changed.
    const watch = new MutationObserver(() => {
      drawn += 1;
    });
    // Watches path data alone. Changes made together reach the observer in one call, so `drawn`
    // counts updates and not changed paths.
    watch.observe(plot, { subtree: true, attributeFilter: ['d'] });
    // A mouse reports far more often than a screen shows a picture.
    const { port1, port2 } = new MessageChannel();
    // A message is a new task, unlike a resolved promise, so the page gets to handle each move
    // before the next one comes.
    const soon = () =>
      new Promise((resolve) => {
        port1.onmessage = resolve;
        port2.postMessage(null);
      });
    point('pointerdown', 0);
    for (let move = 0; move < 100; move += 1) {
      // One frame for each five moves: the 100 moves are spread over at least 20 frames, and
      // drawing at each move would give far more updates than frames.
      if (move % 5 === 0) await new Promise(requestAnimationFrame);
      point('pointermove', 12 + move);
      await soon();
    }
    point('pointerup', 0);
    return { pictures, drawn };
  });
  // Without a lower limit, a graph that didn't move at all would pass.
  expect(drawn).toBeGreaterThan(5);
  expect(drawn).toBeLessThanOrEqual(pictures);
});
