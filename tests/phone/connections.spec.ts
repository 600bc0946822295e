/*
 * Connects services in two ways: by secrets typed into a form, and by a sign-in page outside the
 * app. The first two tests follow the form and what remains of it; the third leaves the app for
 * the page and returns by a link.
 */
import { TOKENS } from '@ruvo/local-service/connections/starts';
import { expect, signIn, test } from './app';

test('a service is found, connected and cut off', async ({ start, control }) => {
  await control.speed(20);
  const phone = start();
  await signIn(phone);
  await phone.press('Menu', 'button');
  await phone.press('Connections', 'link');
  await phone.type('Search apps and services', 'claude');
  await phone.press('Connect. Claude Code', 'button');
  await phone.type('Token from `claude setup-token` or an Anthropic API key', TOKENS.coding);
  await phone.press('Connect', 'button');
  await phone.press('Disconnect. Claude Code', 'button');
  await phone.press('Disconnect', 'button');
  // The button offers to connect again, which shows that the service was cut off.
  await phone.press('Connect. Claude Code', 'button');
});

test('a form for secrets stays out of the app switcher, and keeps nothing once it has closed', async ({
  start,
  control,
}) => {
  await control.speed(20);
  const phone = start();
  await signIn(phone);
  await phone.openLink('ostrel://connections?connect=trello');
  await phone.press('Connect. Trello', 'button');
  await phone.type('Trello API key', 'tell-nobody');
  await phone.type('Trello token', 'a token');
  expect(await phone.inSwitcher()).toBe(false);
  await phone.press('Save and connect', 'button');
  await phone.see('Connected');
  await expect.poll(phone.inSwitcher).toBe(true);
  // Searches all that the phone hands over at its end, not just the items, for the key that was
  // typed.
  expect(JSON.stringify(await phone.kill())).not.toContain('tell-nobody');
});

test('a sign-in page stays good for who looks back at the app, and leads back into the chat', async ({
  start,
  control,
  request,
}) => {
  await control.speed(20);
  const phone = start();
  await signIn(phone);
  await phone.press('Summer opening hours');
  await phone.type('Message', 'Please use my Slack');
  await phone.press(/^Send/, 'button');
  await phone.see('I need Slack for that.');
  await phone.press('Connect', 'button');
  await expect.poll(() => phone.pages).toHaveLength(1);
  await phone.setInFront(false);
  await phone.setInFront(true);
  // The button is back once the app no longer waits for the page.
  await phone.see('Connect Slack');
  await phone.setInFront(false);
  // Stands in for the person who allows access in the browser. Redirects aren't followed, since
  // the way back into the app is the link that the test opens itself.
  await request.post(phone.pages[0] ?? '', { form: { choice: 'Allow' }, maxRedirects: 0 });
  await phone.setInFront(true);
  await phone.openLink('morvane://connections');
  await phone.see('Thank you, Slack works.');
});
