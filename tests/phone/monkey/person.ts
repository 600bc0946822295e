// What an impatient person does with the app. Teach it here what new screens offer.
import { QUIZ_ID, TEST_ID } from '@ruvo/local-service/learning/material';
import { PAIR_CODES } from '@ruvo/local-service/pairing';
import { SEEDED } from '@ruvo/local-service/seed';
import { sleep } from '../device/running-app';
import { isField, nameOf, type Seen, targets, visible } from '../device/screen';
import type { Point, View } from '../messages';
import { pick } from './chance';
import { foresee, SENDS } from './fate';
import type { Life, Step } from './life';
import { inShort, marksIn, writeText } from './writing';

const SIGN_IN = [
  ['Email', SEEDED.email],
  ['Password', SEEDED.password],
] as const;

/** What belongs into these fields. */
const KNOWN = new Map<string, string>([...SIGN_IN, ['Code on that computer', PAIR_CODES.good]]);

const LINKS = [
  'ruvo://',
  'ruvo://session/new',
  'ruvo://session/none',
  'ruvo://sessions',
  'ruvo://w/none',
  'ruvo://session/%00%E0%A4%A',
  'ruvo://settings',
  'ruvo://settings/unknown?x=%',
  'ruvo://settings/account?password=cleared',
  'ruvo://settings/approvals?focus=limits&at=1',
  'ruvo://settings/notifications',
  'ruvo://settings/devices',
  'ruvo://settings/credentials',
  'ruvo://settings/danger',
  'ruvo://activity',
  'ruvo://creating',
  'ruvo://scan',
  'ruvo://computers',
  'ruvo://computers/pair',
  `ostrel://pair?code=${PAIR_CODES.good}`,
  `morvane:///pair?code=${PAIR_CODES.used}`,
  'ruvo://payments/history',
  'ruvo://payments/methods',
  'ruvo://learn/review',
  'ruvo://shopify',
  'ruvo://shopify/agents',
  'ruvo://shopify/history?storeId=none',
  `ruvo://learn/quiz/${QUIZ_ID}`,
  `ruvo://learn/quiz/${TEST_ID}`,
  'ruvo://sign-in',
  'ruvo://auth/callback?code=1&state=2',
  'ruvo://open?q=What%20now',
  'morvane://ask?text=%D9%85%D8%B1%D8%AD%D8%A8%D8%A7%20%F0%9F%AB%A0',
  `morvane://ask?text=${'long%20'.repeat(2000)}`,
  'https://ruvo.example/app?s=none',
  'https://ruvo.example/somewhere',
];

const inWords = ({ view }: Seen) => inShort(nameOf(view));
/** What it is called whatever goes on there: a chat without its last message. */
const identity = ({ view }: Seen) => nameOf(view).split('. ', 1)[0] ?? '';

const targetsNow = async ({ phone }: Life) => targets(await phone.look());
const fieldsNow = async (life: Life) => (await targetsNow(life)).filter(({ view }) => isField(view));
const buttonsNow = async (life: Life) => (await targetsNow(life)).filter(({ view }) => !isField(view));

/** What can be pressed once the screen has come to rest, which it may never do. */
async function buttonsAtRest(life: Life): Promise<Seen[]> {
  const namesOf = (buttons: Seen[]) => buttons.map(identity).join('\n');
  let buttons = await buttonsNow(life);
  for (let looks = 0; looks < 8; looks++) {
    await sleep(60);
    const before = namesOf(buttons);
    buttons = await buttonsNow(life);
    if (namesOf(buttons) === before) break;
  }
  return buttons;
}

async function press(life: Life, button: Seen, ms: number) {
  const happened = foresee(life, await life.phone.look(), button);
  await life.phone.press(button.view, undefined, ms);
  happened();
}

/** Presses one of them. */
async function pressAny(life: Life, ms: number, buttons?: Seen[]): Promise<Seen | undefined> {
  const button = pick(life.seed, buttons ?? (await buttonsAtRest(life)), identity);
  if (button) await press(life, button, ms);
  return button;
}

