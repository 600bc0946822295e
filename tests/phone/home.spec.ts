import { expect, send, signIn, test } from './app';
import { sleep } from './device/running-app';

test('who holds Ruvo is asked first, and then heard and answered aloud', async ({ start, control }) => {
  await control.speed(50);
  const phone = start();
  await signIn(phone);
  await phone.press('Ruvo', 'button', 700);
  await phone.press('While using the app', 'button');
  await phone.see('Microphone is on. Hold the mic and speak.');

  const held = phone.press('Ruvo', 'button', 5000);
  await phone.see('Listening…');
  // The microphone opens a moment later.
  await sleep(200);
  await phone.say('What is the time');
  await phone.say('in Lisbon');
  await phone.see('What is the time in Lisbon');
  await held;
  await phone.see('Speaking');
  expect((await control.messages()).map(({ text }) => text)).toEqual(['[voice] What is the time in Lisbon']);
  // It ends by itself.
  await phone.miss('Speaking');

  await phone.press('Ruvo', 'button', 100);
  await send(phone, 'Thank you');
  await phone.see('Got it: “Thank you”');
});
