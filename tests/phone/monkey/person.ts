// What an impatient person does with the app. Teach it here what new screens offer.
import { OPEN_CLASS } from '@ruvo/local-service/learning/homework';
import { PAIR_CODES } from '@ruvo/local-service/pairing';
import { SEEDED } from '@ruvo/local-service/seed';
import { sleep } from '../device/running-app';
import { isField, nameOf, type Seen, targets, visible } from '../device/screen';
import type { Point, View } from '../messages';
import { chance, pick } from './chance';
import { foresee, SENDS } from './fate';
import type { Life, Step } from './life';
import { LINKS } from './links';
import { inShort, marksIn, writeAnswer, writeText } from './writing';

/**
 * Each pair is a field's name and the text for it. The names must equal what nameOf gives for the
 * fields, as signIn compares them exactly, and fillIn finds the same pairs through KNOWN.
 */
const SIGN_IN = [
  ['Email', SEEDED.email],
  ['Password', SEEDED.password],
] as const;

/** What belongs into these fields. */
const KNOWN = new Map<string, string>([
  ...SIGN_IN,
  ['Code on that computer', PAIR_CODES.good],
  ['Class code', OPEN_CLASS.code],
]);

/** Buttons that open one of the phone's pickers. */
const PICKS = /^(Files|Photos|Choose from photos|Choose photos instead)/;

/** A message as the chat shows it: nothing else there begins with its mark or ends with it. */
const OWN_MESSAGE = /^~\d+~|~\d+~$/;

/**
 * Serves both the story of a life and, in several steps, as the key by which pick tells views
 * apart.
 */
const inWords = ({ view }: Seen) => inShort(nameOf(view));
/** What it is called whatever goes on there: a chat without its last message. */
const identity = ({ view }: Seen) => nameOf(view).split('. ', 1)[0] ?? '';

/**
 * Looks at the phone anew on each call. Steps call it, or one of the two below, again after each
 * change, because views found earlier may no longer be on screen.
 */
const targetsNow = async ({ phone }: Life) => targets(await phone.look());
const fieldsNow = async (life: Life) => (await targetsNow(life)).filter(({ view }) => isField(view));
const buttonsNow = async (life: Life) => (await targetsNow(life)).filter(({ view }) => !isField(view));

/** What can be pressed once the screen has come to rest, which it may never do. */
async function buttonsAtRest(life: Life): Promise<Seen[]> {
  // Compares identities, not full names, so a chat whose last message keeps changing doesn't count
  // as movement.
  const namesOf = (buttons: Seen[]) => buttons.map(identity).join('\n');
  let buttons = await buttonsNow(life);
  // Two equal looks in a row end the wait. After eight rounds, about half a second of sleep plus
  // the looks, the newest list is given even if the screen still moves.
  for (let looks = 0; looks < 8; looks++) {
    await sleep(60);
    const before = namesOf(buttons);
    buttons = await buttonsNow(life);
    if (namesOf(buttons) === before) break;
  }
  return buttons;
}

async function press(life: Life, button: Seen, ms: number) {
  const { phone, seed } = life;
  // The look must come before the press, which may change the screen. What foresee returns is
  // called only once the press has gone through, so a press that throws is never counted as
  // happened.
  const happened = foresee(life, await phone.look(), button);
  if (PICKS.test(nameOf(button.view))) {
    // The file has to lie ready before the press, since a picker takes what is chosen when it
    // opens. The size has a seed of its own, so it doesn't hang on the name.
    const name = pick(seed, ['a.txt', 'b.png', 'c.exe'])!;
    const size = pick(`${seed} size`, [0, 900, 3_000_000])!;
    await phone.choose({ name, mime: '', size });
  }
  await phone.press(button.view, undefined, ms);
  happened();
}

/** Presses one of them. */
async function pressAny(life: Life, ms: number, buttons?: Seen[]): Promise<Seen | undefined> {
  // With no buttons to pick from, nothing is pressed and undefined goes back; steps hand that on
  // to say that they did nothing.
  const button = pick(life.seed, buttons ?? (await buttonsAtRest(life)), identity);
  if (button) await press(life, button, ms);
  return button;
}

