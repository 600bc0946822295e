/*
 * Observes movement from inside the browser, by counting running animations and by recording a
 * sheet's position frame by frame. It covers endless animations behind another screen, a sheet
 * opening on a blocked page, and reduced motion.
 */
import { expect, test } from './gallery';

/**
 * Is passed to `page.evaluate` and runs in the page, so it can't use anything from this module.
 */
const countAnimations = () =>
  document.getAnimations().filter(({ playState }) => playState === 'running').length;

test('what moves without end stops while another screen is in front', async ({ page, gallery }) => {
  await gallery.open('motion');
  await expect.poll(() => page.evaluate(countAnimations)).toBeGreaterThan(0);
  await page.getByRole('button', { name: 'All pages' }).click();
  await expect(page.getByRole('button', { name: 'Motion' })).toBeVisible();
  await expect.poll(() => page.evaluate(countAnimations)).toBe(0);
  await page.goBack();
  await expect.poll(() => page.evaluate(countAnimations)).toBeGreaterThan(0);
});

test('a sheet never shoots above its place, not even when the browser was held up', async ({
  page,
  gallery,
}) => {
  await gallery.open('sheets');
  const opener = page.getByRole('button', { name: 'Plain' });
  await opener.evaluate((button) =>
    button.addEventListener('click', () => {
      // Blocks the page for 300 ms within the click, so the opening begins with a long gap between
      // frames.
      const end = performance.now() + 300;
      while (performance.now() < end);
    }),
  );
  // Not awaited yet: the recording has to be running when the click comes. It ends after 90 frames
  // in which the sheet exists.
  const seen = page.evaluate(
    () =>
      new Promise<number[]>((resolve) => {
        const tops: number[] = [];
        const look = () => {
          const sheet = document.querySelector('[data-testid=plain]');
          if (sheet) tops.push(sheet.getBoundingClientRect().top);
          if (tops.length < 90) requestAnimationFrame(look);
          else resolve(tops);
        };
        look();
      }),
  );
  await opener.click();
  const tops = await seen;
  // The last position counts as the resting place. If that is 400, no frame may show the sheet at
  // 376 or higher.
  expect(Math.min(...tops)).toBeGreaterThan((tops.at(-1) ?? 0) - 24);
});

test('reduced motion takes away the movement and leaves everything else', async ({ page, gallery }) => {
  await gallery.open('motion');
  const content = await page.getByRole('main').innerText();

  await page.emulateMedia({ reducedMotion: 'reduce' });
  await gallery.open('motion');
  expect(await page.getByRole('main').innerText()).toBe(content);
  expect(await page.evaluate(countAnimations)).toBe(0);
  await expect(page.getByText('cardIn')).toHaveCSS('opacity', '1');

  await gallery.open('sheets');
  await page.getByRole('button', { name: 'Plain' }).click();
  const sheet = page.getByTestId('plain');
  // Taken as soon as the sheet is there; 300 ms later it must be the same, so nothing slid.
  const top = (await sheet.boundingBox())?.y;
  await page.waitForTimeout(300);
  expect((await sheet.boundingBox())?.y).toBe(top);
  await page.keyboard.press('Escape');
  await expect(sheet).toHaveCount(0, { timeout: 150 });
});
