// What a card says of a file below its name.

import { type FileKind, fileKindLabel, knownKind } from '@ruvo/client/files/file-kinds';
import type { FileInfo } from '@ruvo/client/files/file-types';
import { formatBytes } from '@ruvo/client/files/format-bytes';
import { inOwnDigits } from '#/i18n/digits';
import { joined } from '#/i18n/joined';
import { tr, trn } from '#/i18n/lookup';

/**
 * An archive has a text key of its own here. The other kinds use the label that fileKindLabel
 * gives them.
 */
export const kindName = (kind?: string | null): string =>
  tr(knownKind(kind) === 'archive' ? 'Archive¦file' : fileKindLabel(kind));

/**
 * Number and unit are held together by a no-break space, so that a narrow card doesn't break the
 * line between "1.5" and "KB".
 */
const kindThenSize = (kind: string, bytes?: number) => [
  kindName(kind),
  inOwnDigits(formatBytes(bytes)).replace(' ', '\u00A0'),
];

export const kindAndSize = (kind: string, bytes?: number) => joined(...kindThenSize(kind, bytes));

/**
 * Only kinds that don't count in pages stand here. The rest fall back to pages, so an unknown kind
 * with 2 reads "2 pages".
 */
const PAGES: Partial<Record<FileKind, string>> = {
  presentation: 'one:{n} slide|other:{n} slides',
  spreadsheet: 'one:{n} sheet|other:{n} sheets',
};

const pagesText = (kind: string, pages: number) =>
  trn(pages, PAGES[knownKind(kind)] ?? 'one:{n} page|other:{n} pages');

/**
 * A count of zero is left out like a missing one: an empty PDF reads "PDF · 0 B", without "0
 * pages".
 */
export const factsOf = ({ kind, size, pages }: FileInfo) =>
  joined(...kindThenSize(kind, size), pages ? pagesText(kind, pages) : null);

/** With the size of the picture itself. */
export const pictureFacts = ({ kind, size, width, height }: FileInfo) =>
  joined(...kindThenSize(kind, size), width && height ? `${width}×${height}` : null);
