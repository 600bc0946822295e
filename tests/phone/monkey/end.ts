// The end of a life: everything is healthy again. Now the phone must show what the service has, and each
// message must stand in its chat once, or on screen as waiting.
import { sleep } from '../device/running-app';
import { isField, nameOf, targets, texts, visible } from '../device/screen';
import type { View } from '../messages';
import { goToChats } from './checks';
import { isEditing, linesIn, messagesIn } from './fate';
import { type Laptop, openLaptop, type StoredChat } from './laptop';
import type { Life } from './life';
import { troublesWithRecords } from './records';
import { emptyScreens } from './visits';
import { countOf, marksIn } from './writing';

/** How long runs may go on by themselves, and how long messages may take. */
const RUNS_MS = 5000;
const DELIVERY_MS = 12_000;
/** All calls may have to wait for a renewal of the tokens whose answer got lost. */
const LOAD_MS = 35_000;

/** What stands in these fields of a chat is kept until it is sent. */
const OUTLIVES = /^(Message|Edit queued message)$/;

const short = (text: string) => JSON.stringify(text.length > 70 ? `${text.slice(0, 60)}…` : text);

/** Gives all that is lost, doubled, or shown differently from what the service has. */
export async function troublesInTheEnd(life: Life): Promise<string[]> {
  const { phone, written } = life;
  await recover(life);
  const laptop = await openLaptop(life.server);
  const sent = [...written].filter(([, message]) => message.sent && !message.dropped);
  const missingIn = (chats: StoredChat[]) => {
    const there = new Set(chats.flatMap(({ said }) => said.flatMap(marksIn)));
    return sent.filter(([mark]) => !there.has(mark));
  };
  const late = missingIn(await untilDelivered(laptop, (chats) => missingIn(chats).length === 0));

  const found: string[] = [];
  /** What the screen says beside each message, by its mark. */
  const states = new Map<string, string>();
  const read = async () => {
    const views = await phone.look();
    for (const [mark, state] of statesIn(views)) states.set(mark, state);
    if (!isEditing(views)) return;
    // The chat's own draft waits behind the message that is edited.
    await phone.press('Cancel', 'button');
    await sleep(300);
    for (const [mark, state] of statesIn(await phone.look())) states.set(mark, state);
  };
  const lostDrafts = () =>
    [...written].flatMap(([mark, { text, field, sent, dropped }]) =>
      OUTLIVES.test(field) && !sent && !dropped && states.get(mark) !== DRAFT ? text : [],
    );
  for (const { id, title } of await laptop.chats()) {
    await phone.openLink(`ruvo://session/${id}`);
    const wrong = await compare(life, () => laptop.chat(id));
    found.push(...wrong.map((text) => `${text} in the chat ${short(title ?? '')}`));
    // The draft comes into its field a little later.
    if (lostDrafts().length > 0) await sleep(1500);
    await read();
    await phone.back();
  }
  await visitUnsentChats(life, read);

  const chats = await laptop.chats();
  const counts = countOf(chats.flatMap(({ said }) => said.flatMap(marksIn)));
  for (const [mark, { text, again }] of written) {
    const times = counts.get(mark) ?? 0;
    if (times > 1 + again) found.push(`sent ${times} times: ${short(text)}`);
  }
  const lost = missingIn(chats).map(([mark]) => mark);
  for (const [mark, { text }] of late) {
    const state = states.get(mark);
    if (!lost.includes(mark)) life.noteWaiting('sent as soon as its chat was opened');
    else if (state === undefined) found.push(`lost: ${short(text)}`);
    else if (state === '') found.push(`looks sent, and the service doesn't have it: ${short(text)}`);
    else life.noteWaiting(state);
  }
  for (const text of lostDrafts()) found.push(`a lost draft: ${short(text)}`);
  return [...found, ...(await troublesWithRecords(life, laptop)), ...(await emptyScreens(life))];
}

/** Mends the service and the signal, and goes to the chats. */
async function recover(life: Life) {
  const { phone, control } = life;
  await control.clearFaults();
  await control.instance('running');
  await control.speed(30);
  phone.setInFront(true);
  // Ends the requests that no answer will come to: the app itself gives them up to 90 seconds.
  await phone.setOffline(true);
  await sleep(300);
  await phone.setOffline(false);
  // Lists draw only what can be seen: now that is all of it.
  await phone.setHeight(1_000_000);
  await goToChats(life);
}

