import { SEEDED } from '@ruvo/local-service/seed';
import { signingPhone } from '@ruvo/local-service/testing/signing-phone';
import { expect, signIn, test } from './app';
import { sleep } from './device/running-app';

test('a finger draws a todo aside to put it off or to finish it, and moves another by its grip', async ({
  start,
}) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://calendar?tab=today');
  await phone.see('Buy bread and coffee');
  expect(await phone.drag('Buy bread and coffee', [-160, 0])).toBe(true);
  await phone.press('Tomorrow');
  await phone.miss('Buy bread and coffee');
  expect(await phone.drag('Reorder. Order new till rolls', [0, 60])).toBe(true);
  expect(await phone.drag('Send Mo the draft', [180, 0])).toBe(true);
  await phone.see('Done today · 2');
});

test('what was done offline is done after a restart, also when a todo is named like an old one', async ({
  start,
  service,
}) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://calendar?tab=today');
  await phone.see('Buy bread and coffee');
  await phone.setOffline(true);
  // The first title is already on the list. Both must survive, which is why it appears twice at
  // the end.
  for (const title of ['Send Mo the draft', 'Buy a lamp']) {
    await phone.type('Add a todo', title);
    await phone.submit('Add a todo');
  }
  await phone.see('Buy a lamp');
  // While the list has just changed, nothing is ticked.
  await sleep(600);
  await phone.press('Buy bread and coffee', 'checkbox');
  await phone.see('Done today · 2');

  const again = start({ kept: await phone.kill(), like: { offline: true } });
  await again.see('Recent chats');
  await again.openLink('ruvo://calendar?tab=today');
  await again.see('Buy a lamp');
  await again.see('Done today · 2');
  await again.setOffline(false);
  const { client } = await signingPhone(service.url, (other) => other.login(SEEDED.email, SEEDED.password));
  // Today's view also holds what is already done, so that is filtered out.
  const open = async () => (await client.time.todos({ view: 'today' })).filter(({ doneAt }) => !doneAt);
  await expect
    .poll(async () => (await open()).map(({ title }) => title).sort())
    .toEqual(['Answer the landlord', 'Buy a lamp', 'Send Mo the draft', 'Send Mo the draft']);
});
