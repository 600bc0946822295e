// The languages that the app speaks beside English, which is built in. Each has two files that only its readers load.
import type { FeatureTexts } from './feature-texts/en';

/**
 * Ties each language code to the loaders of its words, so that they are fetched only when
 * setLocale or loadFeatureTexts asks for that code. English has no entry: the lookup finds
 * nothing, and both keep the built-in texts. The same keys feed LOCALES, against which
 * normalizeLocale checks a device's tag, so adding an entry also makes its tag accepted.
 */
export type Texts = Record<string, string>;

/**
 * Both loaders settle with a module whose texts is a function; the callers run it after the import
 * and keep the result.
 */
interface Language {
  /** The interface's texts. The English ones are their keys. */
  ui: () => Promise<{ texts: () => Texts }>;
  /** The texts of features that choose their language by themselves. */
  features: () => Promise<{ texts: () => FeatureTexts }>;
}

/**
 * Keys must match the codes from normalizeLocale letter for letter. It returns "pt-BR", "zh-CN"
 * and "zh-TW" without checking LOCALES, so under a renamed key "pt_PT" would still become "pt-BR",
 * find no loader and show English.
 */
export const LANGUAGES: ReadonlyMap<string, Language> = new Map([
  ['ar', { ui: () => import('./languages/ar'), features: () => import('./feature-texts/ar') }],
  ['de', { ui: () => import('./languages/de'), features: () => import('./feature-texts/de') }],
  ['es', { ui: () => import('./languages/es'), features: () => import('./feature-texts/es') }],
  ['fa', { ui: () => import('./languages/fa'), features: () => import('./feature-texts/fa') }],
  ['fr', { ui: () => import('./languages/fr'), features: () => import('./feature-texts/fr') }],
  ['he', { ui: () => import('./languages/he'), features: () => import('./feature-texts/he') }],
  ['hi', { ui: () => import('./languages/hi'), features: () => import('./feature-texts/hi') }],
  ['id', { ui: () => import('./languages/id'), features: () => import('./feature-texts/id') }],
  ['it', { ui: () => import('./languages/it'), features: () => import('./feature-texts/it') }],
  ['ja', { ui: () => import('./languages/ja'), features: () => import('./feature-texts/ja') }],
  ['ko', { ui: () => import('./languages/ko'), features: () => import('./feature-texts/ko') }],
  ['nl', { ui: () => import('./languages/nl'), features: () => import('./feature-texts/nl') }],
  ['pl', { ui: () => import('./languages/pl'), features: () => import('./feature-texts/pl') }],
  ['pt-BR', { ui: () => import('./languages/pt-BR'), features: () => import('./feature-texts/pt-BR') }],
  ['ru', { ui: () => import('./languages/ru'), features: () => import('./feature-texts/ru') }],
  ['sv', { ui: () => import('./languages/sv'), features: () => import('./feature-texts/sv') }],
  ['th', { ui: () => import('./languages/th'), features: () => import('./feature-texts/th') }],
  ['tr', { ui: () => import('./languages/tr'), features: () => import('./feature-texts/tr') }],
  ['uk', { ui: () => import('./languages/uk'), features: () => import('./feature-texts/uk') }],
  ['vi', { ui: () => import('./languages/vi'), features: () => import('./feature-texts/vi') }],
  ['zh-CN', { ui: () => import('./languages/zh-CN'), features: () => import('./feature-texts/zh-CN') }],
  ['zh-TW', { ui: () => import('./languages/zh-TW'), features: () => import('./feature-texts/zh-TW') }],
]);

/**
 * English is added by hand because the map lacks it. Without it, a device listing "en-US" and then
 * "de-DE" would get German, as deviceLocale skips tags that give no code.
 */
export const LOCALES: readonly string[] = ['en', ...LANGUAGES.keys()];
