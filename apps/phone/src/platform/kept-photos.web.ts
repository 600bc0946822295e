// Photos that somebody has taken and not handed in yet. They outlive the page once they are written. Until then, and for good
// where a browser has no place for them or no room, it asks before it closes the page.

import { askToClose } from './ask-to-close';
import { addressOf } from './blob-addresses';

const BOX = 'ruvo.photos';

/** By name, what writes each photo that only this page has. */
const unkept = new Map<string, Promise<unknown>>();
let letClose: (() => void) | undefined;

function watchPage() {
  if (unkept.size > 0 === Boolean(letClose)) return;
  letClose?.();
  letClose = unkept.size > 0 ? askToClose() : undefined;
}

/** It may still be on its way into the box. */
async function forget(name: string) {
  const written = unkept.get(name);
  unkept.delete(name);
  watchPage();
  await written;
}

const withBox = <T>(use: (box: Cache) => Promise<T>) =>
  (async () => use(await caches.open(BOX)))().catch(() => undefined);

const keyOf = (name: string) => `/${name}`;

/** Returns the photo's address from then on. */
export function keepPhoto(name: string, uri: string): string {
  const writing = withBox(async (box) => {
    await box.put(keyOf(name), new Response(await (await fetch(uri)).blob()));
    unkept.delete(name);
    watchPage();
  });
  unkept.set(name, writing);
  watchPage();
  return uri;
}

/** The photo's address, or null when it is gone. */
export async function findPhoto(name: string): Promise<string | null> {
  const blob = await withBox(async (box) => (await box.match(keyOf(name)))?.blob());
  return blob ? addressOf(blob) : null;
}

export async function deletePhoto(name: string): Promise<void> {
  await forget(name);
  await withBox((box) => box.delete(keyOf(name)));
}

export async function deletePhotos(): Promise<void> {
  await Promise.all([...unkept.keys()].map(forget));
  await withBox(() => caches.delete(BOX));
}
