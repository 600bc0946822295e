/*
 * Pays, declines, cancels and refunds simulated payments in a build where a browser dialog takes
 * the place of the fingerprint. A payment comes from a message in a session (`order`) or straight
 * from the service (`propose`). `hold` then presses the button until the owner is asked, answers,
 * and returns the question, so that tests can compare what was agreed to with what was paid.
 * Waiting for a dialog, a page or a request has to begin before the press that causes it.
 */
import type { Page } from '@playwright/test';
import type { Control } from '@ruvo/local-service/control-client';
import type { Payment } from '@ruvo/protocol/payments/payment';
import { buildBeside, expect, send, signIn, test } from './app';
import { lookAt } from './look-at';
import { act } from './on-screen';

// In this build the page's own question stands in for the fingerprint.
test.use({ web: buildBeside('e2e') });

// Sets the pace before anything is loaded. Tests that need to catch a payment half done set a
// slower one themselves.
test.beforeEach(async ({ page, control }) => {
  await control.speed(20);
  await signIn(page);
});

/** Asks for tickets, and waits until they can be paid for. */
async function order(page: Page) {
  await page.goto('/session/new');
  await send(page, 'Buy tickets');
  await expect(page.getByText('They’re yours once you approve the payment.')).toBeVisible();
}

/**
 * The name is "Hold to pay …" or, above a limit, "Hold to raise limit and pay …". Two payable
 * cards on one screen would make this ambiguous, and the click or hover would fail.
 */
const payButton = (page: Page) => page.getByRole('button', { name: /^Hold to (pay|raise)/ });

/** Holds until the owner is asked for, and answers in their place. */
async function hold(page: Page, answer: 'accept' | 'dismiss' = 'accept'): Promise<string> {
  // The button has to be enabled and to have stood still before the finger goes down, or the hold
  // might not count.
  await expect(payButton(page)).toBeEnabled();
  await lookAt(payButton(page));
  const asked = page.waitForEvent('dialog');
  await payButton(page).hover();
  await page.mouse.down();
  const question = await asked;
  // An open dialog halts the page, so it is answered while the mouse is still down. Letting go
  // first would wait for a page that can't react.
  await question[answer]();
  await page.mouse.up();
  return question.message();
}

/** Adds one of the simulated cards, and lets this phone approve payments. */
async function addCard(page: Page, name: string) {
  await page.goto('/payments/methods');
  await chooseCard(page, name);
}

async function chooseCard(page: Page, name: string) {
  // Has to be in place before the card is added: the question whether this phone may approve
  // payments comes along the way. `once` leaves later dialogs to `hold`.
  page.once('dialog', (question) => question.accept());
  await page.getByRole('button', { name: 'Add card' }).last().click();
  await page.getByRole('button', { name }).click();
  await expect(page.getByText(/^Visa ••\d+ added\.$/)).toBeVisible();
  await expect(page.getByText('Fingerprint / Face ID approval is on')).toBeVisible();
}

/**
 * Goes through `act`, which looks at a button first if it answers a question. The name has to
 * match exactly unless it ends in "*".
 */
const press = (page: Page, name: string) => act(page, [name]);

test('tickets are paid for by a finger that stays, and then by its owner', async ({ page }) => {
  await order(page);
  const spoken = /^Ruvo needs your OK\. Pay CA\$76\.50 to Harbour Hall\./;
  // Exactly one live region may carry this, or a screen reader could say it twice.
  await expect(page.locator('[aria-live]', { hasText: spoken })).toHaveCount(1);
  await expect(page.getByRole('radio', { name: 'Ruvo saved card · Visa ••4242' })).toBeChecked();
  await hold(page, 'dismiss');
  await expect(page.getByText('Cancelled — nothing was paid.')).toBeVisible();

  // Saying no must not use up the payment: the same button takes a second hold, and the notice
  // about the first goes away.
  expect(await hold(page)).toContain('Pay CA$76.50 to Harbour Hall');
  await expect(page.getByText('Paid CA$76.50 at Harbour Hall')).toBeVisible();
  await expect(page.getByText('Cancelled — nothing was paid.')).toHaveCount(0);
  await expect(page.getByText('Paid with Visa ••4242')).toBeVisible();
});

