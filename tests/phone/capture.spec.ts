/*
 * Photographs and chooses pages of homework, ends the app at awkward moments, and checks what the
 * next start finds. `kill` hands over the kept storage and `start` takes it in, so a later phone
 * continues where the earlier one stopped. The kept items are polled before a kill, since the app
 * writes them in its own time.
 */
import { SKETCHES_ID } from '@ruvo/local-service/learning/homework';
import { expect, signIn, signOut, test } from './app';

test('photographed homework is there after the end of the app, and goes with the sign-out', async ({
  start,
}) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink(`ruvo://learn/submit/${SKETCHES_ID}`);
  await phone.press('Allow camera', 'button');
  await phone.press('While using the app', 'button');
  await phone.press('Take photo', 'button');
  await phone.press('Next · 1 page', 'button');
  await phone.press('Back', 'button');
  await phone.choose({ name: 'b.png', mime: 'image/png', size: 100 });
  await phone.press('Choose from photos', 'button');
  await phone.see('Next · 2 pages');

  // An item that isn't there yet counts as empty text: the match gives nothing, the count is
  // undefined, and the poll goes on until both pages are stored.
  const stored = async () => new Map((await phone.kept()).items).get('ostrel.drafts.homework.v1') ?? '';
  await expect.poll(async () => (await stored()).match(/"key"/g)?.length).toBe(2);
  const kept = await phone.kill();
  const isPhoto = ([uri]: [string, string]) => uri.includes('/files/photos/');
  expect(kept.files?.filter(isPhoto)).toHaveLength(2);
  const again = start({ kept });
  await again.see('Recent chats');
  await again.openLink(`ruvo://learn/submit/${SKETCHES_ID}`);
  await again.press('Next · 2 pages', 'button');
  await again.press('Submit 2 pages', 'button');
  await again.see('Your teacher will release feedback after reviewing it.');
  await again.press('OK', 'button');

  // The submitted pages are gone from the draft: one new photo makes it 1 page, not 3. This photo
  // is never submitted, so that the sign-out has something to remove.
  await again.openLink(`ruvo://learn/submit/${SKETCHES_ID}`);
  await again.choose({ name: 'c.png', mime: 'image/png', size: 100 });
  await again.press('Choose photos instead', 'button');
  await again.see('Next · 1 page');
  await again.back();
  await again.press('Leave', 'button');
  await signOut(again);
  expect((await again.kill()).files?.filter(isPhoto)).toEqual([]);
});

test('pages that were chosen while the phone ended the app are there', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink(`ruvo://learn/submit/${SKETCHES_ID}`);
  await phone.chooseLate(
    { name: 'a.png', mime: 'image/png', size: 100 },
    { name: 'b.png', mime: 'image/png', size: 100 },
  );
  // The app has to note what it asked for before it ends. Otherwise the next start couldn't tell
  // which homework the late pictures belong to.
  await phone.press('Choose photos instead', 'button');
  const asked = async () => new Map((await phone.kept()).items).get('ostrel.drafts.asking.v1');
  await expect.poll(asked).toContain(SKETCHES_ID);

  const again = start({ kept: await phone.kill() });
  await again.see('Recent chats');
  await again.openLink(`ruvo://learn/submit/${SKETCHES_ID}`);
  await again.see('Next · 2 pages');

  const token = await control.openCapture('Physics notes');
  await again.openLink(`ruvo://learn/capture/${token}`);
  await again.see('Sending to Physics notes');
  await again.chooseLate({ name: 'c.png', mime: 'image/png', size: 100 });
  await again.press('Choose photos instead', 'button');
  await expect
    .poll(async () => new Map((await again.kept()).items).get('ostrel.drafts.asking.v1'))
    .toContain(token);
  // Nobody signs in, opens a link or presses anything on this third phone: starting it is enough
  // for the late picture to reach the capture.
  start({ kept: await again.kill() });
  await expect.poll(() => control.captured(token)).toEqual({ count: 1, isDone: false });
});
