import { textOf, type Words } from './verbatim';

let region: HTMLElement | undefined;

// Screen readers speak what changes inside a live region. This one holds only announcements, out of sight.
function liveRegion() {
  if (region) return region;
  region = document.createElement('div');
  region.setAttribute('aria-live', 'polite');
  region.style.cssText = 'position:fixed;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)';
  document.body.append(region);
  return region;
}

/** Makes the screen reader, if one is on, speak at once. */
export function announce(words: Words) {
  const spoken = document.createElement('div');
  spoken.textContent = textOf(words);
  // A new element is spoken even when it says the same as the last one.
  liveRegion().replaceChildren(spoken);
}
