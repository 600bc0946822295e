/*
 * Types an answer to a helper without sending it, ends the app and sends the answer from a second
 * start. The text isn't typed again, so it can come only from what the phone kept.
 */
import { expect, openNewChat, send, signIn, test } from './app';

test('what somebody answers a helper outlives the app', async ({ start, control }) => {
  await control.speed(20);
  const phone = start();
  await signIn(phone);
  await openNewChat(phone);
  await send(phone, 'Help me plan the party');
  await phone.see('Picking “Smart team”');
  await phone.press('Smart team (cheaper)', 'button');
  await phone.see('You chose Smart team.');
  await phone.type('Answer', 'In a garden');
  // Nobody is as quick to end an app as a test.
  await expect.poll(async () => JSON.stringify((await phone.kept()).items)).toContain('In a garden');

  // What `kill` gives becomes the storage of the new start, which is why the draft had to be
  // awaited there first.
  const again = start({ kept: await phone.kill() });
  await again.press('Help me plan the party');
  await expect.poll(async () => JSON.stringify(await again.text())).toContain('Waiting for your answer');
  await again.press('Send', 'button');
  await again.see('You answered: In a garden');
});
