/*
 * Speaks to Ruvo by holding its button, and checks what is heard, sent, answered and kept. Each
 * test first settles the microphone question, since the first press is spent on it. `control` sets
 * how fast answers come and shows which messages reached the server.
 */
import { expect, send, signIn, test } from './app';
import type { Phone } from './device/phone';
import { sleep } from './device/running-app';

/** The first press asks whether Ruvo may listen. */
async function allowMicrophone(phone: Phone) {
  await phone.press('Ruvo', 'button', 700);
  await phone.press('While using the app', 'button');
  await phone.see('Microphone is on. Hold the mic and speak.');
}

test('who holds Ruvo is asked first, and then heard and answered aloud', async ({ start, control }) => {
  await control.speed(50);
  const phone = start();
  await signIn(phone);
  await allowMicrophone(phone);

  // The finger stays down while the callback runs, so both pieces of speech belong to one message.
  await phone.press('Ruvo', 'button', async () => {
    await phone.see('Listening…');
    // `say` gives whether the phone listened, so polling repeats the words until listening has
    // begun.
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

test('the end of an answer closes nothing that was opened meanwhile', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  await allowMicrophone(phone);
  // At this speed the answer is still under way when the attachment sheet opens; the higher speed
  // below then brings its end while the sheet stands there.
  await control.speed(0.05);
  await phone.press('Ruvo', 'button', () => expect.poll(() => phone.say('Tell me a story')).toBe(true));
  await phone.press('Attach', 'button');
  await phone.see('Pages and QR codes');
  await control.speed(50);
  await phone.see('Done');
  // A late close would come after “Done”, so the sheet is looked for again half a second later.
  await sleep(500);
  await phone.see('Pages and QR codes');
});

test('half a sentence goes on after a call, though the phone has ended the app meanwhile', async ({
  start,
  control,
}) => {
  let phone = start();
  await signIn(phone);
  await allowMicrophone(phone);
  await phone.press('Ruvo', 'button', async () => {
    await expect.poll(() => phone.say('Invite everybody but')).toBe(true);
    await phone.see('Invite everybody but');
    // The app leaves the front while the button is still held, as with a call.
    await phone.setInFront(false);
  });
  await phone.setInFront(true);
  await phone.see('Invite everybody but');

  phone = start({ kept: await phone.kill() });
  await phone.see('Invite everybody but');
  await allowMicrophone(phone);
  await phone.press('Ruvo', 'button', async () => {
    await expect.poll(() => phone.say('not Ben')).toBe(true);
    await phone.see('not Ben');
  });
  await phone.see('Invite everybody but not Ben');
  // Both halves stay a draft: nothing was sent, neither by the interruption nor by the restart.
  expect(await control.messages()).toEqual([]);
});
