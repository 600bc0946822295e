/*
 * Attaches files to a chat, ends the app with `kill`, and starts another phone from what the first
 * one kept, so that the files must come back from storage and not from memory. Before the kill,
 * both tests poll the kept items, because a write that is still under way would be lost and the
 * second phone would have nothing to show.
 */
import { expect, signIn, test } from './app';

const MEGABYTE = 1024 ** 2;

test('files that were attached outlast the app, and go with their message', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  await phone.press(/^Summer opening hours/);
  await phone.press('Attach', 'button');
  await phone.choose(
    { name: 'Diary.txt', mime: 'text/plain', size: 3 * MEGABYTE },
    { name: 'setup.exe', mime: '', size: 10 },
  );
  await phone.press(/^Files/, 'button');
  await phone.see("Programs and installers can't be attached.");
  await phone.see('3 MB');
  await phone.press('Remove setup.exe', 'button');
  await phone.type('Message', 'Read this');
  // The phone's storage takes its time.
  await expect.poll(async () => JSON.stringify((await phone.kept()).items)).toContain('Read this');

  const next = start({ kept: await phone.kill() });
  await next.press(/^Summer opening hours/);
  await next.see('3 MB');
  await next.press('Send', 'button');
  await expect.poll(async () => (await control.messages()).map(({ text }) => text)).toEqual(['Read this']);
});

test('a file that was on its way when the app ended goes up again', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  await phone.press(/^Summer opening hours/);
  // Set before the file is chosen, so that the upload can't finish first. The fault is cleared
  // between the two phones, and the message sent by the second one has to arrive.
  await control.fault({ kind: 'silence', on: '/u/ostrel-cloud/files', times: 9 });
  await phone.press('Attach', 'button');
  await phone.choose({ name: 'Diary.txt', mime: 'text/plain', size: MEGABYTE });
  await phone.press(/^Files/, 'button');
  await phone.see('Diary.txt');
  await expect.poll(async () => JSON.stringify((await phone.kept()).items)).toContain('Diary.txt');

  const kept = await phone.kill();
  await control.clearFaults();
  const next = start({ kept });
  await next.press(/^Summer opening hours/);
  await next.see('1 MB');
  await next.press('Send', 'button');
  await expect.poll(async () => (await control.messages()).length).toBe(1);
});
