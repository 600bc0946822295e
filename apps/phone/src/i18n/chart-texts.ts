import { lookupIn } from './feature-texts';
import { dateLocale, normalizeLocale } from './locale';

export const resolveLocale = (tag?: string) => normalizeLocale(tag, { oldCodes: true }) ?? 'en';

let chosen: string | undefined;

/** The language of graphs and charts and of the numbers in them, read from the device once. */
export function deviceLocale(): string {
  chosen ??= resolveLocale(dateLocale());
  return chosen;
}

/** The words of graphs and charts. */
export const lt = lookupIn('charts', deviceLocale);
