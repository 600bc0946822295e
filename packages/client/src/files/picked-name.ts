// Phones hand over photos under no name, or under one that says nothing.

import { nameStamp } from './name-stamp';

export const EXT_BY_MIME: ReadonlyMap<string, string> = new Map([
  ['image/jpeg', 'jpg'],
  ['image/png', 'png'],
  ['image/heic', 'heic'],
  ['image/heif', 'heif'],
  ['image/gif', 'gif'],
  ['image/webp', 'webp'],
  ['video/mp4', 'mp4'],
  ['video/quicktime', 'mov'],
  ['application/pdf', 'pdf'],
]);

interface PickedItem {
  fileName?: string | null;
  name?: string | null;
  uri: string;
  mimeType?: string | null;
}

/**
 * Thirty-six hex digits or hyphens before a dot, the shape of a UUID. Such a segment is no name
 * for people, but its extension may still be used.
 */
const MADE_UP = /^[0-9a-f-]{36}\./i;

/**
 * A given name wins, then the last segment of the URI if it has an extension and isn't made up.
 * Otherwise the name is built from the kind and the local time, such as
 * "photo-20300102-030405.jpg".
 */
export function pickedName({ fileName, name, uri, mimeType }: PickedItem, now = Date.now()): string {
  const given = (fileName ?? name)?.trim();
  if (given) return given;
  const segment = lastSegment(uri);
  const extension = /\.([a-z0-9]{2,5})$/i.exec(segment)?.[1]?.toLowerCase();
  if (extension && !MADE_UP.test(segment)) return segment;

  const mime = mimeType?.toLowerCase() ?? '';
  const what = mime.startsWith('video/') ? 'video' : 'photo';
  // A known MIME type outranks the extension in the URI, and "jpg" stands in when neither helps.
  return `${what}-${nameStamp(new Date(now))}.${EXT_BY_MIME.get(mime) ?? extension ?? 'jpg'}`;
}

function lastSegment(uri: string): string {
  // Query and fragment go first, since a slash in them would move the last segment.
  const segment = uri.split(/[?#]/, 1)[0]?.split('/').at(-1) ?? '';
  try {
    return decodeURIComponent(segment);
  } catch {
    // A stray percent sign makes decoding throw; the raw segment serves then.
    return segment;
  }
}