/** Writes into a field. What stood there is gone. */
async function write({ phone, written }: Life, field: View, text: string) {
  // Marks that were never recorded, such as those typed by other means, fall on a throwaway
  // object. This runs before the new marks are set, so a mark that stands in both texts ends with
  // a fresh record, not a dropped one.
  for (const mark of marksIn(field.text)) Object.assign(written.get(mark) ?? {}, { dropped: true });
  for (const mark of marksIn(text))
    written.set(mark, { text, field: nameOf(field), sent: false, dropped: false, again: 0 });
  await phone.type(field, text);
}

/** People who are signed out sign in again before long. */
export const signIn: Step = async (life) => {
  const { phone } = life;
  const fields = await fieldsNow(life);
  for (const [name, text] of SIGN_IN) {
    const field = fields.find(({ view }) => nameOf(view) === name);
    // A missing field means that this isn't the sign-in screen, and the step gives undefined.
    if (!field) return;
    await phone.type(field.view, text);
  }
  const button = (await buttonsNow(life)).find(({ view }) => nameOf(view) === 'Sign in');
  if (!button) return;
  await phone.press(button.view);
  const waits = async () => (await fieldsNow(life)).some(({ view }) => nameOf(view) === 'Email');
  // Waits up to 20 times 100 ms for the Email field to go. The step counts as done either way, so
  // callers can't take its answer as proof of being signed in.
  for (let looks = 0; looks < 20 && (await waits()); looks++) await sleep(100);
  return 'sign in';
};

const pressOnce: Step = async (life) => {
  const button = await pressAny(life, 60);
  return button && `press ${inWords(button)}`;
};

const pressTwice: Step = async (life) => {
  // The first press goes through foresee, while the second is sent straight to the phone with the
  // same view. Looking again in between would take time and could find another screen.
  const button = await pressAny(life, 20);
  if (!button) return;
  // Before the screen can have changed.
  await life.phone.press(button.view, undefined, 20);
  return `press ${inWords(button)} twice`;
};

const hold: Step = async (life) => {
  // 700 ms is beyond the 500 ms after which React Native's Pressable takes a touch for a long
  // press by default.
  const button = await pressAny(life, 700);
  return button && `hold ${inWords(button)}`;
};

const openChat: Step = async (life) => {
  // Links count whatever their name. Steps that need a chat, such as say, fall back on this one
  // when no Message field is there.
  const leads = ({ view }: Seen) => view.role === 'link' || nameOf(view) === 'New chat';
  const button = await pressAny(life, 60, (await buttonsAtRest(life)).filter(leads));
  return button && `press ${inWords(button)}`;
};

const say: Step = async (life) => {
  const field = (await fieldsNow(life)).find(({ view }) => nameOf(view) === 'Message');
  if (!field) return openChat(life);
  const text = writeText(life.seed, life.mark);
  await write(life, field.view, text);
  // Looked up only after writing, because the buttons may differ once the field holds text.
  // Without a send button the text stays in the field, recorded as not sent.
  const send = (await buttonsNow(life)).find(({ view }) => SENDS.test(nameOf(view)));
  if (!send) return `write ${inShort(text)} into "Message"`;
  await press(life, send, 30);
  return `say ${inShort(text)}`;
};

/** Comes back to a message that waits, or was sent. */
const rewrite: Step = async (life) => {
  const pressed = async (name: RegExp, ms: number) =>
    pressAny(
      life,
      ms,
      (await buttonsAtRest(life)).filter(({ view }) => name.test(nameOf(view))),
    );
  // Fits "Edit", "Edit: lunch" and "Edit this message", but not "Edit queued message", which is
  // the name of a field below.
  const edit = /^Edit(:|$| this message)/;
  // An Edit button in sight is used at once. Otherwise one of the person's own messages is held
  // for 600 ms, and Edit is looked for again in what that opened. If either is missing, the step
  // ends without writing.
  const message =
    (await pressed(edit, 60)) ?? ((await pressed(OWN_MESSAGE, 600)) && (await pressed(edit, 60)));
  const fields = message && (await fieldsNow(life));
  const field = fields?.find(({ view }) => /^(Edit queued message|Message)$/.test(nameOf(view)));
  if (!field) return;
  const text = writeText(life.seed, life.mark);
  await write(life, field.view, text);
  return `change a message to ${inShort(text)}`;
};

const sendNowAndGo: Step = async (life) => {
  const button = (await buttonsNow(life)).find(({ view }) => nameOf(view) === 'Send now');
  // It stands beside what was said while Ruvo is busy.
  if (!button) return say(life);
  await press(life, button, 60);
  // Nothing waits for what the press set off, so the screen may be left while the message is still
  // on its way.
  await life.phone.back();
  return 'send now, and go back';
};

