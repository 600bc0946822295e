// Photographed pages: how many, how large, what they are called and what Ruvo could do with them.

import { nameStamp } from '@ruvo/client/files/name-stamp';
import { tr } from '#/i18n/lookup';
import type { ScanSuggestion } from '#/state/scan-draft';

/**
 * The default limit of addPage. useScan also works out from it how many pictures may still be
 * chosen, so both change together.
 */
export const MAX_SCAN_PAGES = 10;
/** The long edge of a page, in pixels. */
export const MAX_SCAN_EDGE = 2048;
/**
 * Handed to saveJpeg by prepare(), together with the size from fitScan.
 */
export const SCAN_QUALITY = 0.8;

/**
 * One page in the order in which it was added. The position is not stored here: the number in a
 * file's name comes from the index in the list.
 */
export interface ScanPage {
  uri: string;
  /** Pixels. */
  w: number;
  h: number;
  /** The picture itself, in a browser. */
  blob?: Blob;
}

/**
 * Returns a new array in both cases and leaves the given one alone, as React state needs. At the
 * limit the page is dropped silently, so it is up to the caller to tell anybody.
 */
export const addPage = (pages: readonly ScanPage[], page: ScanPage, limit = MAX_SCAN_PAGES): ScanPage[] =>
  pages.length >= limit ? [...pages] : [...pages, page];

/** What to resize a page to; null when it is small enough. */
export function fitScan(width: number, height: number, edge = MAX_SCAN_EDGE) {
  // A size of zero or less says nothing about the picture, so no resizing is asked for. An edge
  // equal to the limit passes too: 2048 × 1536 gives null.
  if (width <= 0 || height <= 0 || Math.max(width, height) <= edge) return null;
  // Names the long edge only: 4000 × 3000 gives a width of 2048, 3000 × 4000 a height of 2048. A
  // square goes by its width.
  return width >= height ? { width: edge } : { height: edge };
}

/** `page` counts from 1. */
export const scanFileName = (time: Date, page: number, pages: number): string =>
  `scan-${nameStamp(time)}${pages > 1 ? `-p${page}` : ''}.jpg`;

/**
 * The same six offers for any number of pages; only the wording follows the count. The receipt has
 * one text, since several pages may make up one receipt.
 */
export function pageSuggestions(pages: number): ScanSuggestion[] {
  // Chooses between whole sentences, because a translation can't be put together from a stem and
  // an ending.
  const ask = (one: string, several: string) => tr(pages > 1 ? several : one);
  return [
    {
      id: 'summarise',
      label: 'Summarise this',
      prompt: ask('Summarise this page.', 'Summarise these pages.'),
    },
    {
      id: 'text',
      label: 'Extract text',
      prompt: ask(
        'Extract all the text from this page, keeping the layout where it matters.',
        'Extract all the text from these pages, keeping the layout where it matters.',
      ),
    },
    {
      id: 'calendar',
      label: 'Add to calendar',
      prompt: ask(
        'If this page mentions an event or deadline, add it to my calendar. Show me the details before saving.',
        'If these pages mention an event or deadline, add it to my calendar. Show me the details before saving.',
      ),
    },
    {
      id: 'contact',
      label: 'Add to contacts',
      prompt: ask(
        'If this page has contact details, add them to my contacts. Show me first.',
        'If these pages have contact details, add them to my contacts. Show me first.',
      ),
    },
    {
      id: 'receipt',
      label: 'File this receipt',
      prompt: tr('This is a receipt. Pull out the store, date, total and items, and file it for me.'),
    },
    {
      id: 'translate',
      label: 'Translate',
      prompt: ask(
        'Translate this page into English and tell me which language it was in.',
        'Translate these pages into English and tell me which language they were in.',
      ),
    },
  ];
}
