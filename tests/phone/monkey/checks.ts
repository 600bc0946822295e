// What must hold after each step, whatever happened.
import { availableParallelism, loadavg } from 'node:os';
import { sleep } from '../device/running-app';
import { find, nameOf, type Seen, targets, texts } from '../device/screen';
import type { View } from '../messages';
import { type Life, Trouble } from './life';
import { signIn } from './person';
import { marksIn } from './writing';

const ANSWER_MS = 1000;
/** A screen that waits for the assistant's computer offers a way on after 6 seconds. */
const WAY_MS = 9000;
const HOME_MS = 60_000;
const READING_MS = 800;

/** Words that programmers write for each other. */
const TECHNICAL =
  /\bundefined\b|\bNaN\b|\[object |(?<!Export as )JSON|Unexpected (token|end|character)|Cannot (read|convert)|not a function|expected (string|object|number)|<html>/;
const CRASHED = /^(Something went wrong( on this screen)?|Reload Ruvo AI)$/;
const WAY_ON =
  /^(Menu|Back|Close|Close menu|Go to Home|Email|Use a different email|Continue\. .*|Not now|Done)$/;

/** The phone's own dialogs close with any button. */
const leadsOn = ({ view }: Seen) => view.tag < 0 || WAY_ON.test(nameOf(view));
const onScreen = (views: View[]) => texts(views).join(' | ').slice(-600);

/** How many times longer everything takes while others use the machine, too. */
const slowness = () => Math.max(1, (loadavg()[0] ?? 0) / availableParallelism());

/** Fails when it takes too long for this machine. */
export function within<T>(ms: number, work: Promise<T>, what: string): Promise<T> {
  const begun = Date.now();
  let timer: NodeJS.Timeout;
  const late = new Promise<never>((_resolve, reject) => {
    const check = () => {
      const left = begun + ms * slowness() - Date.now();
      if (left > 0) timer = setTimeout(check, left);
      else reject(new Trouble(`${what} takes more than ${ms / 1000} seconds`));
    };
    timer = setTimeout(check, ms);
  });
  return Promise.race([work, late]).finally(() => clearTimeout(timer));
}

/** Gives all that is wrong at this moment. */
export async function troublesNow(life: Life): Promise<string[]> {
  const { phone } = life;
  const found = phone.faults
    .splice(0)
    .map(
      ({ what, text, stack }) =>
        `${what}: ${text.slice(0, 600)}\n${stack.split('\n').slice(1, 7).join('\n')}`,
    );
  if (!phone.isInFront()) phone.setInFront(true);

  const begun = Date.now();
  let views = await within(20_000, phone.look(), 'An answer of the app');
  const took = Date.now() - begun;
  // A busy machine says nothing of the app's speed.
  if (took > ANSWER_MS && slowness() === 1) found.push(`slow: the app answered after ${took} ms`);

  const lines = texts(views);
  if (lines.some((line) => CRASHED.test(line))) found.push(`a crash view: ${onScreen(views)}`);
  // What was written or answered in a chat may say anything.
  const technical = lines.find((line) => TECHNICAL.test(line) && marksIn(line).length === 0);
  if (technical) found.push(`technical words on screen: ${technical.slice(0, 200)}`);
  const isSignedOut = lines.some((line) => line.startsWith('You were signed out on this device.'));
  if (isSignedOut && !life.isSignedOut) {
    found.push('signed out without having asked for it');
    for (const message of life.written.values()) message.dropped = true;
  }
  life.isSignedOut = isSignedOut;

  while (!targets(views).some(leadsOn)) {
    if (Date.now() - begun > WAY_MS) {
      const names = targets(views).map(({ view }) => nameOf(view));
      found.push(`no way on: ${names.join(', ') || 'nothing to press'} | ${onScreen(views)}`);
      break;
    }
    await sleep(100);
    views = await phone.look();
  }
  return found;
}

const has = (views: View[], ...names: string[]) => {
  const there = targets(views).map(({ view }) => nameOf(view));
  return names.every((name) => there.includes(name));
};
const isHome = (views: View[]) => has(views, 'Menu', 'Ruvo');
const showsChats = (views: View[]) =>
  has(views, 'Menu', 'New chat') && !has(views, 'Close menu') && texts(views).includes('Chats');
const asksToSignIn = (views: View[]) =>
  texts(views).some((line) => /^Sign in( to Ruvo| with a .*)?$/.test(line));
/** One of the phone's own dialogs is open. */
const isAsked = (views: View[]) => targets(views).some(({ view }) => view.tag < 0);
const linkToChats = (views: View[]) => find(views, /^Chats(,|$)/, 'link');
/** The way past a sheet that came by itself, or a question before a screen is left. */
const wayPast = (views: View[]) =>
  targets(views).find(({ view }) =>
    (view.tag < 0 ? /^(Leave|Discard)\b/ : /^(Later|Decline)$/).test(nameOf(view)),
  )?.view;

/** Goes to the chats, signing in where that is needed. */
export async function goToChats(life: Life) {
  const { phone } = life;
  let views = await phone.look();
  for (const begun = Date.now(); !showsChats(views); views = await phone.look()) {
    if (Date.now() - begun > HOME_MS) throw new Trouble(`no way to the chats: ${onScreen(views)}`);
    if (asksToSignIn(views)) {
      await signIn(life);
      await sleep(1000);
      continue;
    }
    const way = wayPast(views);
    if (way) {
      await phone.press(way);
      await sleep(300);
      continue;
    }
    if (isHome(views)) {
      await phone.press('Menu', 'button');
      await sleep(300);
      continue;
    }
    const link = linkToChats(views);
    if (link) {
      await phone.press(link);
      // The menu takes a moment to close, and "back" would already mean the chats.
      await phone.until((now) => has(now, 'Menu') || isAsked(now) || wayPast(now), 'The end of the menu');
      // What is pressed there at once is taken for a second press on the menu.
      await sleep(500);
      continue;
    }
    // What is closed before it can be read comes again.
    if (isAsked(views)) await sleep(READING_MS);
    await phone.back();
    await sleep(100);
    if (phone.isInFront()) continue;
    // Who goes back from a top-level screen leaves the app.
    phone.setInFront(true);
    await sleep(500);
    const now = await phone.look();
    if (!has(now, 'Menu') && !wayPast(now) && !asksToSignIn(now))
      throw new Trouble(`back leads out of the app: ${onScreen(now)}`);
  }
}
