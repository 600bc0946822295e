// The languages that the app speaks beside English, each in a file of its own that only its readers load.

export type Texts = Record<string, string>;

interface LanguageFile {
  texts: () => Texts;
}

export const LANGUAGES = new Map<string, () => Promise<LanguageFile>>([
  ['ar', () => import('./languages/ar')],
  ['de', () => import('./languages/de')],
  ['es', () => import('./languages/es')],
  ['fa', () => import('./languages/fa')],
  ['fr', () => import('./languages/fr')],
  ['he', () => import('./languages/he')],
]);
