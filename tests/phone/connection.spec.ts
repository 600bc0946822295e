/*
 * Breaks off the answer to the request that makes a chat, and expects its first message to be
 * answered nevertheless.
 */
import { openNewChat, send, signIn, test } from './app';

test('a chat is made although the answer to that broke off', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  await openNewChat(phone);
  await control.speed(20);
  await control.fault({ kind: 'cut', on: 'POST /u/api/sessions', after: 0, how: 'torn' });
  await send(phone, 'Hello');
  await phone.see('Got it: “Hello”');
});
