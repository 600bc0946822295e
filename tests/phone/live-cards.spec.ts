import { expect, signIn, test } from './app';
import type { Phone } from './device/phone';
import { sleep } from './device/running-app';
import { nameOf, visible } from './device/screen';

/** Where the keyboard begins, in points from the top. */
const KEYBOARD_TOP = 544;

async function bookTable(phone: Phone) {
  await signIn(phone);
  await phone.press('New chat', 'button');
  await phone.type('Message', 'Please book a table');
  await phone.press('Send', 'button');
  await phone.see('Tell me which one you want');
  await phone.see('Done');
}

test('a card is filled in and sent', async ({ start, control }) => {
  await control.speed(20);
  const phone = start();
  await bookTable(phone);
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
  await phone.type('Message', 'Please write a long answer');
  await phone.press('Send', 'button');
  await phone.see('three weeks later');
  // The list follows its end until the answer stands there.
  await sleep(1500);
  const list = await phone.until((views) => {
    const wishes = [...visible(views)].find(({ view }) => nameOf(view) === 'Wishes');
    return wishes?.above.find(({ name }) => name === 'RCTScrollView');
  }, 'The list');
  await phone.scroll(list, 0);

  const bottom = async () => {
    const box = await phone.box('Wishes', 'textbox');
    return box ? box.pageY + box.height : 0;
  };
  await expect.poll(bottom).toBeGreaterThan(KEYBOARD_TOP);
  await phone.type('Wishes', 'By the window');
  await expect.poll(bottom).toBeLessThan(KEYBOARD_TOP);
  expect(await bottom()).toBeGreaterThan(0);
});
