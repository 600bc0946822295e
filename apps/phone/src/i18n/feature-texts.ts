// The texts of features that choose their language by themselves. All languages are at hand, yet only the one
// that somebody reads is ever built.

import { texts as ar } from './feature-texts/ar';
import { texts as de } from './feature-texts/de';
import { texts as en, type FeatureTexts } from './feature-texts/en';
import { texts as es } from './feature-texts/es';
import { texts as fa } from './feature-texts/fa';
import { texts as fr } from './feature-texts/fr';
import { texts as he } from './feature-texts/he';
import { texts as hi } from './feature-texts/hi';
import { texts as id } from './feature-texts/id';
import { texts as it } from './feature-texts/it';
import { texts as ja } from './feature-texts/ja';
import { texts as ko } from './feature-texts/ko';
import { texts as nl } from './feature-texts/nl';
import { texts as pl } from './feature-texts/pl';
import { texts as ptBR } from './feature-texts/pt-BR';
import { texts as ru } from './feature-texts/ru';
import { texts as sv } from './feature-texts/sv';
import { texts as th } from './feature-texts/th';
import { texts as tr } from './feature-texts/tr';
import { texts as uk } from './feature-texts/uk';
import { texts as vi } from './feature-texts/vi';
import { texts as zhCN } from './feature-texts/zh-CN';
import { texts as zhTW } from './feature-texts/zh-TW';
import { fill, type Values } from './lookup';

const LANGUAGES = new Map<string, () => FeatureTexts>(
  Object.entries({
    en,
    ar,
    de,
    es,
    fa,
    fr,
    he,
    hi,
    id,
    it,
    ja,
    ko,
    nl,
    pl,
    'pt-BR': ptBR,
    ru,
    sv,
    th,
    tr,
    uk,
    vi,
    'zh-CN': zhCN,
    'zh-TW': zhTW,
  }),
);

export const FEATURE_LOCALES: readonly string[] = [...LANGUAGES.keys()];

const built = new Map<string, FeatureTexts>();

/** The texts of a language, or English for one that we don't have. */
export function featureTexts(locale: string): FeatureTexts {
  const ready = built.get(locale);
  if (ready) return ready;
  const texts = (LANGUAGES.get(locale) ?? en)();
  built.set(locale, texts);
  return texts;
}

/** One feature's lookup: in the language that the feature chose, unless the caller names another. */
export const lookupIn =
  <F extends keyof FeatureTexts>(feature: F, chosenLocale: () => string) =>
  (key: keyof FeatureTexts[F], values: Values = {}, locale = chosenLocale()): string =>
    fill(featureTexts(locale)[feature][key], values);
