/*
 * Saves a reminder for the place where the browser pretends to be, comes back seven hours later
 * with the greeting over the screen, and checks that the reminder shows once the greeting is
 * closed and goes when dismissed.
 */
import { expect, signIn, test } from './app';

test('a place reminds as soon as nothing lies over the screen', async ({ page, context }) => {
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 52.52, longitude: 13.4, accuracy: 20 });
  await signIn(page);
  await page.goto('/places');
  await page.getByRole('switch', { name: 'Remind me at places' }).click();
  await page.getByRole('textbox', { name: 'Remind me to' }).fill('Buy milk');
  await page.getByRole('textbox', { name: 'At', exact: true }).fill('the market');
  await page.getByRole('button', { name: 'Use my current location' }).click();
  await page.getByRole('button', { name: 'Save reminder' }).click();
  await expect(page.getByText('the market · within 250 m · once')).toBeVisible();

  // The greeting comes up at the next start.
  await page.addInitScript(() => localStorage.removeItem('ostrel.onboarding.v1'));
  // It is another visit.
  await page.clock.install({ time: Date.now() + 7 * 3_600_000 });
  // The init script and the clock take effect for this load, so both must be set before it.
  await page.goto('/');
  const greeting = page.getByRole('button', { name: 'Got it' });
  await expect(greeting).toBeVisible();
  // Twenty seconds of the page's timers run while the greeting still lies over the screen.
  await page.clock.runFor(20_000);
  await greeting.click();
  const reminder = page.getByRole('button', { name: 'You are near the market. Buy milk. Dismiss' });
  await expect(reminder).toBeVisible();
  await reminder.click();
  await expect(reminder).toHaveCount(0);
});
