/*
 * Opens sections of the settings by link and checks what they show and what they leave on the
 * phone. The tests on the archive and on the deleted account read the phone's storage directly,
 * because leftovers there can't be seen on the screen.
 */
import { expect, signIn, test } from './app';
import type { Phone } from './device/phone';
import { visible } from './device/screen';
import type { View } from './messages';

/**
 * Several scroll views can be visible at once; the last one in order is taken as the page.
 */
const scroller = (views: View[]) =>
  [...visible(views)].findLast(({ view }) => view.name === 'RCTScrollView')?.view;

const open = (phone: Phone, section: string) => phone.openLink(`ruvo://settings/${section}`);

test('the header takes over the title of a page that moves up', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await open(phone, 'approvals');
  // Counts texts that are exactly the title: one while only the page shows it, two once the header
  // does as well.
  const titles = async () => (await phone.text()).filter((text) => text === 'Approvals').length;
  await expect.poll(titles).toBe(1);
  const page = await phone.until((views) => scroller(views), 'The page');
  await phone.scroll(page, 100);
  await expect.poll(titles).toBe(2);
});

test('an archive of everything stays on the phone no longer than the app runs', async ({
  start,
  control,
}) => {
  await control.speed(100);
  let phone = start();
  await signIn(phone);
  await open(phone, 'approvals');
  await phone.press(/^Download your data/, 'button');
  await phone.see('Preparing');
  // The app is ended while the archive is still being prepared. It must find it ready afterwards
  // without asking for a new one.
  phone = start({ kept: await phone.kill() });
  await phone.see('Recent chats');
  await open(phone, 'approvals');
  await phone.press(/^Download your data. Ready/, 'button');
  const archives = async () =>
    (await phone.kept()).files?.map(([path]) => path).filter((path) => path.endsWith('.zip'));
  await expect
    .poll(archives)
    .toEqual([expect.stringMatching(/\/cache\/exports\/\d+\/ruvo-ai-data-[\d-]{10}\.zip$/)]);
  // The archive is among the files handed to this start, so it is the starting app that has to
  // remove it.
  phone = start({ kept: await phone.kill() });
  await phone.see('Recent chats');
  await expect.poll(archives).toEqual([]);
});

test('a deleted account leaves nothing but what belongs to the phone, though no answer came', async ({
  start,
  control,
}) => {
  const phone = start();
  await signIn(phone);
  await open(phone, 'appearance');
  await phone.press('Haptics');
  await open(phone, 'danger');
  await phone.press(/^Delete account/, 'button');
  await phone.type('Type robin@example.com to confirm', 'robin@example.com');
  await phone.type('Password, or the 6-digit code we email you', 'ruvo-at-home');
  // The service carries out the deletion and still answers 502, so the app can't take the error to
  // mean that the account is still there.
  await control.fault({ on: 'DELETE /v1/me ', kind: 'answer', status: 502, isDone: true });
  await phone.press('Delete my account', 'button');
  await phone.see('Your account was deleted.');
  const { items, secrets, files } = await phone.kept();
  // Haptics were switched off above; that choice belongs to the phone and outlives the account.
  expect(new Map(items).get('ostrel.haptics.enabled')).toBe('0');
  // The second holds only when tokens were last renewed.
  expect(secrets.map(([name]) => name)).toEqual(['ostrel.deviceKey', 'ostrel.renewal']);
  expect(JSON.stringify([items, files])).not.toMatch(/robin|morvane|tokens|wantedPlace/i);
});
