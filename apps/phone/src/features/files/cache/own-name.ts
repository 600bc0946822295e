import { fileKindOf } from '@ruvo/client/files/file-kinds';

/** The words of a link are the file's own name only when they end like one. Otherwise it has to be looked up. */
export const ownName = (words: string): string | undefined =>
  fileKindOf(words) === 'other' ? undefined : words;
