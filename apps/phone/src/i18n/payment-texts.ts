import { lookupIn } from './feature-texts';
import { dateLocale, normalizeLocale } from './locale';

/** Payments speak only these languages, whatever the device speaks. */
export const APP_LANGUAGES: readonly string[] = ['en'];

export const paymentLocale = (tag?: string) => normalizeLocale(tag) ?? 'en';

let chosen: string | undefined;

function shownLocale(): string {
  if (!chosen) {
    const locale = paymentLocale(dateLocale());
    chosen = APP_LANGUAGES.includes(locale) ? locale : 'en';
  }
  return chosen;
}

/** The words of spending limits and of payments that wait for an answer. */
export const pt = lookupIn('payment', shownLocale);
