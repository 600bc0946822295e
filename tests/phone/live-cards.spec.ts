/*
 * Works with cards inside a chat: a booking form, a field near the keyboard and a merge with three
 * conflicts. Each test waits for “Done” before it touches the card, and the tests that send one
 * read the last message on the server to see what the choices became.
 */
import { expect, openNewChat, send, signIn, test } from './app';
import type { Phone } from './device/phone';
import { sleep } from './device/running-app';
import { nameOf, visible } from './device/screen';

/** Where the keyboard begins, in points from the top. */
const KEYBOARD_TOP = 544;

async function bookTable(phone: Phone) {
  await signIn(phone);
  await openNewChat(phone);
  await send(phone, 'Please book a table');
  await phone.see('Tell me which one you want');
  await phone.see('Done');
}

test('a card is filled in and sent', async ({ start, control }) => {
  await control.speed(20);
  const phone = start();
  await bookTable(phone);
  // The name is still empty, so this first press must show the error instead of booking.
  await phone.press('Book', 'button');
  await phone.see('Name: Required');
  await phone.type('Name *', 'Ann');
  await phone.press('18:00', 'radio');
  await phone.press('Book', 'button');
  await phone.see('Booked: a table for');
  expect((await control.messages()).at(-1)?.text).toContain('"name":"Ann"');
});

test('the keyboard covers no field of a card in which somebody writes', async ({ start, control }) => {
  await control.speed(1000);
  const phone = start();
  await bookTable(phone);
  await send(phone, 'Please write a long answer');
  await phone.see('three weeks later');
  // The list follows its end until the answer stands there.
  await sleep(1500);
  // Finds the scroll view around the field by going through the views above it, as a screen may
  // hold other scroll views.
  const list = await phone.until((views) => {
    const wishes = [...visible(views)].find(({ view }) => nameOf(view) === 'Wishes');
    return wishes?.above.find(({ name }) => name === 'RCTScrollView');
  }, 'The list');
  // Leaving the end of the list puts the field where the keyboard will cover it.
  await phone.scroll(list, 0);

  // Gives the lower edge of the field on screen: at 500 with a height of 60 it is 560, which is
  // below the keyboard's top at 544. Without a box it gives 0.
  const bottom = async () => {
    const box = await phone.box('Wishes', 'textbox');
    return box ? box.pageY + box.height : 0;
  };
  // Without this check the test could pass with a field that was never in the keyboard's way.
  await expect.poll(bottom).toBeGreaterThan(KEYBOARD_TOP);
  await phone.type('Wishes', 'By the window');
  await expect.poll(bottom).toBeLessThan(KEYBOARD_TOP);
  // A field that has vanished gives 0, which would also count as above the keyboard.
  expect(await bottom()).toBeGreaterThan(0);
});

test('a merge is settled in its sheet', async ({ start, control }) => {
  await control.speed(20);
  const phone = start();
  await signIn(phone);
  await openNewChat(phone);
  await send(phone, 'Please merge the branches');
  await phone.see('Tell me what to keep');
  await phone.see('Done');
  // The button's name carries the count, so this also checks that nothing is resolved at first.
  await phone.press('trips/hamburg/packing-list.md. 0 of 3 resolved', 'button');
  await phone.press('Keep mine, 1', 'button');
  await phone.press('Edit, 2', 'button');
  await phone.type('Edit 2', '- A blanket');
  await phone.press('Save, 2', 'button');
  await phone.press('Keep both, 3', 'button');
  await phone.see('3 of 3 resolved');
  await phone.press('Done', 'button');
  await phone.press('Merge', 'button');
  await phone.see('The packing list is one again.');
  // The edited lines travel as an array within the message text, under the key of their conflict.
  expect((await control.messages()).at(-1)?.text).toContain(
    '"bed":{"choice":"edit","lines":["- A blanket"]}',
  );
});
