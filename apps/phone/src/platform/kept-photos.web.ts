// Photos that somebody has taken and not handed in yet. They outlive the page. A browser that has no place for them, or no
// room, keeps them until the page is closed.

import { addressOf } from './blob-addresses';

const BOX = 'ruvo.photos';

let last: Promise<unknown> = Promise.resolve();

/** One after the other: a photo may be deleted while it is still being written. */
function withBox<T>(use: (box: Cache) => Promise<T>): Promise<T | undefined> {
  const used = last.then(async () => use(await caches.open(BOX))).catch(() => undefined);
  last = used;
  return used;
}

const keyOf = (name: string) => `/${name}`;

/** Returns the photo's address from then on. */
export function keepPhoto(name: string, uri: string): string {
  void withBox(async (box) => box.put(keyOf(name), new Response(await (await fetch(uri)).blob())));
  return uri;
}

/** The photo's address, or null when it is gone. */
export async function findPhoto(name: string): Promise<string | null> {
  const blob = await withBox(async (box) => (await box.match(keyOf(name)))?.blob());
  return blob ? addressOf(blob) : null;
}

export const deletePhoto = async (name: string) => void (await withBox((box) => box.delete(keyOf(name))));

export const deletePhotos = async () => void (await withBox(() => caches.delete(BOX)));
