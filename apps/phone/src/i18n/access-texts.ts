import { capitalized } from '@ruvo/protocol/values/capitalized';
import { featureTexts, lookupIn } from './feature-texts';
import type { FeatureTexts } from './feature-texts/en';
import { liveLocale } from './live-texts';

/** The words with which a chat asks for one more permission of a connected service. */
export const at = lookupIn('access', liveLocale);

type Phrases = FeatureTexts['scopes'];

const isIn = (phrases: Phrases, scope: string): scope is keyof Phrases => Object.hasOwn(phrases, scope);

/** What an access scope lets Ruvo do, worded to complete the sentences of `at`. */
export function accessPhrase(scope: string, locale = liveLocale()): string {
  const phrases = featureTexts(locale).scopes;
  return isIn(phrases, scope) ? phrases[scope] : scope.replaceAll('_', ' ');
}

/** The same phrase as a label on its own line. */
export function accessLabel(scope: string, locale = liveLocale()): string {
  return capitalized(accessPhrase(scope, locale), locale);
}
