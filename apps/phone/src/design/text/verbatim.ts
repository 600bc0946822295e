// The design system takes a plain string for an interface text and translates it. What people, the assistant or a
// server wrote is passed as `verbatim(text)`, and is shown and spoken as it was written.
import { inOwnDigits } from '#/i18n/digits';
import { isLeftEnglish, tr } from '#/i18n/lookup';

export interface Verbatim {
  readonly verbatim: string;
}

/** A text to show: an English interface text, or someone's own words. */
export type Words = string | Verbatim;

/** A number gets the digits of the counts beside it. A text may be a code, and stays. */
export const verbatim = (text: string | number): Verbatim => ({
  verbatim: typeof text === 'number' ? inOwnDigits(String(text)) : text,
});

export const isVerbatim = (value: unknown): value is Verbatim =>
  typeof value === 'object' && value !== null && 'verbatim' in value;

/** Marks an interface text that has no translation as English, for whoever hears it. */
export const langOf = (words: unknown) =>
  typeof words === 'string' && isLeftEnglish(words) ? 'en' : undefined;

/** The text as the reader gets it. Blanks around it stay, so that pieces side by side keep their distance. */
export function textOf(words: Words): string {
  if (typeof words !== 'string') return words.verbatim;
  const text = words.trim();
  if (text === words) return tr(words);
  const start = words.length - words.trimStart().length;
  return words.slice(0, start) + tr(text) + words.slice(start + text.length);
}
