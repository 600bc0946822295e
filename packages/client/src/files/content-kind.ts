// What the first bytes of a file look like, and whether its name promises the same.

import { extensionOf } from './file-kinds';

export type ContentKind =
  | 'pdf'
  | 'image'
  /** Sound, video, or a HEIC photo. */
  | 'media'
  /** Also an Office document. */
  | 'zip'
  /** An older Office document, or one with a password. */
  | 'ole'
  | 'text'
  | 'binary'
  | 'unknown';

export interface ContentMismatch {
  ext: string;
  expected: ContentKind;
  actual: Exclude<ContentKind, 'unknown'>;
}

/** So many bytes are enough to tell. */
export const CONTENT_HEAD_BYTES = 4096;

export const EXPECTED_CONTENT: ReadonlyMap<string, ContentKind> = new Map([
  ['pdf', 'pdf'],
  ['png', 'image'],
  ['jpg', 'image'],
  ['jpeg', 'image'],
  ['gif', 'image'],
  ['webp', 'image'],
  ['docx', 'zip'],
  ['xlsx', 'zip'],
  ['pptx', 'zip'],
]);

/** Null when the name promises nothing, or the truth. */
export function contentMismatch(name: string, head: Uint8Array): ContentMismatch | null {
  const ext = extensionOf(name);
  const expected = EXPECTED_CONTENT.get(ext);
  const actual = sniffContent(head);
  return expected && actual !== 'unknown' && actual !== expected ? { ext, expected, actual } : null;
}

/** The PDF header may follow some other bytes. */
const PDF_HEADER_MAX = 1024;

export function sniffContent(bytes: Uint8Array): ContentKind {
  if (bytes.length === 0) return 'unknown';
  const starts = (...start: number[]) => start.every((byte, index) => bytes[index] === byte);
  const has = (text: string, at = 0) =>
    Array.from(text).every((letter, index) => bytes[at + index] === letter.charCodeAt(0));

  for (let at = 0; at <= Math.min(bytes.length - 5, PDF_HEADER_MAX); at++) {
    if (bytes[at] === 0x25 && has('%PDF-', at)) return 'pdf';
  }
  if (starts(0x89, 0x50, 0x4e, 0x47) || starts(0xff, 0xd8, 0xff) || has('GIF8')) return 'image';
  if (has('RIFF') && has('WEBP', 8)) return 'image';
  if (has('BM') && bytes.length >= 14 && has('\0\0\0\0', 6)) return 'image';
  if (has('II*\0') || has('MM\0*')) return 'image';
  if (has('ftyp', 4)) return has('avif', 8) || has('avis', 8) ? 'image' : 'media';
  if (has('PK\x03\x04') || has('PK\x05\x06')) return 'zip';
  if (starts(0xd0, 0xcf, 0x11, 0xe0, 0xa1, 0xb1, 0x1a, 0xe1)) return 'ole';
  if (has('ID3') || has('OggS') || has('fLaC') || starts(0x1a, 0x45, 0xdf, 0xa3)) return 'media';
  if (has('RIFF') && (has('WAVE', 8) || has('AVI ', 8))) return 'media';
  const [first = 0, second = 0] = bytes;
  if (first === 0xff && second >= 0xe0 && second < 0xfe) return 'media';
  if (starts(0xff, 0xfe) || starts(0xfe, 0xff)) return 'text';
  return isText(bytes) ? 'text' : 'binary';
}

/** Tab, line feed, form feed, carriage return and escape. */
const TEXT_CONTROLS = [9, 10, 12, 13, 27];

/** Whether it reads as UTF-8 with hardly any control characters. The last character may be cut off. */
function isText(bytes: Uint8Array): boolean {
  let odd = 0;
  for (let at = 0; at < bytes.length; at++) {
    const byte = bytes[at] ?? 0;
    if (byte === 0) return false;
    if (byte < 32 && !TEXT_CONTROLS.includes(byte)) odd++;
    if (byte < 128) continue;
    for (let more = followers(byte); more > 0; more--) {
      const next = bytes[++at];
      if (next === undefined) return true;
      if (next >> 6 !== 0b10) return false;
    }
    if (followers(byte) === 0) return false;
  }
  return odd <= Math.max(2, bytes.length / 100);
}

/** How many bytes a character that begins so has after it; none for what begins no character. */
function followers(byte: number): number {
  if (byte >= 194 && byte <= 223) return 1;
  if (byte >= 224 && byte <= 239) return 2;
  return byte >= 240 && byte <= 244 ? 3 : 0;
}