/** Its chat may be open already: then it has two screens. */
const openAgain: Step = async ({ phone, control }) => {
  // Takes the chat from the service's newest message, not from the screen, so it works wherever
  // the app is. Before the first message there is none.
  const chat = (await control.messages()).at(-1)?.sessionId;
  if (!chat) return;
  await phone.openLink(`ruvo://session/${chat}`);
  return 'open the last chat by a link';
};

const dictate: Step = async (life) => {
  const isMicrophone = ({ view }: Seen) => ['Dictate', 'Hold to talk', 'Ruvo'].includes(nameOf(view));
  const microphone = pick(`${life.seed} microphone`, (await buttonsNow(life)).filter(isMicrophone), inWords);
  if (!microphone) return;
  const ms = pick(life.seed, [100, 600, 1500])!;
  // Not awaited yet: the finger must still be down when the words come. With 600 ms, speech starts
  // after 300. Awaiting it further down keeps the next step from starting during the hold.
  const held = life.phone.press(microphone.view, undefined, ms);
  await sleep(ms / 2);
  await life.phone.say('and then some more');
  await held;
  return `hold ${inWords(microphone)} for ${ms} ms, and speak`;
};

const attach: Step = async (life) => {
  const pressNamed = async (name: RegExp) => {
    const button = (await buttonsAtRest(life)).find(({ view }) => name.test(nameOf(view)));
    if (button) await press(life, button, 60);
    return button;
  };
  if (!(await pressNamed(/^Attach$/))) return;
  // Both names fit PICKS, so press lays a file ready for the picker.
  const picker = await pressNamed(pick(`${life.seed} picker`, [/^Files/, /^Photos/])!);
  return picker && `attach from ${inWords(picker)}`;
};

const fillIn: Step = async (life) => {
  const field = pick(life.seed, await fieldsNow(life), inWords);
  if (!field) return;
  const writeAny = chance(`${life.seed} sense`) < 0.5 ? writeText : writeAnswer;
  // A known field gets its right text whatever the chance says. Otherwise half the texts come from
  // writeText and half from writeAnswer, which ignores the mark, so write keeps no record of
  // those.
  const text = KNOWN.get(nameOf(field.view)) ?? writeAny(life.seed, life.mark);
  await write(life, field.view, text);
  return `write ${inShort(text)} into ${inWords(field)}`;
};

/** Carries out what a field is for. */
const fillInAndGo: Step = async (life) => {
  // When no field was filled, no button is pressed either. When no fitting button is found, the
  // step still tells what was written.
  const words = await fillIn(life);
  if (!words) return;
  const goes = ({ view }: Seen) => /^(Add|Save|Create|Submit|Check|Ask|Join|Next|Done)/.test(nameOf(view));
  const button = await pressAny(life, 60, (await buttonsAtRest(life)).filter(goes));
  return button ? `${words}, and press ${inWords(button)}` : words;
};

const submit: Step = async (life) => {
  const field = pick(life.seed, await fieldsNow(life), inWords);
  // A submit goes straight to the phone without foresee, so the chat's own field is left to the
  // steps that press its button.
  if (!field || nameOf(field.view) === 'Message') return;
  await life.phone.submit(field.view);
  return `submit ${inWords(field)}`;
};

const WAYS: Point[] = [
  [250, 0],
  [-250, 0],
  [0, 300],
  [0, -300],
  [30, 20],
];

const drag: Step = async ({ phone, seed }) => {
  // The way is an offset from this point: from 5, 420 by 250, 0 the finger ends at 255, 420.
  const from: Point = [pick(seed, [5, 60, 200, 385])!, pick(`${seed} down`, [60, 200, 420, 620, 800])!];
  const way = pick(seed, WAYS)!;
  const speed = pick(seed, [0, 300, 2000])!;
  await phone.drag(from, way, speed);
  return `drag from ${from} by ${way} at ${speed}`;
};

const scroll: Step = async ({ phone, seed }) => {
  const lists = [...visible(await phone.look())].filter(({ view }) => view.name === 'RCTScrollView');
  const list = pick(seed, lists, ({ view }) => String(view.tag));
  if (!list) return;
  const y = pick(seed, [0, 150, 100_000]);
  await phone.scroll(list.view, y);
  return `scroll to ${y}`;
};

