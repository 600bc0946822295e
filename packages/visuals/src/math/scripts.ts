// Superscripts and subscripts in plain characters. What has no such characters stands between private ones.

import { SUBSCRIPTS, SUPERSCRIPTS } from './tex-symbols';

export const SUP = '\uE010';
export const SUB = '\uE011';
export const END = '\uE012';

const write = (text: string, characters: ReadonlyMap<string, string>, opener: string) => {
  const written = [...text].map((character) => characters.get(character));
  return text && written.every((character) => character !== undefined)
    ? written.join('')
    : opener + text + END;
};

export const writeSup = (text: string) => write(text, SUPERSCRIPTS, SUP);
export const writeSub = (text: string) => write(text, SUBSCRIPTS, SUB);
