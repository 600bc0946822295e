import { expect, send, signIn, test } from './app';

test('who holds Ruvo is asked first, and then heard and answered aloud', async ({ start, control }) => {
  await control.speed(50);
  const phone = start();
  await signIn(phone);
  await phone.press('Ruvo', 'button', 700);
  await phone.press('While using the app', 'button');
  await phone.see('Microphone is on. Hold the mic and speak.');

  await phone.press('Ruvo', 'button', async () => {
    await phone.see('Listening…');
    await expect.poll(() => phone.say('What is the time')).toBe(true);
    await phone.say('in Lisbon');
    await phone.see('What is the time in Lisbon');
  });
  await phone.see('Speaking');
  expect((await control.messages()).map(({ text }) => text)).toEqual(['[voice] What is the time in Lisbon']);
  // It ends by itself.
  await phone.miss('Speaking');

  await phone.press('Ruvo', 'button', 100);
  await send(phone, 'Thank you');
  await phone.see('Got it: “Thank you”');
});
