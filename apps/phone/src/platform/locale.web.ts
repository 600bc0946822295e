/** The browser's language tags, the likeliest first. */
export function localeCandidates(): string[] {
  return [new Intl.DateTimeFormat().resolvedOptions().locale];
}

export function layoutIsRtl(): boolean {
  return typeof document !== 'undefined' && document.documentElement.dir === 'rtl';
}

export function setPageLanguage(code: string, rtl: boolean) {
  if (typeof document === 'undefined') return;
  document.documentElement.lang = code;
  document.documentElement.dir = rtl ? 'rtl' : 'ltr';
}
