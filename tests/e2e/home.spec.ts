/*
 * Drives the home screen with a held pointer, a held key and typed text, while the test itself
 * plays the speech recognizer and the voice. A spoken turn takes the same steps throughout: hold a
 * button, wait for "Listening…", feed in words, let go. What came of it is read from the page,
 * from what is being said aloud, and from the messages that reached the server. The setup makes
 * answers fast, and a test that needs one still running slows it down itself, once the microphone
 * has been allowed.
 */
import type { Page } from '@playwright/test';
import { expect, send, signIn, test } from './app';
import { hear, playRecognizer } from './played-recognizer';
import { endSpeech, playVoice, reachWord, saidNow } from './played-voice';

/**
 * Without the exact match this would also find "Ask Ruvo anything", and a locator that finds two
 * buttons fails when it is pressed.
 */
const ruvo = (page: Page) => page.getByRole('button', { name: 'Ruvo', exact: true });
const microphone = (page: Page) => page.getByRole('button', { name: 'Hold to talk' });
const says = (page: Page, text: string) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();
/** A word stands alone while it is being said. */
const lit = (page: Page, word: string) => page.getByText(word, { exact: true });

/**
 * Leaves the mouse button down: the caller has to let go with page.mouse.up(). The hover brings
 * the button into view and waits until it can be reached, which a bare mouse.down() doesn't do.
 */
async function hold(page: Page, button = ruvo(page)) {
  await button.hover();
  await page.mouse.down();
}

/** The first press asks whether Ruvo may listen. */
async function allowMicrophone(page: Page) {
  // No words are fed in during this press, so nothing is sent. Holds after it get straight to
  // "Listening…".
  await hold(page);
  await says(page, 'Microphone is on. Hold the mic and speak.');
  await page.mouse.up();
}

test.beforeEach(async ({ page, control }) => {
  // At 100 an answer is over quickly. At 0.03 or 0.05 it lasts long enough to be interrupted or
  // outlived.
  await control.speed(100);
  await playRecognizer(page);
  await playVoice(page);
  await signIn(page);
});

test('who holds Ruvo and speaks hears the answer, can interrupt it, and ask again', async ({
  page,
  control,
}) => {
  await allowMicrophone(page);
  await hold(page);
  await says(page, 'Listening…');
  await hear(page, 'What is');
  // A finger strays while somebody speaks.
  await page.mouse.move(40, 600);
  // The final piece takes the place of the earlier "What is", and the unfinished "in Lisbon" is
  // added behind it, so the page shows "What is the time in Lisbon".
  await hear(page, { text: 'What is the time', isFinal: true }, 'in Lisbon');
  await says(page, 'What is the time in Lisbon');
  await page.mouse.up();

  await expect.poll(() => saidNow(page)).toContain('Got it: “What is the time in Lisbon”.');
  await says(page, 'Speaking');
  await reachWord(page, 'stand-in');
  await expect(lit(page, 'stand-in')).toBeVisible();
  await reachWord(page, 'machine,');
  await expect(lit(page, 'machine,')).toBeVisible();
  // Only the word being said may be lit: once the voice reaches "machine," the one before it has
  // to be back in its sentence.
  await expect(lit(page, 'stand-in')).toHaveCount(0);

  // By keyboard: a key can be held, too.
  await microphone(page).focus();
  await page.keyboard.down('Enter');
  await says(page, 'Listening…');
  // Read once, without polling: by the time the page says it listens, the old answer must already
  // be silent.
  expect(await saidNow(page)).toBeNull();
  await hear(page, 'And in Rome');
  await page.keyboard.up('Enter');
  await expect.poll(() => saidNow(page)).toContain('Got it: “And in Rome”.');
  // An answer may be spoken in several pieces, so each is ended in turn until none follows.
  while (await saidNow(page)) await endSpeech(page);
  await expect(page.getByText('Speaking', { exact: true })).toHaveCount(0);

  const messages = await control.messages();
  expect(messages.map(({ text }) => text)).toEqual([
    '[voice] What is the time in Lisbon',
    '[voice] And in Rome',
  ]);
  // Interrupting an answer doesn't begin a new chat: both questions carry one session id.
  expect(new Set(messages.map(({ sessionId }) => sessionId)).size).toBe(1);
});

test('a tap is for writing, and what was written is not read aloud', async ({ page }) => {
  await ruvo(page).click();
  await expect(page.getByRole('textbox', { name: 'Message' })).toBeFocused();
  await send(page, 'Good ideas?');
  await says(page, 'Got it: “Good ideas?”');
  await expect(page.getByText('Done')).toBeVisible();
  // "Done" is awaited first, so this silence isn't just that of an answer which hasn't come yet.
  expect(await saidNow(page)).toBeNull();
  await page.getByRole('link', { name: 'Open chat' }).click();
  await expect(page.getByRole('heading', { name: 'Good ideas?' })).toBeVisible();
});

test('who goes on speaking where the microphone was stops nothing', async ({ page, control }) => {
  await allowMicrophone(page);
  await control.speed(0.03);
  await hold(page, microphone(page));
  await says(page, 'Listening…');
  await hear(page, 'Tell me a long story');
  // From here on the pointer isn't moved, so the presses below land on whatever now lies where the
  // microphone was.
  await page.mouse.up();
  const stop = page.getByRole('button', { name: 'Stop', exact: true });
  await expect(page.getByRole('textbox', { name: 'Message' })).toBeVisible();
  // First before it stops anything, then after.
  for (const begins of [() => {}, () => expect(stop).toBeVisible()]) {
    // The first round presses at once, the second only when Stop is on the screen.
    await begins();
    await page.mouse.down();
    await page.waitForTimeout(1500);
    await page.mouse.up();
  }
  await says(page, 'Hold the mic while you speak, then let go.');
  // The long presses have left the answer running, while a plain click on the same button does end
  // it.
  await expect(stop).toBeEnabled();
  await stop.click();
  await says(page, 'Stopped');
});

