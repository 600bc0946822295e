/*
 * Walks one conversation through dictation, first by holding the mic button and then from a
 * recorded voice memo. The steps build on each other: the question about the microphone is
 * dismissed, then answered, and only then are spoken words taken down. They are added to what the
 * field already holds, and the reply that quotes the message shows what was really sent.
 */
import { expect, openNewChat, signIn, test } from './app';
import { sleep } from './device/running-app';
import { find } from './device/screen';

test('who holds the microphone is asked first, and then dictates a message', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await openNewChat(phone);
  await phone.type('Message', 'Buy milk');
  await phone.press('Dictate', 'button', 500);
  await phone.see('Allow Ruvo AI to record audio?');
  await phone.back();
  await phone.see('Turn it on in Settings to dictate.');
  await phone.press('Dictate', 'button', 500);
  await phone.press('While using the app', 'button');
  await phone.see('Microphone is on. Hold the mic and speak.');

  // `press` waits for this function before it lifts the finger, so everything in it happens while
  // the button is held.
  await phone.press('Dictate', 'button', async () => {
    await phone.see("Listening… let go when you're done.");
    // `say` gives false until the microphone is open, so the words are repeated until they are
    // heard. Later words can then be said just once.
    await expect.poll(() => phone.say('and bread')).toBe(true);
    await phone.see('Buy milk and bread');
    await phone.say('or cake');
    await phone.see('Buy milk and bread or cake');
    // A shorter press would be a tap.
    await sleep(500);
  });
  await phone.miss('Listening…');
  // A tap right after it takes back nothing.
  await phone.press('Dictate', 'button');
  await phone.see('Hold the mic');
  await phone.press('Send', 'button');
  await phone.see('Got it: “Buy milk and bread or cake”');

  await phone.press('Attach', 'button');
  // Laid ready before the press that needs it, as a picker without a prepared choice gives
  // nothing.
  await phone.choose({ name: 'memo.m4a', mime: 'audio/mp4', size: 1000 });
  await phone.press(/^Transcribe a voice memo/, 'button');
  await phone.see('Transcribing on your phone…');
  await expect.poll(() => phone.say('Invite everybody')).toBe(true);
  await phone.see('Invite everybody');
  // The rest of the recording is still to come.
  await phone.press(await phone.until((views) => find(views, 'Send', 'button'), 'Send'));
  await phone.say('but not Ben');
  await phone.see('Invite everybody but not Ben');
  // Whoever has heard enough needn't wait for its end.
  await phone.press('Stop dictation', 'button');
  await phone.press('Send', 'button');
  await phone.see('Got it: “Invite everybody but not Ben”');
});