const pullToRefresh: Step = async ({ phone }) => {
  const refresher = [...visible(await phone.look())].find(({ view }) => /RefreshLayout/.test(view.name));
  if (!refresher) return;
  await phone.refresh(refresher.view);
  return 'pull to refresh';
};

const goBack: Step = async ({ phone }) => {
  await phone.back();
  return 'back';
};

/** Each life has a part of the app to which it comes back. */
const followLink: Step = async ({ phone, seed }) => {
  // The split gives a list of one, which the template turns into the seed's first word. Seeds "7
  // 12" and "7 13" both become "7 home", so all steps whose seeds begin alike share one home.
  const home = pick(`${seed.split(' ', 1)} home`, Object.keys(LINKS))!;
  const isAway = chance(`${seed} away`) < 0.4;
  // Four times in ten the link comes from all parts, the home among them, so being away can still
  // lead home.
  const url = pick(seed, isAway ? Object.values(LINKS).flat() : LINKS[home]!)!;
  await phone.openLink(url);
  return `open ${inShort(url)}`;
};

const CODES = ['WIFI:T:WPA;S:Café;P:secret;;', `https://ruvo.ai/app/devices?pair=${PAIR_CODES.good}`];

/** Photographs pages for a laptop that shows a code. */
const scanCode: Step = async ({ phone, control, seed }) => {
  const capture = `https://ruvo.ai/c/${await control.openCapture('Homework')}`;
  const isCamera = ({ view }: Seen) => view.name.endsWith('ExpoCamera');
  // Takes two turns: without a camera on screen this step only opens the capture link, and a later
  // one that finds the camera shows it a code.
  if (![...visible(await phone.look())].some(isCamera)) {
    await phone.openLink(capture);
    return 'photograph something for a laptop';
  }
  const code = pick(seed, [...CODES, capture], (text) => text.slice(0, 20))!;
  await phone.showCode(code);
  return `show the camera ${inShort(code)}`;
};

const answerNotice: Step = async ({ phone, seed }) => {
  const { shown, buttons } = (await phone.kept()).notices ?? { shown: [], buttons: [] };
  const [, notice] = pick(seed, shown, ([id]) => id) ?? [];
  if (!notice) return;
  const offered = new Map(buttons).get(notice.category ?? '') ?? [];
  // Undefined stands for pressing the notification itself. A notice with two buttons thus has
  // three outcomes to pick from, and one without buttons has just that.
  const button = pick(`${seed} button`, [undefined, ...offered.map(({ buttonTitle }) => buttonTitle)]);
  await phone.pressNotice(notice.title, button, 'yes, please');
  return `press ${button ?? 'the notification'} of ${inShort(notice.title)}`;
};

const shake: Step = async ({ phone }) => {
  await phone.shake();
  return 'shake';
};

const changeLight: Step = async (life) => {
  // Kept on the life, so the next call turns the light back.
  life.isDark = !life.isDark;
  await life.phone.setDark(life.isDark);
  return life.isDark ? 'dark' : 'light';
};

const leave: Step = async ({ phone, seed }) => {
  const ms = pick(seed, [50, 1000, 3000])!;
  await phone.setInFront(false);
  await sleep(ms);
  await phone.setInFront(true);
  return `leave for ${ms} ms`;
};

const restart: Step = async (life) => {
  await life.restart();
  return 'restart';
};

const wait: Step = async ({ seed }) => {
  const ms = pick(seed, [300, 1500, 4000])!;
  await sleep(ms);
  return `wait ${ms} ms`;
};

/** What people do, and how often. */
export const PERSON: [Step, number][] = [
  [pressOnce, 30],
  [pressTwice, 5],
  [hold, 2],
  [say, 22],
  [rewrite, 4],
  [sendNowAndGo, 4],
  [openAgain, 3],
  [dictate, 3],
  [attach, 4],
  [openChat, 6],
  [fillIn, 5],
  [fillInAndGo, 5],
  [submit, 4],
  [drag, 5],
  [scroll, 3],
  [pullToRefresh, 2],
  [goBack, 8],
  [followLink, 8],
  [scanCode, 2],
  [answerNotice, 3],
  [shake, 2],
  [changeLight, 2],
  [leave, 4],
  [restart, 4],
  [wait, 4],
];
