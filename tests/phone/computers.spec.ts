/*
 * Pairs computers by scanned codes and by links, and answers a computer that asks for permission.
 * A code first leads to a preview, then `Connect` brings up the phone's question for a finger, and
 * the pairing follows from that. The tests disturb this path with foreign, expired and used codes,
 * refusals, late answers and newer links, and look at what the screen says after each.
 */
import { PAIR_CODES } from '@ruvo/local-service/pairing';
import { expect, signIn, test } from './app';

test('a computer joins by its code, with the finger of the phone’s owner', async ({ start }) => {
  // Android 10 wants to be asked for it in its own way.
  const phone = start({ like: { api: 29 } });
  await signIn(phone);
  await phone.openLink('ruvo://computers/pair');
  await phone.press('Allow camera', 'button');
  await phone.press('While using the app', 'button');
  // The scanner must go on after a code that isn't its own, as the next one is shown without
  // opening it again.
  await phone.showCode('https://menu.cafe-olimpia.example');
  await phone.see("That's not a Ruvo AI pairing code");
  await phone.showCode(`https://ruvo.ai/app/devices?pair=${PAIR_CODES.good}`);
  await phone.see('Windows 11');
  await phone.press('Connect', 'button');
  await phone.see('Connect Attic to your Ruvo AI');
  await phone.press('Touch the sensor', 'button');
  await phone.see('Attic is connected');
  await phone.press('Done', 'button');
  await phone.see('Online · Windows PC');

  // The same kind of code now comes by a link. A used one still gets as far as the finger, and is
  // refused after that.
  await phone.openLink(`ostrel://pair?code=${PAIR_CODES.used}`);
  await phone.press('Connect', 'button');
  await phone.press('Touch the sensor', 'button');
  await phone.see('This code was already used');
});

test('a link works after another has ended, however that was', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  // `map` returns an array of unknown length; the cast tells the compiler that both links are
  // there.
  const [old, good] = ['ZZZZ-2222', PAIR_CODES.good].map((code) => `ostrel://pair?code=${code}`) as [
    string,
    string,
  ];
  await phone.openLink(old);
  await phone.see('This code expired');
  await phone.openLink(good);
  await phone.see('Windows 11');
  await phone.press('Connect', 'button');
  await phone.press('Cancel', 'button');
  await phone.see('Cancelled.');
  await phone.press('Not now', 'button');
  await phone.miss('Cancelled.');
  await phone.openLink(old);
  await phone.see('This code expired');
  await phone.press('Scan again', 'button');
  await phone.see('Scan the code on your computer');
  await phone.openLink(old);
  await phone.see('This code expired');
  // The server's own message is expected on the screen word for word.
  const body = { error: { code: 'forbidden', message: 'Not for you today.' } };
  await control.fault({ on: 'GET /v1/nodes/pair/info ', kind: 'answer', status: 403, body });
  await phone.openLink(good);
  await phone.see('Not for you today.');
});

test('of two links, the newer one counts, whatever comes of the first', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  const open = (code: string) => phone.openLink(`ostrel://pair?code=${code}`);
  await open(PAIR_CODES.used);
  await phone.see('Linux');
  await open(PAIR_CODES.good);
  await phone.see('Windows 11');
  // The first answer comes last.
  await control.fault({ on: 'GET /v1/nodes/pair/info ', kind: 'delay', ms: 1500 });
  await open(PAIR_CODES.used);
  await phone.miss('Windows 11');
  await open(PAIR_CODES.good);
  await phone.see('Windows 11');
  // Outlasts the delay of 1500 ms, so the late answer to the first link has come in by now. If it
  // replaced the newer computer, the question after `Connect` wouldn't name Attic.
  await new Promise((pass) => setTimeout(pass, 2000));
  await phone.press('Connect', 'button');
  await phone.see('Connect Attic to your Ruvo AI');
  // Nothing changes under the owner's finger.
  await open(PAIR_CODES.used);
  await phone.press('Touch the sensor', 'button');
  await phone.see('Attic is connected');
});

test('what a computer wants to do takes a hold and a finger, wherever the app is', async ({
  start,
  control,
}) => {
  const phone = start();
  await signIn(phone);
  await control.computerAsks({ computer: 'Studio', summary: 'Open Notes' });
  await phone.see('Ruvo wants to use Studio');
  // Nobody closes what has only just come.
  await phone.back();
  await phone.press('Later', 'button');
  await phone.openLink('ruvo://computers');
  await phone.press('Review. Open Notes', 'button');
  // Holding isn't enough: it brings up the phone's question. Cancelling that leaves the request
  // open, so it can be held again.
  await phone.hold(/^Hold \+ confirm to approve/);
  await phone.see('Allow: Open Notes');
  await phone.press('Cancel', 'button');
  await phone.see('Cancelled.');
  await phone.hold(/^Hold \+ confirm to approve/);
  await phone.press('Touch the sensor', 'button');
  await expect.poll(async () => JSON.stringify(await phone.text())).not.toContain('Ruvo wants to use');
  await phone.press(/^Emergency stop/, 'button');
  // A tap beside the phone's own question closes it, also that of a finger which still hammers the button.
  await phone.back();
  await phone.press('Stop now', 'button');
});
