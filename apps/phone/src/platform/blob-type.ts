// A tab that is opened on a blob runs as the app itself, and could read all that it keeps. So blobs only get types in which
// nothing runs.

import { extensionOf, fileKindOf } from '@ruvo/client/files/file-kinds';

const PLAIN_TEXT = 'text/plain;charset=utf-8';

const TYPES: ReadonlyMap<string, string> = new Map([
  ['pdf', 'application/pdf'],
  ['png', 'image/png'],
  ['jpg', 'image/jpeg'],
  ['jpeg', 'image/jpeg'],
  ['gif', 'image/gif'],
  ['webp', 'image/webp'],
  ['avif', 'image/avif'],
  ['bmp', 'image/bmp'],
  ['mp3', 'audio/mpeg'],
  ['m4a', 'audio/mp4'],
  ['aac', 'audio/aac'],
  ['wav', 'audio/wav'],
  ['flac', 'audio/flac'],
  ['ogg', 'audio/ogg'],
  ['oga', 'audio/ogg'],
  ['opus', 'audio/ogg'],
  ['weba', 'audio/webm'],
  ['mp4', 'video/mp4'],
  ['m4v', 'video/mp4'],
  ['mov', 'video/mp4'],
  ['webm', 'video/webm'],
  ['ogv', 'video/ogg'],
]);
const HARMLESS = new Set(TYPES.values());

const DOWNLOADED = 'application/octet-stream';

/** The type under which a browser may keep a file, whatever it is said to be. */
export function blobTypeOf(name: string, mime: string): string {
  const type = mime.split(';', 1)[0]?.trim().toLowerCase() ?? '';
  const known = TYPES.get(extensionOf(name)) ?? (HARMLESS.has(type) ? type : undefined);
  if (known) return known;
  return ['text', 'code'].includes(fileKindOf(name, type)) ? PLAIN_TEXT : DOWNLOADED;
}

/** Whether a tab shows it, rather than saving it. */
export const opensInTab = (name: string, mime: string) => blobTypeOf(name, mime) !== DOWNLOADED;

export const isDrawing = (name: string, mime: string) =>
  extensionOf(name) === 'svg' || mime.startsWith('image/svg');
