// How wide a text is, without drawing it: for what is laid out by whether its words fit.

/** Of letters, as shares of the font's size. */
const LETTERS: readonly [RegExp, number][] = [
  [/\p{Mn}/u, 0],
  [/[iıjl.,:·’']/, 0.27],
  [/[frtI-]/, 0.38],
  [/[\u1100-\u11FF\u2E80-\uFFEF]/, 1],
  [/[mwMWжмшщюыЖМШЩЮЫ]/, 0.88],
  [/\p{Lu}/u, 0.66],
];
const ANY_LETTER = 0.57;

const known = new Map<string, number>();

function letterWidth(letter: string): number {
  const width = known.get(letter) ?? LETTERS.find(([kind]) => kind.test(letter))?.[1] ?? ANY_LETTER;
  known.set(letter, width);
  return width;
}

/** About how wide a text is on one line. */
export function textWidth(text: string, fontSize: number): number {
  let width = 0;
  for (const letter of text) width += letterWidth(letter);
  return width * fontSize;
}
