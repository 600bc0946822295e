import { isRecord, type JsonRecord } from '../../values/json-record';

/** A place in a card: `holder[key]`. */
export interface Spot {
  holder: JsonRecord;
  key: string;
  path: string;
}

/** Every place in a card, in the order in which it is written. */
export function spotsIn(holder: object, at = ''): Spot[] {
  return Object.entries(holder).flatMap(([key, value]) => {
    const path = Array.isArray(holder) ? `${at}[${key}]` : at ? `${at}.${key}` : key;
    return [{ holder: holder as JsonRecord, key, path }, ...(isRecord(value) ? spotsIn(value, path) : [])];
  });
}

let deep: unknown = 'deep';
for (let depth = 0; depth < 500; depth++) deep = depth % 2 ? [deep] : { children: [deep] };

const JUNK = [
  null,
  0,
  -1,
  '',
  ' ',
  true,
  [],
  {},
  [[null]],
  { toString: 1 },
  '__proto__',
  'x'.repeat(5000),
  deep,
];

/** Puts something else into a few places of the card. */
export function damageCard(card: object, random: () => number): void {
  const below = (end: number) => Math.floor(random() * end);
  const spots = spotsIn(card);
  for (let count = 1 + below(4); count > 0; count--) {
    const spot = spots[below(spots.length)];
    if (spot) spot.holder[spot.key] = JUNK[below(JUNK.length)];
  }
}
