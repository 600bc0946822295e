// The words around public links. Those with a place for the date are filled in by whoever translates them.

export const LINK_STRINGS = {
  sendFile: 'Send file…',
  copyLink: 'Copy public link',
  stopLink: 'Stop sharing link',
  cancel: 'Cancel',
  copied: 'Link copied · expires {date}',
  copiedBody: 'Anyone with the link can download the file, no Ruvo account needed.',
  stopConfirm: 'Stop sharing? The link stops working right away.',
  stopped: 'Link stopped',
  expired: 'Link expired',
  failed: "Couldn't make a link. Try again in a moment.",
  notStopped: 'The link may still work. Try again in a moment.',
  tooMany: 'This file already has 10 active links. Stop sharing one first.',
  expires: 'Expires {date}',
  copy: 'Copy',
  copiedShort: 'Copied',
  stop: 'Stop sharing',
} as const;

export function linkDate(date: string, locale: string): string {
  try {
    return new Intl.DateTimeFormat(locale, { dateStyle: 'medium' }).format(new Date(date));
  } catch {
    return date.slice(0, 10);
  }
}
