/*
 * Covers what the assistant's answers let the owner do inside a chat: share a location and undo
 * changes to files.
 */
import { openNewChat, send, signIn, test } from './app';

test('the assistant learns roughly where a phone is, once its owner allows that', async ({
  start,
  control,
}) => {
  await control.speed(20);
  const phone = start();
  await signIn(phone);
  await openNewChat(phone);
  await send(phone, 'Will it rain?');
  await phone.press('Use my location', 'button');
  await phone.press('Don’t allow', 'button');
  await phone.see('Location is off for Ruvo. Type your city instead.');
  // A refusal leaves the button in place, so the owner can still change their mind.
  await phone.press('Use my location', 'button');
  await phone.press('While using the app', 'button');
  // The coordinates are written with three decimals: 43.65 becomes 43.650.
  await phone.see('My location for the weather: 43.650, -79.380 (shared from this device)');
  await phone.see('Lisbon, Portugal');

  const again = start({ kept: await phone.kill() });
  await again.press('Will it rain?');
  // The restarted app must remember that the question was answered, and not offer the button
  // again.
  await again.see('Location shared');
});

test('changes of files are read and undone', async ({ start, control }) => {
  await control.speed(20);
  const phone = start();
  await signIn(phone);
  await openNewChat(phone);
  await send(phone, 'Please tidy up');
  await phone.press(/^4 files changed/, 'button');
  await phone.press(/^Modified: notes\/trip\/packing.md/, 'button');
  await phone.see('+- Sun hat');
  await phone.press('Undo', 'button');
  await phone.see('Undone');
});
