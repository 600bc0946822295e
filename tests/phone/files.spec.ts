/*
 * Follows the copies of the assistant's files that the app keeps on the phone. A copy must appear
 * once a file has come whole, serve another app that opens it, and be gone after a sign-out. The
 * checks read the phone's storage through `kept`, not the screen, and poll where a copy may still
 * be on its way.
 */
import type { Control } from '@ruvo/local-service/control-client';
import { expect, openNewChat, send, signIn, signOut, test } from './app';
import type { Phone } from './device/phone';

/** Has the assistant make a picture, a PDF and a sound. */
async function getFiles(phone: Phone, control: Control) {
  await control.speed(20);
  await signIn(phone);
  await openNewChat(phone);
  await send(phone, 'Make me some files');
  await phone.see('Whoever has the link');
}

/** The files on the phone, each with how it begins. */
const copies = async (phone: Phone) =>
  (await phone.kept()).files?.map(([path, bytes]) => `${path.split('/').at(-1)} ${bytes.slice(0, 4)}`);

/** What a picker leaves of a photo that was chosen. */
const PICKED = 'file:///data/user/0/ai.ruvo.phone/cache/ImagePicker/beach.jpg';
/**
 * In the form that `copies` gives: the last part of the path, a space, and the first four
 * characters of the content, here the start of every PNG file.
 */
const PICTURE = 'evening.png \u0089PNG';

test('another app reads a file from a copy, and a sign-out leaves none', async ({ start, control }) => {
  // The photo lies there before the app starts, so the empty list at the end shows that a sign-out
  // removes it too.
  const phone = start({ kept: { items: [], secrets: [], files: [[PICKED, 'JFIF']] } });
  await getFiles(phone, control);
  await expect.poll(() => copies(phone)).toContain(PICTURE);
  await phone.press('evening.png', 'button');
  await phone.see('1200×800');
  await phone.back();
  await phone.miss('1200×800');
  await phone.press(/^Open plan.pdf/, 'button');
  await expect.poll(() => phone.pages.join()).toMatch(/^content:.*plan\.pdf$/);
  expect(await copies(phone)).toContain('plan.pdf %PDF');

  await phone.back();
  await signOut(phone);
  expect(await copies(phone)).toEqual([]);
});

for (const [what, fault] of [
  ['that broke off', { kind: 'cut', after: 0, how: 'torn' }],
  ['in whose place a hotel shows its own page', { kind: 'answer', status: 200, body: '<!DOCTYPE html>' }],
] as const) {
  test(`a picture ${what} is no copy, and comes whole when it is asked for again`, async ({
    start,
    control,
  }) => {
    const phone = start();
    // Set before the files are made, so that the first attempts to load them already meet it.
    await control.fault({ on: 'GET /u/ostrel-cloud/files/f_', times: 20, ...fault });
    await getFiles(phone, control);
    await phone.see('Not available yet');
    // In the second case the status is 200, so a good status alone must not be enough to keep what
    // came.
    expect(await copies(phone)).toEqual([]);
    await control.clearFaults();
    await phone.press('evening.png', 'button');
    await expect.poll(() => copies(phone)).toContain(PICTURE);
  });
}
