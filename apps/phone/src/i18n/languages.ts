// The languages that the app speaks beside English, each in a file of its own that only its readers load.

export type Texts = Record<string, string>;

/** The interface's texts by language. English has none: its texts are the keys. */
export const UI_STRINGS: ReadonlyMap<string, () => Promise<{ texts: () => Texts }>> = new Map([
  ['ar', () => import('./languages/ar')],
  ['de', () => import('./languages/de')],
  ['es', () => import('./languages/es')],
  ['fa', () => import('./languages/fa')],
  ['fr', () => import('./languages/fr')],
  ['he', () => import('./languages/he')],
]);
