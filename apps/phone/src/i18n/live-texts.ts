import { loadFeatureTexts, lookupIn } from './feature-texts';
import { dateLocale, normalizeLocale } from './locale';

export const pickLocale = (tag?: string) => normalizeLocale(tag, { oldCodes: true }) ?? 'en';

let chosen = '';

/** The language of live cards and of connecting a service, read from the device once. */
export function liveLocale(): string {
  chosen ||= pickLocale(dateLocale());
  return chosen;
}

/** Settles once the texts are loaded. An empty code lets the device choose again. */
export function setLiveLocale(code: string): Promise<void> {
  chosen = code;
  return loadFeatureTexts(code);
}

/** The words of live cards and of the card that connects a service. */
export const lt = lookupIn('live', liveLocale);
