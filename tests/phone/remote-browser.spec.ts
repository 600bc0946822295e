/*
 * Plays a handover in which the assistant asks the owner to act on a web page. It checks that a
 * refusal by the service is shown in its own words, and that a failed return of the page can be
 * repeated.
 */
import { openNewChat, send, signIn, test } from './app';

test('a page that was handed over takes what is typed, and goes back once the phone is online', async ({
  start,
  control,
}) => {
  await control.speed(20);
  const phone = start();
  await signIn(phone);
  await openNewChat(phone);
  await send(phone, 'Renew my library books');
  await phone.see('Ruvo needs you');
  // Only the service can refuse it so.
  const body = { error: { code: 'not_now', message: 'The page is being moved.' } };
  await control.fault({ kind: 'answer', on: '/browser/input', status: 409, body });
  await phone.type('Type into the page…', 'robin');
  // The keyboard leaves room for the page alone, and the button moves.
  await phone.miss('Ruvo needs you');
  await phone.see('The page is being moved.');
  await phone.press('OK', 'button');

  await phone.setOffline(true);
  // Offline this can't get through. The handover has to stay open, since the same button is
  // pressed again below.
  await phone.press('Done with the page', 'button');
  await phone.see('Can’t reach the server');
  await phone.press('OK', 'button');
  await phone.setOffline(false);
  await phone.press('Done with the page', 'button');
  await phone.see('Thank you. Let me see.');
});
