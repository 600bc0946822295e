import { type Direction, directionOf } from '#/design/text/direction';

/**
 * Which way a part of a text runs: as the whole, unless it is all in a language that runs the other way. A foreign word at
 * its beginning turns nothing round.
 */
export function wayOf(words: string, whole: Direction | undefined): Direction | undefined {
  const first = directionOf(words);
  const isMixed = words.split(/\s+/).some((word) => directionOf(word) === whole);
  return first && !isMixed ? first : (whole ?? first);
}
