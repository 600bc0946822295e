/*
 * Checks that an ordinary browser can decline a payment but not approve one. Requests to approve
 * are collected from the start, so one sent at any moment would fail the test.
 */
import { expect, send, signIn, test } from './app';

test('nobody can pay in a browser, and the card says where to', async ({ page, control }) => {
  const approvals: string[] = [];
  page.on('request', (request) => request.url().endsWith('/approve') && approvals.push(request.url()));
  await control.speed(20);
  await signIn(page);
  await page.goto('/session/new');
  await send(page, 'Buy tickets');
  await expect(page.getByText("Do this in the Ruvo app: a browser can't check that it's you.")).toBeVisible();
  const pay = page.getByRole('button', { name: 'Hold to pay' });
  await expect(pay).toBeDisabled();
  const decline = page.getByRole('button', { name: 'Decline. Harbour Hall' });
  await expect(decline).toBeEnabled();
  // With `force` the mouse goes there without the usual checks, and then holds the disabled button
  // for 1.3 seconds.
  await pay.hover({ force: true });
  await page.mouse.down();
  await page.waitForTimeout(1300);
  await page.mouse.up();
  expect(approvals).toEqual([]);

  await decline.click();
  await expect(page.getByText('Declined', { exact: true })).toBeVisible();
});
