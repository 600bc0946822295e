import { signIn, test } from './app';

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
