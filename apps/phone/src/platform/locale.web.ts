/** The browser's language. Asking a date formatter, which says the same, would hold up the start for 50 ms. */
export function localeCandidates(): string[] {
  return typeof navigator === 'undefined' ? [] : [navigator.language];
}

export function layoutIsRtl(): boolean {
  return typeof document !== 'undefined' && document.documentElement.dir === 'rtl';
}

export function setPageLanguage(code: string, rtl: boolean) {
  if (typeof document === 'undefined') return;
  document.documentElement.lang = code;
  document.documentElement.dir = rtl ? 'rtl' : 'ltr';
}