test('the end of an answer takes the field from nobody who has begun to speak into it', async ({
  page,
  control,
}) => {
  await allowMicrophone(page);
  await control.speed(0.05);
  await hold(page, microphone(page));
  await says(page, 'Listening…');
  await hear(page, 'Tell me a long story');
  await page.mouse.up();
  const stop = page.getByRole('button', { name: 'Stop', exact: true });
  await expect(stop).toBeVisible();
  await hold(page, page.getByRole('button', { name: 'Dictate' }));
  await says(page, "Listening… let go when you're done.");
  // The answer is made to end while Dictate is still held. The words come only after Stop has
  // gone, so they show that the field is still being spoken into.
  await control.speed(100);
  await expect(stop).toHaveCount(0);
  await hear(page, 'And a short one');
  // A shorter press would be a tap.
  await page.waitForTimeout(400);
  await page.mouse.up();
  await expect(page.getByRole('textbox', { name: 'Message' })).toHaveValue('And a short one');
});

test('a voice approves nothing, and what was half said waits for a hand', async ({ page, control }) => {
  await allowMicrophone(page);
  await hold(page);
  await says(page, 'Listening…');
  await hear(page, 'Yes');
  await page.mouse.up();
  // The refused "Yes" isn't sent as a message either: the list is still empty further down.
  await says(page, "Voice can't approve anything. Hold the Approve button instead.");

  await hold(page);
  await says(page, 'Listening…');
  await hear(page, 'Buy milk and');
  // Another tab comes in front.
  await page.evaluate(() => {
    // The browser's own value can't be set, so a property on the document hides it. It is
    // configurable so that it can be turned back to "visible" below, and the event has to be sent
    // by hand because no tab really changed.
    Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await page.mouse.up();
  const field = page.getByRole('textbox', { name: 'Message' });
  await expect(field).toHaveValue('Buy milk and');

  // What follows belongs to it.
  await page.evaluate(() => Object.defineProperty(document, 'visibilityState', { value: 'visible' }));
  await hold(page);
  await says(page, 'Listening…');
  await hear(page, 'bread');
  await page.mouse.up();
  // The new word is joined to the kept ones with a space, and still waits in the field instead of
  // being sent.
  await expect(field).toHaveValue('Buy milk and bread');
  expect(await control.messages()).toEqual([]);

  // Beside what a hand has written, a message goes alone.
  await field.fill('');
  await field.fill('Call mum');
  await hold(page);
  await says(page, 'Listening…');
  await hear(page, 'What is the time');
  await page.mouse.up();
  await expect
    .poll(async () => (await control.messages()).map(({ text }) => text))
    .toEqual(['[voice] What is the time']);
  await expect(field).toHaveValue('Call mum');
});

test('on a bad network what the page lacks at first comes later, and nothing breaks under an answer', async ({
  page,
}) => {
  // While this is true, the scripts matched below fail to load. The reload comes after the route
  // is set, so that the page asks for them through it.
  let isLost = true;
  await page.route(/\/(HomeComposer|Conversation|fill-slots)[^/]*\.js$/, async (route) => {
    if (isLost) await route.abort();
    else await route.continue();
  });
  await page.reload();
  await page.getByRole('button', { name: 'Ask Ruvo anything' }).click();
  isLost = false;
  await send(page, 'Please buy tickets');
  await says(page, 'Harbour Hall');
  await expect(page.getByRole('button', { name: /^Hold to pay/ })).toBeVisible();
});

test('while Ruvo can’t take a message yet, the page stands still', async ({ page, control }) => {
  const hello = page.getByRole('heading', { name: /^Good / });
  await ruvo(page).click();
  // Both faults are set before the message goes out, so that sending it meets a refusal and a
  // silence, and the page has to stay at "Sending…".
  await control.fault({ kind: 'answer', on: '/chat/stream', status: 503 });
  await control.fault({ kind: 'silence', on: '/chat/stream' });
  await send(page, 'Are you there');
  await says(page, 'Sending…');
  await says(page, 'Are you there');
  await says(page, 'Tap Ruvo to type');
  await expect(hello).toBeInViewport();
});

test('when its chat is deleted elsewhere, the home screen begins a new one', async ({ page, control }) => {
  await ruvo(page).click();
  await send(page, 'Hello');
  await says(page, 'Got it: “Hello”');
  const [first] = await control.messages();
  await control.pushEvent('session.deleted', { sessionId: first?.sessionId });
  await expect(page.getByText('Got it: “Hello”')).toHaveCount(0);
  await ruvo(page).click();
  await send(page, 'Hello again');
  await says(page, 'Got it: “Hello again”');
  const [, second] = await control.messages();
  expect(second?.sessionId).not.toBe(first?.sessionId);
});

test('an instance that falls asleep is woken, and keeps its place in the line', async ({ page, control }) => {
  // The wait begins before the instance falls asleep, or the request could pass before anybody
  // looked for it.
  const woken = page.waitForRequest(/\/v1\/instance\/wake$/);
  await control.instance('asleep');
  await woken;
  await control.instance('waking', { position: 3, etaSec: 200 });
  await says(page, "You're in line");
  // Position 3 means 2 ahead, and 200 seconds are 3.3 minutes, shown rounded up as 4.
  await says(page, '2 ahead of you · About 4 minutes');
  await control.instance('error');
  await says(page, 'Ruvo hit a problem');
  await page.getByRole('button', { name: 'Refresh' }).click();
  await expect(page.getByText('Online', { exact: true })).toBeVisible();
});
