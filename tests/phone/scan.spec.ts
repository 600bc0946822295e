/*
 * Takes the scanner through the camera permission, a Wi-Fi code and a set of pages that is guarded
 * against being left by mistake.
 */
import { signIn, test } from './app';

test('the scanner asks for the camera, reads a code and photographs pages', async ({ start }) => {
  const phone = start();
  await signIn(phone);
  await phone.openLink('ruvo://scan');
  await phone.press('Allow camera', 'button');
  await phone.press('While using the app', 'button');
  await phone.showCode('WIFI:T:WPA;S:Café Olímpia;P:secret;;');
  await phone.see('Café Olímpia');
  await phone.press('Keep scanning', 'button');

  await phone.press('Take photo of page', 'button');
  await phone.see('Use 1');
  // Sets what the photo picker will hand over, so it comes before the button that opens it.
  await phone.choose({ name: 'a.png', mime: 'image/png', size: 100 });
  await phone.press('Choose from photos', 'button');
  await phone.back();
  await phone.see('Leave without finishing?');
  await phone.press('Stay', 'button');
  // One page was photographed and one picked.
  await phone.press('Use 2 pages', 'button');
  await phone.see('Recent chats');
});
