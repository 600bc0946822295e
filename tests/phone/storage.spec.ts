/*
 * Checks that messages written offline survive a restart, even when they are very long or the
 * storage holds something unreadable. `sendInChat` returns only once the outbox is written, so the
 * app may be killed right after it.
 */
import { expect, send, signIn, test } from './app';
import type { Phone } from './device/phone';

const OFFLINE = { offline: true };

async function sendInChat(phone: Phone, ...texts: string[]) {
  await phone.press(/^Summer opening hours/);
  await phone.see('The summer hours are online');
  await phone.setOffline(true);
  for (const text of texts) {
    await send(phone, text);
    await phone.see(text.slice(0, 10));
  }
  // The phone's storage takes its time.
  const outbox = async () => new Map((await phone.kept()).items).get('ostrel.outbox.v1');
  // Each waiting message has one `createdAt`. Until the outbox exists there is no match at all,
  // and the poll tries again.
  await expect.poll(async () => (await outbox())?.match(/"createdAt"/g)).toHaveLength(texts.length);
}

test('long messages that wait are there after a restart', async ({ start }) => {
  let phone = start();
  await signIn(phone);
  // Ten characters repeated 220,000 times make a message of 2,200,000 characters.
  await sendInChat(phone, 'First this', 'Then that '.repeat(220_000));
  await phone.see('2 messages are waiting');
  phone = start({ kept: await phone.kill(), like: OFFLINE });
  await phone.press(/^Summer opening hours/);
  await phone.see('2 messages are waiting');
});

test('messages are kept where an earlier version left what nobody can read', async ({ start }) => {
  let phone = start();
  await signIn(phone);
  const kept = await phone.kill();
  // An outbox as long as that message but without any structure: the app has to start with it and
  // replace it.
  kept.items.push(['ostrel.outbox.v1', 'x'.repeat(2_200_000)]);
  phone = start({ kept });
  await sendInChat(phone, 'First this');
  phone = start({ kept: await phone.kill(), like: OFFLINE });
  await phone.press(/^Summer opening hours/);
  await phone.see('1 message is waiting');
});
