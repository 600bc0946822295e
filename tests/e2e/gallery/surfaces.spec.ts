/*
 * Drives single pages of the component gallery and checks what shows on them: titles, Back, the
 * drawer, card separators, placeholders, toasts and the work kit. Each test opens its page by name
 * through the `gallery` fixture and shares nothing with the others. Where a still picture would
 * not do, code runs inside the browser to measure boxes, count animations or follow an element
 * from frame to frame.
 */
import type { Locator } from '@playwright/test';
import { expect, test } from './gallery';

test('a header takes over the title once the page’s own is out of sight', async ({ page, gallery }) => {
  await gallery.open('top-level');
  const titles = page.getByRole('heading', { name: 'Today' });
  await expect(titles).toHaveCount(1);
  // The wheel scrolls whatever lies under the mouse, so the pointer has to rest on the page before
  // it turns.
  await page.getByTestId('today').hover();
  await page.mouse.wheel(0, 200);
  await expect(titles).toHaveCount(2);
  await expect(titles.first()).toBeInViewport();
  await page.mouse.wheel(0, -200);
  await expect(titles).toHaveCount(1);
});

test('Back returns, and leads somewhere even when a link opened the screen', async ({ page, gallery }) => {
  await gallery.open('');
  const entry = page.getByRole('button', { name: 'A pushed screen' });
  await entry.click();
  await page.getByTestId('back').click();
  await expect(entry).toBeVisible();

  // Opened directly, this screen has not been reached through the entry, yet Back must still end
  // at the page that holds `today`.
  await gallery.open('pushed');
  await page.getByTestId('back').click();
  await expect(page.getByTestId('today')).toBeVisible();
});

test('the menu button opens the drawer and the pencil a new chat', async ({ page, gallery }) => {
  await gallery.open('headers');
  await page.getByRole('button', { name: 'Menu' }).first().click();
  await expect(page.getByTestId('drawer')).toHaveText('The drawer is open.');
  await page.getByRole('button', { name: 'Close the drawer' }).click();
  await expect(page.getByTestId('drawer')).toHaveText('The drawer is closed.');
  await page.getByRole('button', { name: 'New chat' }).click();
  await expect(page).toHaveURL(/\/session\/new$/);
});

for (const rtl of [undefined, 1] as const) {
  test(`separators stand between rows only, and begin under their text${rtl ? ', right to left too' : ''}`, async ({
    page,
    gallery,
  }) => {
    await gallery.open('cards', { rtl });
    /** How far each separator of a card begins from the card's edge. */
    const indents = (card: Locator) =>
      card.evaluate((element, fromRight) => {
        // Distances are taken from the side where reading begins. Negating `right` keeps them
        // positive: a card ending at 390 and a line ending at 329 give -329 - -390 = 61.
        const start = (part: Element) => {
          const { left, right } = part.getBoundingClientRect();
          return fromRight ? -right : left;
        };
        // Direct children no more than one pixel high are taken for separators, so a thicker line
        // would drop out of the list.
        return [...element.children]
          .filter((part) => part.getBoundingClientRect().height <= 1)
          .map((part) => Math.round(start(part) - start(element)));
      }, rtl === 1);
    expect(await indents(page.getByTestId('with-icons'))).toEqual([61, 61, 61]);
    expect(await indents(page.getByTestId('without-icons'))).toEqual([17, 17]);
    expect(await indents(page.getByTestId('mixed'))).toEqual([61]);
  });
}

test('placeholders breathe only on the screen in front', async ({ page, gallery }) => {
  const countEndless = () =>
    document.getAnimations().filter(({ playState, effect }) => {
      return playState === 'running' && effect?.getTiming().iterations === Number.POSITIVE_INFINITY;
    }).length;
  await gallery.open('waiting');
  await expect.poll(() => page.evaluate(countEndless)).toBeGreaterThan(0);
  await page.getByRole('button', { name: 'All pages' }).click();
  await expect.poll(() => page.evaluate(countEndless)).toBe(0);

  // The preference is set before the screen opens again, so no endless animation has a reason to
  // start.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await gallery.open('waiting');
  expect(await page.evaluate(countEndless)).toBe(0);
  await expect(page.getByTestId('loaded')).toBeInViewport();
});

test('a toast gives way to the next one, which stays for its own time', async ({ page, gallery }) => {
  await gallery.open('toasts');
  const toast = page.getByTestId('toast');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(toast).toContainText('Saved');
  await page.waitForTimeout(1500);
  await page.getByRole('button', { name: 'Fail' }).click();
  await expect(toast).toContainText('The file is too large to send.');
  // By the second check the new toast is 1.5 s old and the first press 3 s past, so a timer left
  // over from `Saved` that ended in between would have cleared it. After that it has two more
  // seconds to go.
  await page.waitForTimeout(1500);
  await expect(toast).toContainText('The file is too large to send.');
  await expect(toast).toBeEmpty({ timeout: 2000 });
});

test('a toast that is replaced fades where it stands', async ({ page, gallery }) => {
  await gallery.open('toasts');
  await page.getByRole('button', { name: 'Say a lot' }).click();
  // The entrance must be over, or its own movement would count as a second place. An endless
  // animation here would never finish and leave this waiting.
  await page.evaluate(() => Promise.all(document.getAnimations().map(({ finished }) => finished)));
  // Left without `await`, since the sampling has to be running before the next press. It notes the
  // rounded top in each frame until the text leaves the document, and a set with one entry means
  // it kept its height on the screen.
  const places = page
    .getByTestId('toast')
    .getByText('Added to your calendar')
    .evaluate(async (text) => {
      const tops = new Set<number>();
      while (text.isConnected) {
        tops.add(Math.round(text.getBoundingClientRect().top));
        await new Promise(requestAnimationFrame);
      }
      return [...tops];
    });
  await page.getByRole('button', { name: 'Fail' }).click();
  expect(await places).toHaveLength(1);
});

test('a toast is spoken once, lets touches through and shows above a sheet', async ({ page, gallery }) => {
  await gallery.open('toasts');
  await page.getByRole('button', { name: 'Open a sheet' }).click();
  // Screen readers speak only what appears in a region that was there before.
  const region = page.evaluate(
    () =>
      new Promise((resolve) => {
        new MutationObserver(([change]) => {
          const added = [...(change?.addedNodes ?? [])].find((node) => (node as Element).ariaLive);
          if (added) resolve(added.textContent);
        }).observe(document, { childList: true, subtree: true });
      }),
  );
  const attempt = page.getByRole('button', { name: 'Try it' });
  await attempt.click();
  expect(await region).toBe('');

  const toast = page.getByRole('dialog').getByTestId('toast');
  await expect(toast).toContainText('too large');
  // One live region with these words means one announcement, even while the sheet is open.
  await expect(page.locator('[aria-live]', { hasText: 'too large' })).toHaveCount(1);
  // `elementFromPoint` passes over what ignores the pointer, so the middle of the toast must yield
  // something outside it.
  const reached = await toast.evaluate((element) => {
    const { x, y, width, height } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  });
  expect(reached).toBe(false);
});

test('the work kit says why an action failed, and its headers offer no new chat', async ({
  page,
  gallery,
}) => {
  await gallery.open('work-kit');
  await expect(page.getByRole('heading', { name: 'Store change' })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Approvals' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Scroll down' }).click();
  await expect(page.getByRole('heading', { name: 'Approvals' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'New chat' })).toHaveCount(0);

  const error = page.getByText('Write a question first.');
  await expect(error).toHaveCount(0);
  await page.getByRole('button', { name: 'Ask', exact: true }).click();
  await expect(error).toBeVisible();
});
