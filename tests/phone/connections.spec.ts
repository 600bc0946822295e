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
  await phone.see('Not connected');
});

test('a form for secrets keeps nothing once it has closed', async ({ start, control }) => {
  await control.speed(20);
  const phone = start();
  await signIn(phone);
  await phone.openLink('ostrel://connections?connect=trello');
  await phone.press('Connect. Trello', 'button');
  await phone.type('Trello API key', 'tell-nobody');
  await phone.type('Trello token', 'a token');
  await phone.press('Save and connect', 'button');
  await phone.see('Connected');
  expect(JSON.stringify(await phone.kill())).not.toContain('tell-nobody');
});
