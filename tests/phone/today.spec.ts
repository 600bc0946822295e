import { expect, signIn, test } from './app';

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