/** Writes into a field. What stood there is gone. */
async function write({ phone, written }: Life, field: View, text: string) {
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
    if (!field) return;
    await phone.type(field.view, text);
  }
  const button = (await buttonsNow(life)).find(({ view }) => nameOf(view) === 'Sign in');
  if (!button) return;
  await phone.press(button.view);
  const waits = async () => (await fieldsNow(life)).some(({ view }) => nameOf(view) === 'Email');
  for (let looks = 0; looks < 20 && (await waits()); looks++) await sleep(100);
  return 'sign in';
};

const pressOnce: Step = async (life) => {
  const button = await pressAny(life, 60);
  return button && `press ${inWords(button)}`;
};

const pressTwice: Step = async (life) => {
  const button = await pressAny(life, 20);
  if (!button) return;
  // Before the screen can have changed.
  await life.phone.press(button.view, undefined, 20);
  return `press ${inWords(button)} twice`;
};

const hold: Step = async (life) => {
  const button = await pressAny(life, 700);
  return button && `hold ${inWords(button)}`;
};

const openChat: Step = async (life) => {
  const leads = ({ view }: Seen) => view.role === 'link' || nameOf(view) === 'New chat';
  const button = await pressAny(life, 60, (await buttonsAtRest(life)).filter(leads));
  return button && `press ${inWords(button)}`;
};

const say: Step = async (life) => {
  const field = (await fieldsNow(life)).find(({ view }) => nameOf(view) === 'Message');
  if (!field) return openChat(life);
  const text = writeText(life.seed, life.mark);
  await write(life, field.view, text);
  const send = (await buttonsNow(life)).find(({ view }) => SENDS.test(nameOf(view)));
  if (!send) return `write ${inShort(text)} into "Message"`;
  await press(life, send, 30);
  return `say ${inShort(text)}`;
};

const dictate: Step = async (life) => {
  const isMicrophone = ({ view }: Seen) => ['Dictate', 'Hold to talk', 'Ruvo'].includes(nameOf(view));
  const microphone = pick(`${life.seed} microphone`, (await buttonsNow(life)).filter(isMicrophone), inWords);
  if (!microphone) return;
  const ms = pick(life.seed, [100, 600, 1500])!;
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
  const name = pick(life.seed, ['a.txt', 'b.png', 'c.exe'])!;
  const size = pick(`${life.seed} size`, [0, 900, 3_000_000])!;
  await life.phone.choose({ name, mime: '', size });
  const picker = await pressNamed(pick(`${life.seed} picker`, [/^Files/, /^Photos/])!);
  return picker && `attach ${name} of ${size} bytes`;
};

const fillIn: Step = async (life) => {
  const field = pick(life.seed, await fieldsNow(life), inWords);
  if (!field) return;
  const text = KNOWN.get(nameOf(field.view)) ?? writeText(life.seed, life.mark);
  await write(life, field.view, text);
  return `write ${inShort(text)} into ${inWords(field)}`;
};

const submit: Step = async (life) => {
  const field = pick(life.seed, await fieldsNow(life), inWords);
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

const followLink: Step = async ({ phone, seed }) => {
  const url = pick(seed, LINKS)!;
  await phone.openLink(url);
  return `open ${inShort(url)}`;
};

const shake: Step = async ({ phone }) => {
  await phone.shake();
  return 'shake';
};

const changeLight: Step = async (life) => {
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
  [dictate, 3],
  [attach, 4],
  [openChat, 6],
  [fillIn, 5],
  [submit, 2],
  [drag, 5],
  [scroll, 3],
  [pullToRefresh, 2],
  [goBack, 8],
  [followLink, 4],
  [shake, 2],
  [changeLight, 2],
  [leave, 4],
  [restart, 4],
  [wait, 4],
];
