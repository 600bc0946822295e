import { QUIZ_ID } from '@ruvo/local-service/learning/material';
import { signIn, test } from './app';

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
