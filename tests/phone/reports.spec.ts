import { expect, goToChats, signIn, signOut, test } from './app';
import type { Phone } from './device/phone';

/** Until the app has felt it: one that has only just started may be too busy. */
const shake = (phone: Phone) =>
  expect
    .poll(async () => {
      const isFelt = (await phone.text()).includes('Report a problem');
      if (!isFelt) await phone.shake();
      return isFelt;
    })
    .toBe(true);

test('whoever shakes the phone reports a problem, with a picture of the screen', async ({
  start,
  control,
}) => {
  const phone = start();
  await signIn(phone);
  // Nobody has asked for it.
  expect(await phone.shake()).toBe(false);
  await phone.press('Menu', 'button');
  await phone.press(/Robin Berg.*Settings/);
  await phone.press(/^Appearance/);
  await phone.press('Shake to report', 'switch');
  await phone.back();
  await goToChats(phone);

  await shake(phone);
  await phone.see('Screenshot attached');
  await phone.type('Describe the problem', 'The list jumps.');
  await phone.press('Send report', 'button');
  await phone.see('We got your report.');
  const [report] = await control.reports();
  expect(report).toMatchObject({
    note: 'The list jumps.',
    env: { platform: 'android', screen: '/(tabs)/sessions' },
  });
  expect(report?.screenshot).toBeDefined();
});

test('a picture is never taken of secrets, and a sign-out clears what was written', async ({ start }) => {
  const phone = start({ kept: { items: [['ostrel.shake.v1', 'true']], secrets: [] } });
  await phone.see('Sign in');
  await shake(phone);
  await phone.see('No screenshot.');
  await phone.back();
  await phone.miss('Report a problem');

  await signIn(phone);
  await phone.openLink('ruvo://payments/methods');
  await phone.see('Payment methods');
  await shake(phone);
  await phone.type('Describe the problem', 'My card is missing.');
  await phone.see('No screenshot.');
  // The first "back" puts the keyboard away.
  await expect.poll(phone.keyboard).toBe('up');
  await phone.back();
  await expect.poll(phone.keyboard).toBe('down');
  await phone.back();
  await phone.miss('Report a problem');
  // The sheet's window outlives its text by a moment, and would take the phone's own "back".
  await phone.press('Back', 'button');
  await signOut(phone);
  await shake(phone);
  await phone.see('[Describe the problem: ]');
});
