/*
 * Follows one payment from its proposal to the receipt: a hold only opens the confirmation, which
 * can be cancelled and reached again, and the sensor completes it.
 */
import { expect, signIn, test } from './app';

test('a payment takes a hold, and then its owner’s finger', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  // The 7650 minor units are the CA$76.50 on the buttons.
  await control.proposePayment({
    merchant: { name: 'Harbour Hall' },
    purpose: 'Two tickets',
    amountMinor: 7650,
    currency: 'CAD',
    routes: { networkToken: { networkBusinessProfile: 'profile_test_harbourhall' } },
  });
  await phone.openLink('ruvo://payments/history');
  await phone.press('Review. Harbour Hall', 'button');
  // Too short for a hold, so no confirmation may appear.
  await phone.press(/^Hold to pay CA\$76\.50/, 'button', 400);
  expect(JSON.stringify(await phone.text())).not.toContain('Pay CA$76.50 to');
  await phone.hold(/^Hold to pay CA\$76\.50/);
  await phone.see('Pay CA$76.50 to Harbour Hall');
  await phone.press('Cancel', 'button');
  await phone.see('Cancelled — nothing was paid.');

  await phone.hold(/^Hold to pay CA\$76\.50/);
  await phone.press('Touch the sensor', 'button');
  await phone.see('Paid CA$76.50 at Harbour Hall');
});