test('what is above the limits takes one hold, which raises them', async ({ page }) => {
  await page.goto('/session/new');
  await send(page, 'Book a flight');
  await expect(page.getByText('The airline holds this price for 15 minutes.')).toBeVisible();
  // The price is in euros and the limit in Canadian dollars. A single question names both, so the
  // owner agrees to the raise and to the payment at once.
  expect(await hold(page)).toContain('Raise limit to CA$613.43 and pay €412.50 to Air Example');
  await expect(page.getByText('Paid €412.50 at Air Example')).toBeVisible();
});

test('an approval raises the limits that hold now, and only where they are in its way', async ({
  page,
  control,
}) => {
  // 30,000 cents are CA$300.00. Both payments are proposed before any limit is changed, so what
  // was worked out for them then is outdated later.
  await propose(control, 'Harbour Hall', 30_000);
  await propose(control, 'Tea House', 30_000);
  await page.goto('/payments/history');
  await press(page, 'Review. Tea House');
  await expect(payButton(page)).toContainText('Hold to raise limit and pay CA$300.00');
  await page.getByRole('link', { name: 'Change limits' }).click();
  await page.getByRole('textbox', { name: 'Per purchase' }).fill('400');
  await page.getByRole('textbox', { name: 'Per purchase' }).press('Enter');
  await press(page, 'Back');
  // The limit per purchase is CA$400 by now and the payment CA$300, so the question must no longer
  // speak of a raise.
  expect(await hold(page)).toContain('Pay CA$300.00 to Tea House');
  await expect(page.getByText('Paid CA$300.00 at Tea House')).toBeVisible();

  // The month has less left than it had when this one was proposed.
  await press(page, 'Review. Harbour Hall');
  // Of the CA$500 for the month at most 500 − 300 = 200 are left, too little for another 300. The
  // card doesn't show this yet and asks only for the payment; the service refuses, and nothing is
  // raised unasked.
  expect(await hold(page)).toContain('Pay CA$300.00 to Harbour Hall');
  await expect(page.getByText('over your monthly limit of CA$500.00')).toBeVisible();
  await expect(page.getByText(/^Your monthly limit becomes CA\$6/)).toBeVisible();
  // Two payments of CA$300 make at least CA$600, so the new limit begins with 6. The rest depends
  // on what else the month holds. This second hold names the raise.
  expect(await hold(page)).toMatch(/Raise limit to CA\$6.* and pay CA\$300.00 to Harbour Hall/);
  await expect(page.getByText('Paid CA$300.00 at Harbour Hall')).toBeVisible();
});

test('a price that rises under the finger ends the hold', async ({ page, control }) => {
  const payment = await propose(control);
  const approvals: string[] = [];
  page.on('request', (request) => request.url().endsWith('/approve') && approvals.push(request.url()));
  await page.goto('/payments/history');
  await press(page, 'Review. Harbour Hall');
  await expect(payButton(page)).toBeEnabled();
  await lookAt(payButton(page));

  await payButton(page).hover();
  await page.mouse.down();
  await expect(page.getByText('Keep holding…')).toBeVisible();
  // Changes the price from CA$76.50 to CA$90.00 while the mouse is down.
  await control.changePayment(payment.id, { amountMinor: 9000 });
  await expect(payButton(page)).toContainText('Hold to pay CA$90.00');
  // Stays down for another 1.3 seconds. The hold begun at the old price must not go on and approve
  // the new one.
  await page.waitForTimeout(1300);
  await page.mouse.up();
  await expect(payButton(page)).toContainText('Hold to pay CA$90.00');
  expect(approvals).toEqual([]);

  // A new hold works, and its question names the new price.
  expect(await hold(page)).toContain('Pay CA$90.00 to Harbour Hall');
  await expect(page.getByText('Paid CA$90.00 at Harbour Hall')).toBeVisible();
});

