// The texts of features that choose their language by themselves. English is built in; every other language is a file of
// its own, loaded before the first screen and only when needed.

import { fill, type Values } from '@ruvo/protocol/values/fill';
import { texts as english, type FeatureTexts } from './feature-texts/en';

const LANGUAGES: ReadonlyMap<string, () => Promise<{ texts: () => FeatureTexts }>> = new Map([
  ['ar', () => import('./feature-texts/ar')],
  ['de', () => import('./feature-texts/de')],
  ['es', () => import('./feature-texts/es')],
  ['fa', () => import('./feature-texts/fa')],
  ['fr', () => import('./feature-texts/fr')],
  ['he', () => import('./feature-texts/he')],
  ['hi', () => import('./feature-texts/hi')],
  ['id', () => import('./feature-texts/id')],
  ['it', () => import('./feature-texts/it')],
  ['ja', () => import('./feature-texts/ja')],
  ['ko', () => import('./feature-texts/ko')],
  ['nl', () => import('./feature-texts/nl')],
  ['pl', () => import('./feature-texts/pl')],
  ['pt-BR', () => import('./feature-texts/pt-BR')],
  ['ru', () => import('./feature-texts/ru')],
  ['sv', () => import('./feature-texts/sv')],
  ['th', () => import('./feature-texts/th')],
  ['tr', () => import('./feature-texts/tr')],
  ['uk', () => import('./feature-texts/uk')],
  ['vi', () => import('./feature-texts/vi')],
  ['zh-CN', () => import('./feature-texts/zh-CN')],
  ['zh-TW', () => import('./feature-texts/zh-TW')],
]);

export const FEATURE_LOCALES: readonly string[] = ['en', ...LANGUAGES.keys()];

const ENGLISH: FeatureTexts = english();
const loaded = new Map<string, FeatureTexts>();

/** Loads the features' texts in a language. */
export async function loadFeatureTexts(locale: string): Promise<void> {
  const file = await LANGUAGES.get(locale)?.();
  if (file) loaded.set(locale, file.texts());
}

/** The texts of a language, or English for one that isn't loaded. */
export const featureTexts = (locale: string): FeatureTexts => loaded.get(locale) ?? ENGLISH;

/** One feature's lookup: in the language that the feature chose, unless the caller names another. */
export const lookupIn =
  <F extends keyof FeatureTexts>(feature: F, chosenLocale: () => string) =>
  (key: keyof FeatureTexts[F], values: Values = {}, locale = chosenLocale()): string =>
    fill(featureTexts(locale)[feature][key], values);
