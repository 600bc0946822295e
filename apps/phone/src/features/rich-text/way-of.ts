import { type Direction, directionOf } from '#/design/text/direction';

/**
 * Which way a part of a text runs. A foreign word turns nothing round, wherever it stands: of how the part begins, how most of
 * its words run, and how the whole text does, two decide.
 */
export function wayOf(words: string, whole?: Direction): Direction | undefined {
  const first = directionOf(words);
  return first === whole ? whole : (wayOfMost(words) ?? whole ?? first);
}

function wayOfMost(words: string): Direction | undefined {
  const ways = words.split(/\s+/).map(directionOf);
  const lead = ways.filter((way) => way === 'rtl').length - ways.filter((way) => way === 'ltr').length;
  if (lead === 0) return undefined;
  return lead > 0 ? 'rtl' : 'ltr';
}
