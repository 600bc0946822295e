// The texts of features that choose their language by themselves. English is built in; every other language is loaded before
// the first screen, and only when needed.

import { fill, type Values } from '@ruvo/protocol/values/fill';
import { withOwnDigits } from './digits';
import { texts as english, type FeatureTexts } from './feature-texts/en';
import { LANGUAGES } from './languages';

const ENGLISH: FeatureTexts = english();
const loaded = new Map<string, FeatureTexts>();

/** Loads the features' texts in a language. */
export async function loadFeatureTexts(locale: string): Promise<void> {
  const file = await LANGUAGES.get(locale)?.features();
  if (file) loaded.set(locale, file.texts());
}

/** The texts of a language, or English for one that isn't loaded. */
export const featureTexts = (locale: string): FeatureTexts => loaded.get(locale) ?? ENGLISH;

/** One feature's lookup: in the language that the feature chose, unless the caller names another. */
export const lookupIn =
  <F extends keyof FeatureTexts>(feature: F, chosenLocale: () => string) =>
  (key: keyof FeatureTexts[F], values: Values = {}, locale = chosenLocale()): string =>
    fill(featureTexts(locale)[feature][key], withOwnDigits(values));
