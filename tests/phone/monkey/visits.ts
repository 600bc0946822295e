// Once all is well again, every part of the app must load.
import { sleep } from '../device/running-app';
import { nameOf, targets, texts, visible } from '../device/screen';
import type { View } from '../messages';
import { pick } from './chance';
import type { Life } from './life';
import { LINKS } from './links';

const SCREENS = 8;
const LOAD_MS = 35_000;

/**
 * Goes by the accessibility label, not by visible text, so a message that merely contains the word
 * doesn't count.
 */
const isLoading = (views: View[]) =>
  [...visible(views)].some(({ view }) => /Loading/.test(view.accessibilityLabel ?? ''));
const tryAgain = (views: View[]) => targets(views).find(({ view }) => nameOf(view) === 'Try again')?.view;

/** Goes to some screens, and gives those that stay empty. */
export async function emptyScreens({ phone, seed }: Life): Promise<string[]> {
  const places = Object.values(LINKS)
    .flat()
    .filter(
      (url) =>
        /^ruvo:/.test(url) &&
        !/none|unknown|memory|creating|scan|sign-in|auth|capture|submit|school/.test(url),
    );
  const found: string[] = [];
  for (let count = 0; count < SCREENS; count++) {
    // The count makes each visit's seed differ, yet the same place may come up twice.
    const url = pick(`${seed} visit ${count}`, places)!;
    await phone.openLink(url);
    await sleep(300);
    const begun = Date.now();
    let views = await phone.look();
    // A screen passes as soon as it neither loads nor offers another try. Until then it is looked
    // at about every half second, and "Try again" is pressed each time it shows, until 35 seconds
    // are over.
    for (; isLoading(views) || tryAgain(views); views = await phone.look()) {
      if (Date.now() - begun > LOAD_MS) {
        found.push(`${url} doesn't load: ${texts(views).join(' | ').slice(0, 600)}`);
        break;
      }
      const button = tryAgain(views);
      if (button) await phone.press(button);
      await sleep(500);
    }
  }
  return found;
}
