/*
 * Covers the list of chats and an open chat: gestures on a row, double presses, editing a message,
 * and how long or growing chats are drawn. Where looks matter, the tests read the phone's view
 * tree, by `until` with a function that searches the views, or by `box` for a place on the screen.
 * `control` prepares long chats and running answers on the service, which spares the tests from
 * typing them.
 */
import { expect, goToChats, send, signIn, test } from './app';
import type { Phone } from './device/phone';
import { sleep } from './device/running-app';
import { find, rawText, texts, visible } from './device/screen';
import type { View } from './messages';

async function openChats(phone: Phone) {
  await signIn(phone);
  await goToChats(phone);
}

test('a row is drawn aside for its actions, and a press on it puts it back', async ({ start }) => {
  const phone = start();
  await openChats(phone);
  expect(await phone.drag('A name for the boat', [-240, 0])).toBe(true);
  await phone.see('Rename');
  // While the row is aside, a press puts it back and doesn't open the chat. The next drag relies
  // on that, as it needs the list still in front.
  await phone.press(/^A name for the boat/, 'link');
  await phone.miss('Rename');
  await phone.drag('A name for the boat', [-240, 0]);
  await phone.press('Delete A name for the boat', 'button');
  await phone.see('Delete this chat?');
  await phone.press('Delete', 'button');
  await phone.miss('A name for the boat');
});

test('a row that is held down leads to a workspace, and from there on', async ({ start }) => {
  const phone = start();
  await openChats(phone);
  // The last argument is how long the finger stays down, in milliseconds. A short press on the
  // same link would open the chat.
  await phone.press(/^A name for the boat/, 'link', 1500);
  await phone.press('Move to workspace', 'button');
  await phone.press('New workspace…', 'button');
  await phone.type('e.g. Job hunt, Learn quantum physics', 'The boat');
  await phone.press('Create', 'button');
  await phone.see('Created The boat');
  await phone.press('Workspaces', 'radio');
  await phone.press(/^The boat/, 'link');
  await phone.type('Add a next step', 'Paint the name');
  await phone.submit('Add a next step');
  await phone.see('Paint the name');
  await phone.press('Continue', 'button');
  await phone.see('What should Ruvo do?');
  await phone.back();
  await phone.see('2 chats');
});

test('a chat that is pressed twice opens once', async ({ start }) => {
  const phone = start();
  await openChats(phone);
  // The view is looked up once and pressed twice. A second search by name could come after the
  // chat has opened, and would then no longer press the same row.
  const row = await phone.until((views) => find(views, /^A name for the boat/, 'link'), 'The chat');
  await phone.press(row);
  await phone.press(row);
  await phone.see('Kingfisher.');
  // One step back must be enough to reach the list. Had the chat opened twice, its second screen
  // would still be in front.
  await phone.back();
  await phone.see('Summer opening hours');
});

/** What is drawn, and can't be seen yet. */
const hiddenIn = (views: View[]): string[] =>
  views.flatMap((view) => (view.opacity === 0 ? rawText(view) : hiddenIn(view.children)));

test('a chat doesn’t stay hidden because an answer grows in it', async ({ start, control }) => {
  const { sessionId } = await control.longChat(8);
  const phone = start();
  await signIn(phone);
  await control.speed(5);
  await control.startRun(sessionId, 'Write a long answer');
  await phone.openLink(`ruvo://session/${sessionId}`);
  // Collects the different texts in which the message was found while invisible. Digits are
  // dropped, so a counter that goes from 3 to 4 adds no entry, but an answer that grows while
  // hidden adds one with each new piece. Fewer than three entries means that the chat was shown
  // soon.
  const hidden = new Set<string>();
  await phone.until((views) => {
    // Seconds are counted meanwhile.
    for (const text of hiddenIn(views))
      if (text.includes('Write a long answer')) hidden.add(text.replace(/\d/g, ''));
    return texts(views).includes('Write a long answer');
  }, 'The chat');
  expect(hidden.size).toBeLessThan(3);
});

test('a switch between light and dark takes nobody from what they read', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  const { sessionId } = await control.longChat(40);
  await phone.openLink(`ruvo://session/${sessionId}`);
  const list = (views: View[]) =>
    [...visible(views)]
      .find(({ view }) => /^Answer \d/.test(rawText(view)))
      ?.above.find(({ name }) => name === 'RCTScrollView');
  // Kept for its tag: after the switch, a list with another tag shows that the screen was built
  // anew. Without that wait, the place could be compared on the old list, which proves nothing.
  const before = await phone.until(list, 'The chat');
  await phone.see('Answer 20.');
  await phone.scroll(before, 2500);
  await phone.see('Answer 8.');
  // The list measures what has come into sight.
  await sleep(500);
  const place = await phone.box('Answer 8.');
  await phone.setDark(true);
  await phone.until((views) => list(views) && list(views)?.tag !== before.tag, 'The other look');
  await expect.poll(() => phone.box('Answer 8.')).toEqual(place);
});

test('a message that is written anew takes its place, though the app ends before the server hears of it', async ({
  start,
  control,
}) => {
  const phone = start();
  await openChats(phone);
  await phone.press(/^A name for the boat/, 'link');
  await phone.press('We need a name for a small blue sailing boat. One word.', 'button', 500);
  await phone.press(/^Edit/);
  // The edit gets no answer from the server, so it has to survive in the outbox. The poll waits
  // until the entry there also names the message it replaces; a kill before that could lose the
  // edit.
  await control.fault({ kind: 'silence', on: '/rewind ' });
  await send(phone, 'We need a name for a canoe.');
  const outbox = async () => new Map((await phone.kept()).items).get('ostrel.outbox.v1');
  await expect.poll(outbox).toMatch(/"replaces":\{"id"/);

  const next = start({ kept: await phone.kill() });
  await next.press(/^A name for the boat/);
  await next.see('We need a name for a canoe.');
  await next.miss('We need a name for a small blue sailing boat. One word.');
  await next.miss('Kingfisher.');
});

test('of hundreds of steps those are drawn that somebody may soon see', async ({ start, control }) => {
  const phone = start();
  await signIn(phone);
  const { sessionId } = await control.longChat(2, 700);
  await phone.openLink(`ruvo://session/${sessionId}`);
  await phone.press('700 steps', 'button');
  // The first step shows that the list has opened. Without it, the absence of the hundredth would
  // also hold for a list that is still closed.
  await phone.see('Read 1.md');
  await phone.miss('Read 100.md');
});
