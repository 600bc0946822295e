/*
 * Covers approving a store's risky change with a finger, and connecting a store through a page
 * outside the app.
 */
import { expect, signIn, test } from './app';

test('a risky change takes its owner’s finger, for what was shown', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://shopify');
  await phone.see('Harbour House Shop');
  const asked = await control.storeApproval({ title: 'refund 12 orders', risk: 'high' });
  await phone.see('refund 12 orders');
  await phone.press('Review and approve', 'button');
  await phone.see('You are about to allow: refund 12 orders');
  await phone.press("Confirm it's you", 'button');
  await phone.see('Approve: refund 12 orders');
  // Spreading `asked` changes the same approval while its confirmation is open. The finger that
  // follows was meant for 12 orders and must not approve 1200, so the review starts again below.
  await control.storeApproval({ ...asked, title: 'refund 1200 orders' });
  await phone.see('refund 1200 orders');
  await phone.press('Touch the sensor', 'button');

  await phone.press('Review and approve', 'button');
  await phone.see('You are about to allow: refund 1200 orders');
  await phone.press("Confirm it's you", 'button');
  await phone.press('Touch the sensor', 'button');
  await phone.see('Approved');
});

test('a store’s own page stays good for who looks back at the app', async ({ start, request }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://shopify/connect');
  await phone.type('Shop domain', 'https://beach-goods.myshopify.com/admin');
  await phone.press('Connect with Shopify', 'button');
  await expect.poll(() => phone.pages).toHaveLength(1);
  await phone.setInFront(false);
  await phone.setInFront(true);
  await phone.see("The store isn't connected yet.");
  await phone.setInFront(false);
  // Installs while the app is in the back, as the owner would on the store's page. The redirect
  // isn't followed; the test opens the app's link itself.
  await request.post(phone.pages[0] ?? '', { form: { choice: 'Install' }, maxRedirects: 0 });
  await phone.setInFront(true);
  await phone.openLink('morvane://shopify');
  await phone.see('Ruvo can read and change this store.');
});
