import { textOf, type Words } from './verbatim';

/** A sheet that closes with the news has gone by then. */
const BEGIN_AFTER = 250;
/** By then a screen reader knows the region. */
const SPEAK_AFTER = 100;
const GONE_AFTER = 5000;

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** Has the screen reader, if one is on, speak next. */
export async function announce(words: Words) {
  await pause(BEGIN_AFTER);
  // Readers speak what appears in a region that was there before, and only within the dialog that is open.
  const region = document.createElement('div');
  region.ariaLive = 'polite';
  region.style.cssText = 'position:fixed;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)';
  const [front = document.body] = [...document.querySelectorAll('[aria-modal=true]')].reverse();
  front.append(region);
  await pause(SPEAK_AFTER);
  region.textContent = textOf(words);
  await pause(GONE_AFTER);
  region.remove();
}
