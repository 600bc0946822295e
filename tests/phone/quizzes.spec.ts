/*
 * Follows a quiz attempt through the back button and through a restart of the app. An attempt that
 * runs is left only after a question, one that is finished is left at once, and one that was cut
 * off is taken up again.
 */
import { QUIZ_ID } from '@ruvo/local-service/learning/material';
import { expect, signIn, test } from './app';

test('the back button asks before it leaves a running quiz', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink(`ruvo://learn/quiz/${QUIZ_ID}`);
  await phone.press('Start quiz', 'button');
  await phone.see('1 of 8');
  await phone.back();
  await phone.see('Leave this attempt?');
  await phone.press('Stay', 'button');
  await phone.press('Finish now', 'button');
  await phone.see('0 of 8 correct · 0/9 points');
  // What is over may be left.
  await phone.back();
  await phone.see('Recent chats');
});

test('a quiz goes on where the end of the app cut it off, until it is left', async ({ start }) => {
  let phone = start();
  await signIn(phone);
  const open = () => phone.openLink(`ruvo://learn/quiz/${QUIZ_ID}`);
  await open();
  await phone.press('Start quiz', 'button');
  await phone.see('1 of 8');
  // Killing the app before the attempt has reached the storage would leave nothing to go on with.
  await expect.poll(async () => JSON.stringify((await phone.kept()).items)).toContain('startedAt');
  phone = start({ kept: await phone.kill() });
  await phone.see('Recent chats');
  await open();
  await phone.see('1 of 8');
  await phone.back();
  await phone.press('Leave', 'button');
  await phone.see('Recent chats');
  // Leaving has dropped the attempt, so the same link now offers a fresh start instead of "1 of
  // 8".
  await open();
  await phone.see('Start quiz');
});
