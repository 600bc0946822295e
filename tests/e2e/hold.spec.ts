/*
 * Checks that something irreversible needs a long press and then the owner's consent in a browser
 * dialog. Each test starts with the same request in a new chat; `press` puts the mouse down and
 * `hold` carries it through the question to the release.
 */
import type { Page } from '@playwright/test';
import { buildBeside, expect, send, signIn, test } from './app';
import { TICKETS } from './bad-days/changes';
import { lookAt } from './look-at';

// In this build the page's own question stands in for the fingerprint.
test.use({ web: buildBeside('e2e') });

test.beforeEach(async ({ page, control }) => {
  await control.speed(20);
  await signIn(page);
  await page.goto('/session/new');
  await send(page, 'Delete the old photos');
});

const button = (page: Page) => page.getByRole('button', { name: 'Hold to allow' });
const gone = (page: Page) => page.getByText('The old photos are gone.');

/**
 * Leaves the mouse down: whoever calls this has to lift it.
 */
async function press(page: Page) {
  await expect(button(page)).toBeEnabled();
  await lookAt(button(page));
  await button(page).hover();
  await page.mouse.down();
}

/** Holds until the owner is asked for, and answers in their place. */
async function hold(page: Page, answer: 'accept' | 'dismiss'): Promise<string> {
  // Listening begins before the press, or the dialog could be missed. It must be answered before
  // the mouse is lifted, as an open dialog blocks the page.
  const asked = page.waitForEvent('dialog');
  await press(page);
  const question = await asked;
  await question[answer]();
  await page.mouse.up();
  return question.message();
}

test('what can’t be taken back is allowed by a finger that stays, and then by its owner', async ({
  page,
}) => {
  // Lifts early by the page's own clock: this one may be late.
  await page.evaluate(() => {
    const lift = () => document.dispatchEvent(new MouseEvent('mouseup', { bubbles: true }));
    addEventListener('mousedown', () => setTimeout(lift, 800), { once: true });
  });
  await press(page);
  await page.waitForTimeout(1500);
  await page.mouse.up();
  await expect(button(page)).toContainText('Hold to allow');
  // A question that came up and was dismissed would leave this line behind, as the next step
  // shows, so its absence means the press was too short.
  await expect(page.getByText('Cancelled.')).toHaveCount(0);

  expect(await hold(page, 'dismiss')).toContain('Delete ~/Pictures/before-2015');
  await expect(page.getByText('Cancelled.')).toBeVisible();
  await hold(page, 'accept');
  await expect(gone(page)).toBeVisible();
});

test('who goes on holding what has only just come is told so', async ({ page, control }) => {
  await control.proposePayment(TICKETS);
  await page.goto('/payments/history');
  const review = page.getByRole('button', { name: /^Review/ });
  await lookAt(review);
  // Runs wholly in the page: it presses in the first frame in which the button is found, sooner
  // than commands sent from the test could be sure to.
  await review.evaluate(async (first: HTMLElement) => {
    const press = (part: Element) => part.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
    const find = () => document.querySelector('[role=button][aria-label^="Hold to pay"]');
    first.click();
    while (!find()) await new Promise(requestAnimationFrame);
    press(find()!);
  });
  await expect(page.getByTestId('toast')).toContainText('Just moved. Press again.');
});

test('an answer that the service failed to take leaves a new hold, and is never sent again by itself', async ({
  page,
  control,
}) => {
  const body = { error: { code: 'internal', message: 'Something broke.' } };
  await control.fault({ kind: 'answer', on: 'POST /u/v1/runs', status: 500, body });
  await hold(page, 'accept');
  await expect(button(page)).toContainText('Hold to allow');
  // Time for a repeated request to arrive, were one sent; the photos must still be there.
  await page.waitForTimeout(500);
  await expect(gone(page)).toHaveCount(0);
  await hold(page, 'accept');
  await expect(gone(page)).toBeVisible();
});
