import type { Page } from '@playwright/test';
import { expect, send, signIn, test } from './app';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

async function ask(page: Page, text: string) {
  await signIn(page);
  await page.goto('/session/new');
  await send(page, text);
}

test.beforeEach(({ control }) => control.speed(20));

test('a time is booked once, and what the assistant did is undone', async ({ page, control }) => {
  await ask(page, 'Coffee with Mo, please');
  const slot = button(page, /9:00 – 10:00/).first();
  await slot.dblclick();
  await expect(page.getByText('Added to your calendar')).toBeVisible();
  await control.fault({ on: '/undo', kind: 'answer', status: 400 });
  await button(page, 'Undo').click();
  await expect(page.getByTestId('toast').getByText('Something went wrong.')).toBeVisible();
  await button(page, 'Undo').click();
  await expect(page.getByText('Deleted')).toBeVisible();

  await page.reload();
  await expect(page.getByText('Deleted')).toBeVisible();
  await expect(button(page, 'Undo')).toHaveCount(0);
  await expect(button(page, /11:00/)).toBeDisabled();
  await page.goto('/calendar');
  await page.getByRole('radio', { name: 'List', exact: true }).click();
  await expect(button(page, /^Read Mo’s draft/)).toHaveCount(1);
  await expect(button(page, /^Coffee with Mo/)).toHaveCount(0);
});

test('a plan marks what stands in the calendar, and the rest can be accepted again', async ({
  page,
  control,
}) => {
  await ask(page, 'Plan my day');
  const refusal = { error: { code: 'conflict', message: 'That time is taken.' } };
  await expect(button(page, 'Accept all')).toBeVisible();
  await control.fault({ on: 'POST /v1/calendar/events', kind: 'answer', status: 409, body: refusal });
  await button(page, 'Accept all').click();
  await expect(page.getByTestId('toast').getByText('2 blocks added')).toBeVisible();
  await page.reload();
  await button(page, 'Accept all').click();
  await expect(page.getByTestId('toast').getByText('1 block added')).toBeVisible();
  await expect(page.getByText('Added to your calendar')).toBeVisible();

  const todo = page.getByRole('checkbox', { name: 'Answer the landlord' });
  await todo.click();
  await expect(todo).toBeChecked();
});
