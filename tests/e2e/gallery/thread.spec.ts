/*
 * Checks that a long chat keeps its place when the keyboard rises, when an answer grows and when a
 * part of it is opened. The tests start a watch on an element, cause the change, and then ask for
 * the places it was seen at; one place means it stood still.
 */
import type { Page } from '@playwright/test';
import { lookAt } from '../look-at';
import { watchPlaces } from '../painted-places';
import { expect, test } from './gallery';

/**
 * Climbs from a known text to the nearest box with `overflow-y: auto` and gives the pixels left
 * below: 2000 high, 600 shown and 1400 scrolled make 0. Without such a box it gives null, which no
 * check for 0 accepts.
 */
const distanceFromEnd = (page: Page) =>
  page.getByText('Two folders are safe').evaluate((text) => {
    let list = text.parentElement;
    while (list && getComputedStyle(list).overflowY !== 'auto') list = list.parentElement;
    return list && Math.round(list.scrollHeight - list.clientHeight - list.scrollTop);
  });

async function scrollBack(page: Page, by: number) {
  await page.mouse.move(200, 200);
  await page.mouse.wheel(0, -by);
  // The button appearing shows that the chat has taken in the scroll.
  await expect(page.getByRole('button', { name: 'Jump to latest' })).toBeVisible();
}

test('when the keyboard comes, a reader at the end stays at the end, and one higher up where they are', async ({
  page,
  gallery,
}) => {
  await gallery.open('long-run', { keyboard: 320 });
  const field = page.getByRole('textbox', { name: 'Message' });
  await field.click();
  await expect(page.getByTestId('keyboard')).toHaveCSS('height', '320px');
  await expect(page.getByRole('button', { name: 'Deny' }).last()).toBeInViewport();
  expect(await distanceFromEnd(page)).toBe(0);

  await field.blur();
  await expect(page.getByTestId('keyboard')).toHaveCSS('height', '0px');
  await scrollBack(page, 400);
  const places = await watchPlaces(page.getByText('I’ll look at'));
  await field.click();
  await expect(page.getByTestId('keyboard')).toHaveCSS('height', '320px');
  expect(await places()).toHaveLength(1);
});

for (const [what, by] of [
  ['stands at the top', 60],
  ['was touched last', 200],
] as const) {
  test(`what ${what} isn’t moved by what comes above it in the same answer`, async ({ page, gallery }) => {
    await page.setViewportSize({ width: 390, height: 560 });
    await gallery.open('long-run');
    await scrollBack(page, by);
    const question = page.getByText('rm -rf build', { exact: true });
    // The click is what makes the question the thing touched last; in the other case it is only
    // scrolled into place.
    if (what === 'was touched last') await question.click();
    const places = await watchPlaces(question);
    await page.getByRole('button', { name: 'Go on' }).click();
    await expect(page.getByRole('button', { name: /thinking$/ })).toBeAttached();
    await page.waitForTimeout(500);
    expect(await places()).toHaveLength(1);
  });
}

test('what is opened at the end of a chat opens downwards', async ({ page, gallery }) => {
  await gallery.open('long-run');
  await page.getByRole('button', { name: 'Go on' }).click();
  const thoughts = page.getByRole('button', { name: 'Show thinking' });
  await lookAt(thoughts);
  // The looser pattern still finds the button should its label change on opening.
  const places = await watchPlaces(page.getByRole('button', { name: /thinking/ }));
  await thoughts.click();
  await expect(page.getByText('The caches, too.')).toBeVisible();
  expect(await places()).toHaveLength(1);
});
