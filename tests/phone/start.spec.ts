/*
 * Walks through a whole visit from signing in to signing out, then through a change of the phone's
 * language. The app notices the new language when it comes to the front, and restarts only if no
 * answer is still being written.
 */
import { expect, goToChats, openNewChat, send, signIn, signOut, test } from './app';

test('somebody signs in, chats and signs out', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  await goToChats(phone);

  await phone.press(/^A weekend in Lisbon/);
  await phone.see('The last train leaves at 1:00.');
  await send(phone, 'Please write a long answer');
  await phone.see('Here is a plan');
  await control.speed(100);
  await phone.see('three weeks later');

  await phone.back();
  await phone.see('A name for the boat');
  await signOut(phone);
});

test('the app starts anew when the phone speaks another language, once nothing would be lost', async ({
  start,
  control,
}) => {
  const phone = start();
  await signIn(phone);
  const comeBack = async () => {
    await phone.setInFront(false);
    await phone.setInFront(true);
  };
  await comeBack();
  await phone.setLanguage('de-DE');
  await openNewChat(phone);
  await send(phone, 'Please write a long answer');
  await phone.see('Here is a plan');
  // The answer is still coming in, so a restart now would cut it off.
  await comeBack();
  expect(phone.restarts).toEqual([]);
  await control.speed(100);
  await phone.see('three weeks later');
  await comeBack();
  expect(phone.restarts).toEqual(['another language']);
});
