/*
 * Checks that an exported memory file goes with the account, and that a very long skill is drawn
 * in part. The first test waits for the file before signing out, and the second replaces the
 * server's answer with a body of its own.
 */
import { expect, signIn, signOut, test } from './app';

test('what leaves the app in clear is gone with the account', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://knows');
  await phone.press('Export as Markdown', 'button');
  const exported = async () =>
    (await phone.kept()).files?.map(([path]) => path).filter((path) => path.endsWith('.md'));
  await expect.poll(exported).toEqual([expect.stringMatching(/\/cache\/exports\/\d+\/memory\.md$/)]);
  await phone.back();
  await signOut(phone);
  expect(await exported()).toEqual([]);
});

test('of a skill as long as a book only what is seen is drawn', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  // Gives 3000 headings, from “Step 0” to “Step 2999”, each with a paragraph.
  const body = Array.from(
    { length: 3000 },
    (_, at) => `## Step ${at}\n\n${'Look **closely**. '.repeat(5)}`,
  ).join('\n\n');
  const leaf = { kind: 'leaf', path: 'travel/find-flights', name: 'Find flights', body, edited: true };
  await control.fault({ on: '/skills/leaf ', kind: 'answer', status: 200, body: { leaf }, times: 9 });
  await phone.openLink('ruvo://knows/skills/travel/find-flights');
  await phone.see('Step 0');
  await phone.see('Revert to original');
  // Every heading starts with “Step”, so drawing the whole body would give 3000 such texts, far
  // over the limit of 200.
  expect((await phone.text()).filter((text) => text.startsWith('Step')).length).toBeLessThan(200);
});
