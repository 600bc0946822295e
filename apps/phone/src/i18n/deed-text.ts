import { tr, trf } from './lookup';

/** What a tool does and what it is about, in the order of the reader's language: "Reading notes.txt". */
export const deedText = (phrase: string, target = ''): string =>
  target ? trf('{phrase} {target}', { phrase: tr(phrase), target }) : tr(phrase);
