/*
 * Drives the calendar of a signed-in phone, which each test opens by a link. The tests make an
 * event from a typed line, drag an event by hand, and switch reminders while the phone withholds
 * or grants notifications.
 */
import { expect, signIn, test } from './app';
import { nameOf, visible } from './device/screen';

test('the calendar opens by a link, and an event is made and looked at', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://calendar');
  await phone.see('Lunch with Ana');
  await phone.type('Quick add an event or todo', 'Tea with Mo tomorrow at five');
  await phone.submit('Quick add an event or todo');
  await phone.press('Add event', 'button');
  await phone.press(/^Tea with Mo, 5:00/, 'button');
  await phone.see('Ask Ruvo');
});

test('a finger that slips on an event opens it, one that pulls it moves it, and one that stops the hours does neither', async ({
  start,
}) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://calendar');
  await phone.see('Lunch with Ana');
  // Measures the event anew on each call, as an earlier pull may have moved it. Without a box
  // nothing is dragged, and the text comes back for the poll to try again.
  const pull = async (down: number) => {
    const box = await phone.box(/^Lunch with Ana, /, 'button');
    if (box) await phone.drag([box.pageX + 20, box.pageY + 10], [0, down]);
    return phone.text();
  };
  // At first the hours still move to what comes next.
  await expect.poll(() => pull(7)).toContain('Ask Ruvo');
  await phone.back();
  await phone.miss('Ask Ruvo');
  const hours = await phone.until((views) => {
    const lunch = [...visible(views)].find(({ view }) => nameOf(view).startsWith('Lunch with Ana, '));
    return lunch?.above.find(({ name }) => name === 'RCTScrollView');
  }, 'The hours');
  await phone.scroll(hours, 100);
  // The scroll has set the hours moving, so this first pull stops them and the event stays at
  // 1:00. The same 52 down then takes it to 2:00.
  expect((await pull(52)).join()).toContain('1:00');
  await expect.poll(async () => (await pull(52)).join()).toContain('2:00');
});

test('reminders that the phone keeps back say so, and are asked for as they are turned on', async ({
  start,
}) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://calendar-settings');
  const missing = 'Notifications are off for Ruvo AI';
  await phone.see(missing);
  // Turning the reminders off takes the notice away; turning them on again brings up the phone's
  // question.
  await phone.press('Event reminders', 'switch');
  await phone.miss(missing);
  await phone.press('Event reminders', 'switch');
  await phone.press('Don’t allow', 'button');
  await phone.see(missing);
  await phone.press('Turn on', 'button');
  await phone.press('Allow', 'button');
  await phone.miss(missing);
});
