// Photographed pages: how many, how large, what they are called and what Ruvo could do with them.

import { nameStamp } from '@ruvo/client/files/name-stamp';
import type { ScanSuggestion } from '#/state/scan-draft';

export const MAX_SCAN_PAGES = 10;
/** The long edge of a page, in pixels. */
export const MAX_SCAN_EDGE = 2048;
export const SCAN_QUALITY = 0.8;

export interface ScanPage {
  uri: string;
  /** Pixels. */
  w: number;
  h: number;
  /** The picture itself, in a browser. */
  blob?: Blob;
}

export const addPage = (pages: readonly ScanPage[], page: ScanPage, limit = MAX_SCAN_PAGES): ScanPage[] =>
  pages.length >= limit ? [...pages] : [...pages, page];

/** What to resize a page to; null when it is small enough. */
export function fitScan(width: number, height: number, edge = MAX_SCAN_EDGE) {
  if (width <= 0 || height <= 0 || Math.max(width, height) <= edge) return null;
  return width >= height ? { width: edge } : { height: edge };
}

/** `page` counts from 1. */
export const scanFileName = (time: Date, page: number, pages: number): string =>
  `scan-${nameStamp(time)}${pages > 1 ? `-p${page}` : ''}.jpg`;

export function pageSuggestions(pages: number): ScanSuggestion[] {
  const these = pages > 1 ? 'these pages' : 'this page';
  return [
    { id: 'summarise', label: 'Summarise this', prompt: `Summarise ${these}.` },
    {
      id: 'text',
      label: 'Extract text',
      prompt: `Extract all the text from ${these}, keeping the layout where it matters.`,
    },
    {
      id: 'calendar',
      label: 'Add to calendar',
      prompt: `If ${these} mention an event or deadline, add it to my calendar. Show me the details before saving.`,
    },
    {
      id: 'contact',
      label: 'Add to contacts',
      prompt: `If ${these} have contact details, add them to my contacts. Show me first.`,
    },
    {
      id: 'receipt',
      label: 'File this receipt',
      prompt: 'This is a receipt. Pull out the store, date, total and items, and file it for me.',
    },
    {
      id: 'translate',
      label: 'Translate',
      prompt: `Translate ${these} into English and tell me which language it was in.`,
    },
  ];
}
