/*
 * Checks two moments when a moving keyboard could spoil a touch: a tap on an answer while it is
 * up, and a field touched again after a drag on its sheet. The pauses let movements finish before
 * the next touch.
 */
import { signIn, test } from './app';
import { sleep } from './device/running-app';

test('one tap answers a question while the keyboard is up', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await phone.press(/^Free some space/);
  await phone.see('Allow once');
  await phone.type('Message', 'Well');
  // The keyboard moves the buttons, and those take a tap only once they stand still.
  await sleep(1500);
  await phone.press(/^Allow once/, 'button');
  await phone.see('Done: both folders are gone');
});

test('a sheet stays when its field is touched again after the keyboard went', async ({ start }) => {
  const phone = start();
  await phone.press(/^Server:/);
  await phone.press(/^Self-hosted server/);
  await phone.type('Server address', 'home');
  await sleep(500);
  await phone.drag('Choose a server', [0, 250], 1500);
  await sleep(250);
  await phone.type('Server address', 'home.example');
  // The sheet would still be visible just before a wrong close, so this waits before looking.
  await sleep(1000);
  await phone.see('Choose a server');
});