/** Waits until the service has all messages and rests, within reason. */
async function untilDelivered(laptop: Laptop, isAllThere: (chats: StoredChat[]) => boolean) {
  let chats = await laptop.chats();
  const begun = Date.now();
  while (!(isAllThere(chats) && chats.every(({ run }) => !run)) && Date.now() - begun < DELIVERY_MS) {
    // A message that a run has taken and not read yet is in no chat.
    if (Date.now() - begun > RUNS_MS) for (const { run } of chats) if (run) await laptop.stop(run);
    await sleep(500);
    chats = await laptop.chats();
  }
  return chats;
}

/** New chats that are to be about something, such as a class, in which words were left. */
async function begunAbout({ phone }: Life): Promise<string[]> {
  const { items } = await phone.kept();
  const drafts = items.find(([key]) => key === 'ostrel.drafts.v1')?.[1] ?? '{}';
  return Object.keys(JSON.parse(drafts)).flatMap((key) => {
    const [, about] = key.match(/^new-(%7B.*%7D)$/) ?? [];
    return about ? `new?${new URLSearchParams(JSON.parse(decodeURIComponent(about)))}` : [];
  });
}

/** Chats that the service doesn't know: those with unsent messages, and those that only a link names. */
async function visitUnsentChats(life: Life, read: () => Promise<void>) {
  const { phone } = life;
  for (const id of ['new', 'none', '%00%E0%A4%A', ...(await begunAbout(life))]) {
    await phone.openLink(`ruvo://session/${id}`);
    await sleep(1000);
    await read();
    await goToChats(life);
  }
  // A search shows only what it has found.
  await phone.type('Search chats', '');
  const unsent = async () => {
    // Also past what has come to lie over them.
    await goToChats(life);
    return targets(await phone.look()).filter(({ view }) => /Not sent yet/.test(nameOf(view)));
  };
  for (let at = 0; at < (await unsent()).length; at++) {
    await phone.press((await unsent())[at]!.view);
    await phone.until((views) => !messagesIn(views).next().done, 'An unsent message');
    await read();
  }
}

/** Waits until the open chat shows what the service has. Gives what is still wrong when that takes too long. */
async function compare({ phone }: Life, chatNow: () => Promise<Omit<StoredChat, 'title'>>) {
  for (const begun = Date.now(); ; await sleep(200)) {
    const views = await phone.look();
    const chat = await chatNow();
    const wrong = differences(views, chat);
    if (wrong.length === 0) return [];
    if (Date.now() - begun > LOAD_MS)
      return wrong.map((text, index) =>
        index > 0 ? text : `${text}\n${texts(views).join(' | ').slice(0, 1500)}\n`,
      );
  }
}

function differences(views: View[], { said, answers, run }: Omit<StoredChat, 'title'>): string[] {
  const wrong: string[] = [];
  const shown = countOf([...messagesIn(views)].map(({ text }) => text));
  for (const [text, times] of countOf(said)) {
    const there = shown.get(text) ?? 0;
    if (marksIn(text).length > 0 && there !== times)
      wrong.push(`shown ${there} times instead of ${times}: ${short(text)}`);
  }
  const last = plainWordsIn(answers.at(-1) ?? '');
  if (!texts(views).some((line) => line.includes(last))) wrong.push(`an answer isn't shown: ${short(last)}`);
  const isRunning = targets(views).some(
    ({ view }) => nameOf(view) === 'Stop' || view.accessibilityHint === 'Will send when Ruvo is done',
  );
  if (isRunning !== Boolean(run)) wrong.push(isRunning ? 'a run goes on only here' : 'a run is not shown');
  return wrong;
}

/** The longest part of an answer that looks the same however it is set. */
const plainWordsIn = (answer: string): string =>
  (answer.match(/[\p{L}\p{N} ,.?!]+/gu) ?? [])
    .map((part) => part.trim())
    .reduce((longest, part) => (part.length > longest.length ? part : longest), '');

const DRAFT = 'a draft';

/** The marks on screen, each with what is said about its message. */
function* statesIn(views: View[]): Generator<[string, string]> {
  for (const { text, state } of messagesIn(views)) for (const mark of marksIn(text)) yield [mark, state];
  for (const { view } of visible(views)) {
    if (isField(view)) for (const mark of marksIn(view.text)) yield [mark, DRAFT];
    // Those that wait for the assistant to have time.
    if (view.role !== 'listitem') continue;
    const [text, ...state] = linesIn(view);
    for (const mark of marksIn(text)) yield [mark, state.join(' | ')];
  }
}
