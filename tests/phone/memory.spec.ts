import { expect, signIn, signOut, test } from './app';

test('what leaves the app in clear is gone with the account', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://knows');
  await phone.press('Export as Markdown', 'button');
  const exported = async () =>
    (await phone.kept()).files?.map(([path]) => path).filter((path) => path.endsWith('.md'));
  await expect.poll(exported).toEqual([expect.stringContaining('/cache/exports/memory.md')]);
  await phone.back();
  await signOut(phone);
  expect(await exported()).toEqual([]);
});