test('a bank that asks back can be put off, and answered later', async ({ page }) => {
  await addCard(page, '3-D Secure card');
  await order(page);
  await press(page, 'Visa ••3184');
  await hold(page);
  const bank = page.getByRole('dialog', { name: 'Your bank' });
  await expect(bank).toContainText('Confirm the payment of CA$76.50 to Harbour Hall.');
  // While the bank's dialog is open, what lies behind it may be hidden from roles. `includeHidden`
  // makes sure that no "Continue" waits there either.
  await expect(page.getByRole('button', { name: 'Continue', includeHidden: true })).toHaveCount(0);
  await bank.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByText('Bank confirmation cancelled.')).toBeVisible();

  await press(page, 'Continue');
  await bank.getByRole('button', { name: 'Complete authentication' }).click();
  await expect(page.getByText('Paid CA$76.50 at Harbour Hall')).toBeVisible();
  await expect(page.getByText('Bank confirmation cancelled.')).toHaveCount(0);
});

test('a bank that never leads back can be visited again', async ({ page, context }) => {
  await addCard(page, '3-D Secure card');
  // As the real processor has it: its bank's page is one on the web.
  await page.route('**/v1/config', async (route) => {
    // Keeps the real settings and swaps only the processor and the web address. The latter is this
    // page's own origin, so the visit to the bank stays on the test's server.
    const config = await (await route.fetch()).json();
    const payments = { processor: 'stripe', publishableKey: 'pk_test_1' };
    await route.fulfill({ json: { ...config, payments, webUrl: new URL(page.url()).origin } });
  });
  await page.route(/\/v1\/payments\/pay_/, async (route) => {
    const payment = await (await route.fetch()).json();
    // Where the payment asks for a next step, that step is replaced by one for the web. Without
    // one the value stays empty, so a finished payment doesn't ask again.
    await route.fulfill({ json: { ...payment, nextAction: payment.nextAction && { hashedValue: 'h' } } });
  });
  // Has to come before `order` loads the page, so that the page's timers run on this clock and can
  // be moved forward below.
  await page.clock.install();
  await order(page);
  await press(page, 'Visa ••3184');
  const visit = context.waitForEvent('page');
  await hold(page);
  await (await visit).waitForURL(/\/app\/payments#payment-pay_/);
  await expect(page.getByText('continue in the browser')).toBeVisible();
  const again = page.getByRole('button', { name: 'Continue in browser' });
  await expect(again).toHaveCount(0);
  // The button to go there again is missing at first and is there after 31 seconds, which the
  // clock skips instead of waiting.
  await page.clock.fastForward(31_000);
  const secondVisit = context.waitForEvent('page');
  await again.click();
  await secondVisit;
  // The second visit starts the wait anew, so the button is gone again.
  await expect(again).toHaveCount(0);
});

test('a payment that waits elsewhere is a press away, and declined everywhere at once', async ({
  page,
  control,
}) => {
  await propose(control);
  await page.goto('/session/new');
  const row = page.getByRole('button', { name: 'Harbour Hall payment is waiting for you. Review' });
  await row.click();
  await press(page, 'Decline. Harbour Hall');
  await expect(page.getByText('Waiting for you')).toHaveCount(0);
  await expect(page.getByText('Declined', { exact: true })).toHaveCount(2);
  await press(page, 'Back');
  await expect(page.getByRole('textbox', { name: 'Message' })).toBeVisible();
  await expect(row).toHaveCount(0);
});

test('a card that was added for a payment pays it, and in the inbox is seen what came of that', async ({
  page,
  control,
}) => {
  // At this slow pace the second payment is still unfinished when "Cancel payment" is pressed.
  await control.speed(0.1);
  await propose(control);
  await page.goto('/inbox');
  await page.getByRole('button', { name: 'Add card' }).click();
  await chooseCard(page, 'Declining card');
  await press(page, 'Back');
  await expect(page.getByRole('radio', { name: 'Ruvo saved card · Visa ••0002' })).toHaveCount(1);
  // No card is picked here. The one just added has to be chosen already, as the refusal by exactly
  // that card shows.
  await hold(page);
  await expect(page.getByText('Failed: Your card was declined.')).toBeVisible();
  // Comes in while the inbox is open. The failed payment must offer no hold any more, or `hold`
  // would find two buttons.
  await propose(control, 'Tea House');
  await hold(page);
  await press(page, 'Cancel payment');
  await expect(page.getByText('Canceled — not charged')).toBeVisible();
  // The first outcome has to stay beside the second. Only after a visit to another page are both
  // gone.
  await expect(page.getByText('Failed: Your card was declined.')).toBeVisible();
  await press(page, 'Menu');
  await page.getByRole('link', { name: /^Calendar/ }).click();
  await press(page, 'Menu');
  await page.getByRole('link', { name: /^Inbox/ }).click();
  await expect(page.getByText('Payments to approve')).toHaveCount(0);
});

test('what the merchant hasn’t completed can be cancelled, and what was paid is given back', async ({
  page,
  control,
}) => {
  await order(page);
  // Slows down only after the order, which would otherwise take long too. The payment is then
  // still open when it is cancelled.
  await control.speed(0.1);
  await hold(page);
  await press(page, 'Cancel payment');
  await expect(page.getByText('Canceled — not charged')).toBeVisible();

  await page.goto('/payments/history');
  await press(page, 'Refund. Green Grocer');
  const question = page.getByRole('dialog', { name: 'Refund Green Grocer?' });
  await expect(question).toContainText('CA$42.10 goes back to Visa ••4242.');
  await question.getByRole('button', { name: 'Refund' }).click();
  await expect(page.getByText('Refunded', { exact: true })).toHaveCount(2);
  await expect(page.getByRole('button', { name: 'Refund. Green Grocer' })).toHaveCount(0);
  await page.getByRole('radio', { name: 'Didn’t go through' }).click();
  // The filter takes out the refunded payment, which did go through, and keeps the cancelled one.
  await expect(page.getByText('Refunded', { exact: true })).toHaveCount(0);
  await expect(page.getByText('Canceled — not charged')).toBeVisible();
});

test('cards are added, preferred and removed', async ({ page }) => {
  await addCard(page, '3-D Secure card');
  await press(page, 'Make default. Visa ••3184');
  // The old card offers to become the default again, so it no longer is. That makes the removal
  // below one of the default card.
  await expect(page.getByRole('button', { name: 'Make default. Visa ••4242' })).toBeVisible();
  await page.getByRole('button', { name: 'Remove', exact: true }).last().click();
  const question = page.getByRole('dialog', { name: 'Remove Visa ••3184?' });
  await question.getByRole('button', { name: 'Remove' }).click();
  await expect(page.getByText('Visa ••3184', { exact: true })).toHaveCount(0);
  await expect(page.getByText('Visa ••4242', { exact: true })).toBeVisible();
  // With the default card removed, the one that is left has to take its place.
  await expect(page.getByText('Default', { exact: true })).toBeVisible();
});

/**
 * Proposes a payment without a session. The amount is in cents: 7650 is CA$76.50, the same as for
 * the tickets in `order`.
 */
const propose = (control: Control, name = 'Harbour Hall', amountMinor = 7650): Promise<Payment> =>
  control.proposePayment({
    merchant: { name },
    purpose: 'Two tickets',
    amountMinor,
    currency: 'CAD',
    routes: { networkToken: { networkBusinessProfile: 'profile_test_harbourhall' } },
  });
