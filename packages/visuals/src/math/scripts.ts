// Superscripts and subscripts in plain characters. What has no such characters stands between private ones.

import { SUBSCRIPTS, SUPERSCRIPTS } from './tex-symbols';

export const SUP = '\uE010';
export const SUB = '\uE011';
export const END = '\uE012';

/** The text in these characters, if there is one for each of its own. */
export function inCharacters(text: string, characters: ReadonlyMap<string, string>): string | undefined {
  const written = [...text].map((character) => characters.get(character));
  return written.includes(undefined) ? undefined : written.join('');
}

const write = (text: string, characters: ReadonlyMap<string, string>, opener: string) =>
  inCharacters(text, characters) || opener + text + END;

export const writeSup = (text: string) => write(text, SUPERSCRIPTS, SUP);
export const writeSub = (text: string) => write(text, SUBSCRIPTS, SUB);
