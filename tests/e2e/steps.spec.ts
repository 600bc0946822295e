import { expect, signIn, test } from './app';

test('the steps of an answer lie under one line, and stay as somebody left them', async ({ page }) => {
  await signIn(page);
  await page.getByText('Summer opening hours').click();
  const steps = page.getByRole('button', { name: '13 steps, 1 failed' });
  const failed = page.getByRole('button', { name: 'Ran a command, failed' });
  await expect(steps).toHaveAttribute('aria-expanded', 'false');
  await expect(failed).toHaveCount(0);

  await steps.click();
  await failed.click();
  const reason = page.getByText('Cannot find module ‘markdown’');
  await expect(reason).toBeVisible();

  await page.goBack();
  await page.getByText('Summer opening hours').click();
  await expect(reason).toBeVisible();
  await failed.click();
  await expect(reason).toHaveCount(0);
  await steps.click();
  await expect(failed).toHaveCount(0);
});

test('while the assistant works only its newest step is in sight, and a stop marks it', async ({
  page,
  control,
}) => {
  await signIn(page);
  await page.goto('/session/new');
  await page.getByRole('textbox', { name: 'Message' }).fill('Please do a long task');
  await page.getByRole('button', { name: 'Send', exact: true }).click();

  await expect(page.getByText('0 of 4 done')).toBeVisible();
  const earlier = page.getByRole('button', { name: /^Show \d+ earlier steps$/ });
  await expect(earlier).toBeVisible();
  await control.speed(0.01);
  const first = page.getByRole('button', { name: 'Checked memory, done' });
  await expect(first).toHaveCount(0);
  await earlier.click();
  await expect(first).toBeVisible();
  await page.getByRole('button', { name: 'Show less' }).click();
  await expect(first).toHaveCount(0);

  await page.getByRole('button', { name: 'Stop' }).click();
  await expect(page.getByRole('button', { name: /^\d+ steps, stopped$/ })).toBeVisible();
});
