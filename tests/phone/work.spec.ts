/*
 * Covers approving a payment with a finger, and losing access to an organization while one of its
 * pages is open.
 */
import { expect, signIn, test } from './app';

test('an invoice is approved with the finger of the phone’s owner', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  // Yen have no smaller unit, so 5000 minor units are JP¥5,000, not 50.
  const { id } = await control.raiseApproval({
    tool: 'request_payment',
    requesterKind: 'agent',
    requesterName: 'Ledger',
    amountMinor: 5000,
    currency: 'JPY',
    requiresPasskey: true,
    argsPreview: { vendor: 'Hall & Co' },
  });
  await phone.openLink(`https://ruvo.ai/app/work/approvals/${id}`);
  await phone.see('Hold to approve JP¥5,000');
  await phone.hold(/^Hold to approve JP¥5,000/);
  await phone.see('Confirm payment of JP¥5,000');
  await phone.press('Cancel', 'button');
  await phone.see('Cancelled — nothing was paid.');
  // Cancelling paid nothing and left the approval open, so it can be held again.
  await phone.hold(/^Hold to approve JP¥5,000/);
  await phone.press('Touch the sensor', 'button');
  await phone.see('Approved. Ledger will pay JP¥5,000 to Hall & Co.');

  // Wherever the link came from, the organization lies below.
  await phone.back();
  await phone.see('Ask the company');
  await expect.poll(async () => JSON.stringify(await phone.text())).toContain('Harbour House');
});

test('whoever has been removed meanwhile is led out of the organization', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://work/teammates');
  await phone.press(/^Relay/, 'button');
  await phone.see('Give a task');
  // The answer is repeated up to 99 times, so that a second request can't bring the organization
  // back.
  await control.fault({
    on: 'GET /v1/orgs/mine ',
    kind: 'answer',
    status: 200,
    body: { org: null },
    times: 99,
  });
  // Coming to the front makes the app ask for its organization again.
  await phone.setInFront(false);
  await phone.setInFront(true);
  await phone.see("You're not in an organization");
  await phone.miss('Give a task');
});
