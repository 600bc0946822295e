/*
 * Opens the app through links, a pressed notification and the menu, and checks where each leads.
 * Some tests cross an end of the app by handing what `kill` gives to a second start. The others
 * interrupt a gesture, leave the app or pass special characters.
 */
import { SEEDED } from '@ruvo/local-service/seed';
import { expect, goToChats, MAY_NOTIFY, signIn, signOut, test } from './app';
import type { Phone } from './device/phone';

/**
 * Fills in the form that is already on screen, so that the tests can watch what the sign-in itself
 * leads to.
 */
async function enter(phone: Phone) {
  await phone.type('Email', SEEDED.email);
  await phone.type('Password', SEEDED.password);
  await phone.press('Sign in', 'button');
}

test('a link that was opened signed out leads on after the sign-in, though the app has ended meanwhile', async ({
  start,
}) => {
  const phone = start();
  await phone.see('Sign in to Ruvo');
  await phone.openLink('ruvo://learn/join');
  // The link isn't given to the second start, so the class code screen can come only from what was
  // kept.
  const again = start({ kept: await phone.kill() });
  await enter(again);
  await again.see('Enter your class code');
  await again.press('Back', 'button');
  await again.miss('Enter your class code');

  // Who signs out has done with where they were.
  await signOut(again);
  await signIn(again);
});

test('so does a notification, when the sign-in turns out to have ended', async ({ start, control }) => {
  const phone = start({ kept: MAY_NOTIFY });
  await signIn(phone);
  const { sessionId } = await control.longChat(1);
  await phone.setInFront(false);
  await phone.push({ kind: 'session_done', sessionId, title: 'It is done', message: 'Question 1' });
  const kept = await phone.kill();
  // The app has ended before its tokens expire and the refresh is refused with 401, so the new
  // start is the one that learns of it.
  await control.fault({ kind: 'answer', on: 'POST /v1/auth/refresh', status: 401 });
  await control.expireTokens();
  const again = start({ kept, like: { pressed: { title: 'It is done' } } });
  await again.see('You were signed out on this device.');
  await enter(again);
  await again.see('Question 1');
});

test('the menu leads on from a top-level place that was opened above a chat', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await phone.press(/^Summer opening hours/);
  await phone.openLink('ruvo://sign-in');
  await phone.see('Recent chats');
  await goToChats(phone);
});

test('a menu that is closed under the finger goes', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await phone.press('Menu', 'button');
  await phone.see('robin@example.com');
  // The drag isn't awaited yet, so “back” closes the menu while the finger still moves it.
  const dragged = phone.drag([200, 400], [-40, 0]);
  await phone.back();
  await dragged;
  await phone.miss('robin@example.com');
});

test('a link leads back into the app that was left, and to a chat with all its turns', async ({
  start,
  control,
}) => {
  const { sessionId } = await control.longChat(2);
  const phone = start();
  await signIn(phone);
  await phone.back();
  expect(phone.isInFront()).toBe(false);
  await phone.openLink(`ruvo://session/${sessionId}`);
  await phone.see('Answer 1.');
});

test('what a link wants to be asked stands in the new chat as it was written', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  // Encoding turns “50%50” into “50%2550”. Decoded once it is “50%50” again, but decoded twice it
  // would become “50P”. Unencoded, “&” and “#” would end the prompt early.
  await phone.openLink(`ruvo://session/new?prompt=${encodeURIComponent('Q&A: is 50%50 #1?')}`);
  await phone.see('[Message: Q&A: is 50%50 #1?]');
});
